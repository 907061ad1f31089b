// A coloured shape of light, without a lamp: its mesh marks where on the screen its colour holds. The material of its
// own renderer, or of a larger light around it, shows that colour there.
#pragma once

#include "engine/maths/Bounds.h"
#include "engine/render/PropertyBlock.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

class VolumeLightsCamera;

class VolumeLight final : public Component {
    DESCRIBED(VolumeLight)

    // Asks the renderer only when that or its pose is another than at the last call.
    const Bounds& RefreshBounds();
    PropertyBlock& GetPropertyBlock() { return m_PropertyBlock; }

    Color LightColor;                           // where lights overlap, the highest alpha wins
    Ref<MeshRenderer> MyRenderer;               // its mesh is the shape, also while it is disabled; none: the object's
    Ref<VolumeLightsCamera> TargetVolumeCamera; // none: the active one

    // Of the current frame; its camera sets them.
    int PositionInCameraBuffer = -1;
    float SortAlpha = 0, SortPositionX = 0;
    int SortId = 0;

private:
    void OnEnable() override;
    void OnDisable() override;

    Ref<VolumeLightsCamera> VolumeCamera() const;

    Ref<MeshRenderer> BoundsRenderer;
    Mat4 BoundsMatrix{1};
    Bounds CachedBounds;
    PropertyBlock m_PropertyBlock;
};

} // namespace game
