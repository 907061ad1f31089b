// Marks where creatures could jump, and where to. It only knows who would; their jumps are actions of their own.
#pragma once

#include "game/Game.h"

namespace game {

class NPCJumpArea final : public Component {
    DESCRIBED(NPCJumpArea)

    bool ReportJump(const Collider& other) const; // whether that is a creature that could

    void OnTriggerEnter(Collider& other) override { ReportJump(other); }
    void OnTriggerStay(Collider& other) override { ReportJump(other); }

    Ref<Collider> MyCollider, JumpTarget;

private:
    void OnCreate() override;
};

} // namespace game
