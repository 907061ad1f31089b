/*
 * Collects the decals that have signed up and, late in each frame, paints those that touch the
 * truck's bounds into the grid, which then goes to the texture that the dirt shader reads. The
 * grid and the request to clear it are static, so painters share them, while each has a texture of
 * its own.
 */
#include "game/truck/dirt/UVDecalPainter.h"

#include "engine/core/Lists.h"
#include "game/truck/dirt/DirtCollider.h"
#include "game/truck/dirt/UVDecal.h"

namespace game {

DESCRIBE(UVDecalPainter) {
    BASE(DirtCoat);
    FIELD(PreviewMode);
}

void UVDecalPainter::RequestClear() {
    // Only noted here; OnLateFrame does the clearing, and until then IsDirty already answers no.
    s_ClearRequested = true;
    DirtCollider::ResetPersistedDirt();
}

void UVDecalPainter::AddActiveDecal(UVDecal& decal) {
    AddOnce(m_ActiveDecals, &decal);
}

void UVDecalPainter::RemoveActiveDecal(UVDecal& decal) {
    std::erase(m_ActiveDecals, &decal);
}

void UVDecalPainter::OnCreate() {
    m_ActiveDecals.reserve(8);
    Properties().Set("_DirtTex", Ref<Texture>(&m_Texture));
    Properties().Set("_TruckToCells", glm::inverse(DirtGrid::CellsToTruck()));
}

// A copy of the truck shows what the truck has caught since the last time.
void UVDecalPainter::OnEnable() {
    DirtCoat::OnEnable();
    s_Grid.WriteTo(m_Texture);
}

void UVDecalPainter::OnLateFrame() {
    // The exchange stands first so that a request is used up in preview mode too. Clearing comes
    // before painting, so a decal that still touches the truck marks it again in the same frame.
    if (std::exchange<bool>(s_ClearRequested, false) || PreviewMode)
        s_Grid.Clear();
    if (RenderDecalOnMesh())
        s_Grid.WriteTo(m_Texture);
}

// Whether any decal touches the truck.
bool UVDecalPainter::RenderDecalOnMesh() {
    if (m_ActiveDecals.empty())
        return false;
    const Bounds truck = WorldBounds();
    bool isTouched = false;
    for (const Ref<UVDecal>& decal : m_ActiveDecals)
        if (decal && decal->DecalMaterial && decal->GetWorldPlanes().Touches(truck)) {
            // Paint walks all 12 * 12 * 24 = 3456 cells, which is why the bounds are tested first.
            s_Grid.Paint(*decal, GetObject().WorldMatrix(), Clock::FrameTime());
            isTouched = true;
        }
    return isTouched;
}

} // namespace game
