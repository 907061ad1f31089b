// The driving assist's arrows on the ground, which show where the steering will take the truck.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class VehicleController;

class DirectionAssistant {
    DESCRIBED(DirectionAssistant)

    void ApplyDrivingAssistState(bool isEnabled, bool isEnemy);
    void UpdateDirectionAssistant(const VehicleController& vehicle);

private:
    using Arrows = std::vector<Ref<Animator>>;

    static bool IsReverseIntended(const VehicleController& vehicle);
    void Show(const Arrows* chosen);

    Ref<Object> m_DirectionAssistantRoot;
    Arrows m_DirectionAssistantFL, m_DirectionAssistantFR, m_DirectionAssistantBL, m_DirectionAssistantBR;
    float m_DirectionAssistantSteeringThreshold = 0.1f;

    const Arrows* m_ActiveDirectionAssistant = nullptr;
    bool m_DirectionAssistantEnabled = false;
};

} // namespace game
