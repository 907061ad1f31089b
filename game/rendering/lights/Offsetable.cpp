/*
 * Keeps the offset that each light gave this object, picks the one with the largest absolute value
 * and, when that changes, swaps the listed materials for copies that carry it. A static cache owns
 * the copies and shares them between objects. OnEnable enters the object in the sector of its
 * position, where LightTextureOffset looks for it.
 */
#include "game/rendering/lights/Offsetable.h"

#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "game/rendering/lights/InitialOffsetUpdater.h"

namespace game {

DESCRIBE(Offsetable) {
    BASE(Component);
    FIELD(m_MaterialIndices);
    OPERATION(CurrentOffset);
}

PerRun<std::map<std::string, std::unique_ptr<Material>>> Offsetable::s_CachedMaterialNameWithOffset;

void Offsetable::OnCreate() {
    constexpr std::size_t k_UsualLights = 10;
    m_Renderer = Get<Drawable>();
    m_AffectingLights.reserve(k_UsualLights);
}

void Offsetable::OnEnable() {
    const Vec3 position = GetObject().Position();
    if (const auto registry = InitialOffsetUpdater::ActiveInstance())
        registry->RegisterObjectInSector(position.x, position.z, this);
}

void Offsetable::OnDisable() {
    const Vec3 position = GetObject().Position();
    if (const auto registry = InitialOffsetUpdater::ActiveInstance())
        registry->UnregisterObjectInSector(position.x, position.z, this);
}

void Offsetable::ApplyOffset(float offset, Ref<LightTextureOffset> light) {
    const auto known = std::ranges::find_if(m_AffectingLights, [&](const auto& it) { return it.first == light; });
    if (known == m_AffectingLights.end()) {
        if (offset != 0)
            m_AffectingLights.emplace_back(light, offset);
    } else if (offset != 0) {
        known->second = offset;
    } else {
        m_AffectingLights.erase(known);
    }

    // Offsets of -0.5 and 0.25 give -0.5. Between equals the light listed first wins, and an empty
    // list gives 0.
    const auto strongest =
        std::ranges::max_element(m_AffectingLights, {}, [](auto& it) { return std::abs(it.second); });
    const float winner = strongest == m_AffectingLights.end() ? 0 : strongest->second;
    // The winner is stored even without a renderer, so CurrentOffset follows the lights either
    // way.
    if (std::exchange(m_CurrentOffset, winner) == winner || !m_Renderer)
        return;
    auto& materials = m_Renderer->materials;
    // The cast turns a negative index into a huge one, which is skipped like one past the end.
    for (const int index : m_MaterialIndices)
        if (std::size_t(index) < materials.size() && materials[index])
            materials[index] = Shifted(*materials[index], winner);
}

// A copy has the name of its original, so it leads to the same keys.
Ref<Material> Offsetable::Shifted(const Material& material, float offset) {
    static std::string s_Key; // kept for its memory
    s_Key = material.Name();
    // An offset of 0.25 gives int(25.5) = 25. Offsets that yield the same number share one copy,
    // which holds the value of the first.
    s_Key += std::to_string(GetHashFromOffset(offset));
    std::unique_ptr<Material>& cached = s_CachedMaterialNameWithOffset[s_Key];
    if (!cached) {
        cached = material.Copy();
        cached->properties.Set(k_OffsetProperty, offset);
    }
    return cached.get();
}

} // namespace game
