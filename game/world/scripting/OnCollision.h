// Raises its event for whatever enters, if the truck carries what is asked for.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/world/scripting/PackageTrigger.h"

namespace game {

class OnCollision final : public PackageTrigger {
    DESCRIBED(OnCollision)

    void OnTriggerEnter(Collider& other) override;

    WiredEvent<> EventOnCollision;
};

} // namespace game
