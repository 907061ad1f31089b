// A trigger ahead of a train. It starts the attack that fits, once the truck is inside, in sight and in no safe zone.
#pragma once

#include "game/Game.h"

namespace game {

class AITrainController;
class PlayerCar;

class TrainPlayerDetector final : public Component {
    DESCRIBED(TrainPlayerDetector)

    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;

private:
    bool IsInSight(const PlayerCar& truck) const;
    bool IsInSafeZone(const Collider& truck) const;

    Ref<AITrainController> m_ParentTrain;
    Ref<Collider> m_OnRailCollider; // a truck that touches it stands on the rails
    Ref<Collider> m_RaycastOrigin;  // none: it looks from its own place
    LayerMask m_HiddenFromAIMask = LayerMask::Of(Layer::HidesTruck);
};

} // namespace game
