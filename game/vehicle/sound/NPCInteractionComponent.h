// Watches the player's steering: the body squeaks as the wheels leave the middle, and the scene hears of a hard weave.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/VehicleComponent.h"

namespace game {

class NPCInteractionComponent : public VehicleComponent {
    DESCRIBED(NPCInteractionComponent)

    bool weavingSlightly() const { return _weavingSlightly; }
    bool weavingHard() const { return _weavingHard; }

    bool VC_Enable(bool calledByParent) override;
    void VC_Update() override;

    WiredEvent<> GForceAftermath; // a hard weave has ended

    float steerAngle = 0; // degrees to either side
    bool neutralAngle = true;

private:
    bool _weavingSlightly = false;
    bool _weavingHard = false;
};

} // namespace game
