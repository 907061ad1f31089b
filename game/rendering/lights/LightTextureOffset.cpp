/*
 * Finds the objects near a light through the sectors of the active InitialOffsetUpdater and gives
 * them offsets by distance. OnFrame does so only after a move or a change of scale, then remembers
 * the new place, from which the next pass starts. OnDisable forces an offset of 0, which makes the
 * objects drop this light. Without an active registry nothing happens.
 */
#include "game/rendering/lights/LightTextureOffset.h"

#include "game/rendering/lights/InitialOffsetUpdater.h"
#include "game/rendering/lights/Offsetable.h"

namespace game {

DESCRIBE(LightTextureOffset) {
    BASE(Component);
    FIELD(Offset1);
    FIELD(Offset2);
    FIELD(Offset3);
    FIELD(Offset4);
    FIELD(Distance1);
    FIELD(Distance2);
    FIELD(Distance3);
    FIELD(DisableDistance);
}

void LightTextureOffset::OnEnable() {
    // On the first enabling some objects may not have registered yet, as they do so in their own
    // OnEnable; OnFirstFrame makes that pass. Later enablings must give back what OnDisable took,
    // since OnFrame would see no move.
    if (m_AlreadyStarted)
        UpdateOffsets();
}

void LightTextureOffset::OnFirstFrame() {
    UpdateOffsets();
    m_AlreadyStarted = true;
}

void LightTextureOffset::OnFrame() {
    if (!HasChanged())
        return;
    // UpdateOffsets finds the old sectors from the remembered place, so the new one may be stored
    // only afterwards.
    UpdateOffsets();
    RememberPlace();
}

void LightTextureOffset::UpdateOffsets(std::optional<float> forcedOffset) {
    const auto registry = InitialOffsetUpdater::ActiveInstance();
    if (!registry)
        return;
    const Sectors old = Reach(*registry, m_LastPosition, m_LastScaleMax);
    for (int x = old.fromX; x <= old.toX; ++x)
        for (int z = old.fromZ; z <= old.toZ; ++z)
            ApplyOffsetForSector(x, z, forcedOffset);
    if (!HasChanged())
        return;
    const Sectors now = Reach(*registry, GetObject().Position(), ScaleMax());
    // If the old sectors span x 3 to 5 and the new ones 4 to 6, with the same z, only column 6 is
    // left to do: the first pass has already judged the others by the current position.
    for (int x = now.fromX; x <= now.toX; ++x)
        for (int z = now.fromZ; z <= now.toZ; ++z)
            if (!old.Holds(x, z))
                ApplyOffsetForSector(x, z, forcedOffset);
}

void LightTextureOffset::ApplyOffsetForSector(int sectorX, int sectorZ, std::optional<float> forcedOffset) {
    for (const Ref<Offsetable>& object : InitialOffsetUpdater::ActiveInstance()->GetObjectsInSector(sectorX, sectorZ)) {
        if (!object) // it was moved, and so not found in its sector when it went
            continue;
        const float distanceSquared =
            LengthSquared(object->GetObject().Position() - GetObject().Position()) / ScaleMax();
        if (forcedOffset)
            object->ApplyOffset(*forcedOffset, this);
        else if (distanceSquared <= Square(DisableDistance))
            object->ApplyOffset(CalculateOffset(distanceSquared), this);
    }
}

float LightTextureOffset::CalculateOffset(float distanceSquared) const {
    // The limits are squared to match, and each belongs to the nearer band: with Distance1 = 2 and
    // Distance2 = 4, a squared distance of 9 gives Offset2.
    return distanceSquared <= Square(Distance1)   ? Offset1
           : distanceSquared <= Square(Distance2) ? Offset2
           : distanceSquared <= Square(Distance3) ? Offset3
                                                  : Offset4;
}

// With half a sector to spare.
LightTextureOffset::Sectors LightTextureOffset::Reach(const InitialOffsetUpdater& registry, const Vec3& position,
                                                      float scale) const {
    const float reach = DisableDistance * scale + 0.5f / registry.SectorDivision;
    return {registry.GetSectorForWorldCoord(position.x - reach), registry.GetSectorForWorldCoord(position.x + reach),
            registry.GetSectorForWorldCoord(position.z - reach), registry.GetSectorForWorldCoord(position.z + reach)};
}

float LightTextureOffset::ScaleMax() const {
    const Vec3 scale = GetObject().Scale();
    return std::max({scale.x, scale.y, scale.z});
}

bool LightTextureOffset::HasChanged() const {
    // Small steps add up, because the remembered place stays until an update has run.
    return !Near(GetObject().Position(), m_LastPosition) || ScaleMax() != m_LastScaleMax;
}

void LightTextureOffset::RememberPlace() {
    m_LastPosition = GetObject().Position();
    m_LastScaleMax = ScaleMax();
}

} // namespace game
