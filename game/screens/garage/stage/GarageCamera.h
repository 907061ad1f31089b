// The garage's camera rig. It glides from view to view, and the player can turn it a little.
#pragma once

#include "game/Game.h"

namespace engine {
class InputAction;
class Tween;
} // namespace engine

namespace game {

class BaseGarageViewSetup;

class GarageCamera final : public Component {
    DESCRIBED(GarageCamera)

    void SnapToFocus(const BaseGarageViewSetup& setup);

    float CameraDistance() const;
    void SetCameraDistance(float distance);

    Vec2 LookAroundStrength{0}; // degrees of yaw and pitch at full deflection

private:
    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnLookAround(InputAction& action);

    Ref<Camera> m_CameraReference;
    Ref<Object> m_LookaroundPivot;
    float m_SnapToFocusDuration = 0.5f;

    Ref<Tween> m_SnapSequence, m_LookAround;
};

} // namespace game
