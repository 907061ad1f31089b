#include "game/rendering/helpers/LoopedTerrain.h"

#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(LoopedTerrain) {
    BASE(Component);
    STATE(m_SinglePatchSize);
}

namespace {

constexpr float k_Slack = 1.1f; // patches; above 1, or one would jump to and fro

float ZOf(const Ref<Object>& patch) {
    return patch->Position().z;
}

// False if it stays where it was: far out, a float has no room for a small step.
bool PutBeyond(Object& patch, float end, float step) {
    const Vec3 position = patch.Position();
    patch.SetPosition({position.x, position.y, end + step});
    return patch.Position().z != end;
}

} // namespace

void LoopedTerrain::OnCreate() {
    auto& patches = m_ChildTransforms = GetObject().Children();
    std::ranges::stable_sort(patches, {}, ZOf);
    if (patches.size() > 1)
        m_SinglePatchSize = (ZOf(patches.back()) - ZOf(patches.front())) / float(patches.size() - 1);
}

void LoopedTerrain::OnFrame() {
    if (const Ref<PlayerCar> truck = PlayerCar::ActiveInstance())
        CentreOn(truck->GetObject().Position().z);
}

void LoopedTerrain::CentreOn(float z) {
    auto& patches = m_ChildTransforms;
    std::erase_if(patches, [](const Ref<Object>& patch) { return !patch; });
    if (!(m_SinglePatchSize > 0) || patches.empty() || !std::isfinite(z))
        return;
    // How much more of the strip lies behind than ahead.
    const auto surplus = [&] { return (z - ZOf(patches.front())) - (ZOf(patches.back()) - z); };
    const float slack = k_Slack * m_SinglePatchSize;
    while (surplus() > slack && PutBeyond(*patches.front(), ZOf(patches.back()), m_SinglePatchSize))
        std::ranges::rotate(patches, patches.begin() + 1);
    while (surplus() < -slack && PutBeyond(*patches.back(), ZOf(patches.front()), -m_SinglePatchSize))
        std::ranges::rotate(patches, patches.end() - 1);
}

} // namespace game
