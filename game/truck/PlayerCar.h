// The player's truck.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class PlayerCar : public Component {
public:
    static Ref<PlayerCar> ActiveInstance() { return nullptr; }
    // Whether the current loadout has a skill in its horn slot.
    bool HasHornSkill() const { return false; }

    Ref<RigidBody> CarRigidbody;

    static inline bool SkillInputSuppressed = false;
    static inline Delegate<bool()> PrimarySkillSuppressor;
    static inline bool UseFlyingStart = false;
};

} // namespace game
