// An endless strip along z, made of its object's evenly spaced children: the patch that is furthest from the truck is
// moved to the other end. With fewer than two places among them nothing moves.
#pragma once

#include "game/Game.h"

namespace game {

class LoopedTerrain final : public Component {
    DESCRIBED(LoopedTerrain)

    void CentreOn(float z);

private:
    void OnCreate() override;
    void OnFrame() override;

    float m_SinglePatchSize = 0;
    std::vector<Ref<Object>> m_ChildTransforms; // by rising z
};

} // namespace game
