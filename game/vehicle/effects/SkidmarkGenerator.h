// Lays the marks of one wheel: strips of quads on the ground, in sections of bounded size and one material each.
#pragma once

#include "game/Game.h"

namespace game {

class SkidmarkDestroy;
class SkidmarkManager;
class WheelComponent;
class WheelInterface;

// One cross-section of a strip, in world space.
struct SkidmarkRect {
    Vec3 position{}, normal{}, rightDirection{};
    float intensity = 0; // becomes the alpha of its vertices
    int surfaceMapIndex = -999;
};

class SkidmarkGenerator {
public:
    void Initialize(SkidmarkManager& skidmarkManager, WheelComponent& wheelComponent);
    void Update(int surfaceMapIndex, float targetIntensity, float dt);
    // From now on the current section may fade.
    void ReleaseSection();

private:
    Vec3 GetCurrentPosition(const WheelInterface& wheel, float dt) const;
    void GenerateNewSkidmark();
    void AppendGeometry();

    Ref<SkidmarkManager> _skidmarkManager;
    Ref<WheelComponent> _targetWheelComponent;
    float _markWidth = -1; // m

    SkidmarkRect _currentRect, _previousRect;
    bool _isGrounded = false;
    // Reasons for a new section and for a new strip; they wait for the next quad.
    bool _surfaceChangedFlag = false, _newStripFlag = false;

    Ref<SkidmarkDestroy> _skidmarkDestroy; // the current section
    int _triCount = 0;
    std::vector<Ref<SkidmarkDestroy>> _skidObjectQueue; // oldest first
};

} // namespace game
