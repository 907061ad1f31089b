// Takes the truck from the player for the rest of the scene. It holds it still, or tows it level after an object that a
// cutscene moves, so that it is on time whatever engine it has.
#pragma once

#include "game/ui/Turn.h"

namespace game {

class CutsceneDriver final : public Component {
    DESCRIBED(CutsceneDriver)

    void Follow(Ref<Object> lead);

    float Lag = 0.5f; // seconds behind the lead

private:
    void OnEnable() override;
    void OnPhysicsStep() override;
    void TakeTurn();

    Turn m_Turn{Turn::Kind::Film};
    Ref<Object> m_Lead;
};

} // namespace game
