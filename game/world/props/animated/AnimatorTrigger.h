// A structure that gives way while something is on it, and the sooner the faster the truck goes.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

class AnimatorTrigger final : public Component {
    DESCRIBED(AnimatorTrigger)

    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    // Leaves the wreckage lying as it is, at no further cost.
    void RemoveRigidbodies();

    Ref<Animator> AnimatorToControl;
    std::string VariableName = "Blend";        // 0 sound, 1 broken
    float BlendSpeed = 1, BlendRetraction = 0; // a second, with and without a load
    Ref<Object> EnableWhenReachingOne;
    float RemoveRigidsDelay = 7;
    float BlendStartValue = 0;
    float DangerousSpeedMs = 100, DangerousImpact = 1;

private:
    void OnFirstFrame() override { m_BlendValue = BlendStartValue; }
    void OnFrame() override;

    float SpeedUnderLoad() const;
    void GiveWay();

    float m_BlendValue = 0;
    std::vector<Ref<Collider>> m_ActiveCollisions;
};

} // namespace game
