/*
 * Draws the shown meshes of a truck again with the coat's own materials. The target list is
 * rebuilt when the loadout reports a new configuration, while visibility and layers are checked
 * anew for each view.
 */
#include "game/truck/TruckCoat.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/device/ViewBuilder.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(TruckCoat) {
    BASE(Drawable);
    FIELD(m_TargetMeshes); // so that a copy without a loadout covers its own
    OPERATION(IsDrawn);
}

namespace {

// Checked at each use, because a target can be switched off without a configuration change that
// would rebuild the list.
bool IsShown(const Ref<MeshRenderer>& renderer) {
    return renderer && renderer->mesh && renderer->IsActiveAndEnabled();
}

} // namespace

TruckCoat::TruckCoat(bool coversWheels) : m_CoversWheels(coversWheels) {
    castShadows = false;
}

void TruckCoat::OnFirstFrame() {
    m_BoundSetup = GetObject().FindInParents<PlayerSetup>();
    // Without a loadout above it, the coat keeps the authored m_TargetMeshes.
    if (!m_BoundSetup)
        return;
    m_BoundSetup->OnConfigurationUpdated.Subscribe(this, &TruckCoat::OnCarChanged);
    // Called once by hand, since the configuration may have been applied before the coat
    // subscribed.
    OnCarChanged(m_BoundSetup->Configuration);
}

void TruckCoat::OnCarChanged(const CarSettingsSetup&) {
    m_TargetMeshes.clear();
    for (const Ref<Drawable>& renderer : m_BoundSetup->GetAllRenderers(m_CoversWheels))
        if (renderer.As<MeshRenderer>() && renderer->CanBeCovered())
            m_TargetMeshes.push_back(renderer.As<MeshRenderer>());
}

Bounds TruckCoat::WorldBounds() const {
    Bounds bounds;
    for (const Ref<MeshRenderer>& renderer : m_TargetMeshes)
        if (IsShown(renderer))
            bounds.Include(renderer->WorldBounds());
    return bounds;
}

void TruckCoat::AddTo(ViewBuilder& view) {
    if (!IsDrawn() || materials.empty())
        return;
    // One matrix for all targets: it takes world positions into the coat object's space, so a
    // pattern can run on across separate meshes.
    Properties().Set("_WorldToTruck", glm::inverse(GetObject().WorldMatrix()));
    // The target's layer decides, not the coat's, so a view that leaves out a part leaves out its
    // coat too.
    for (const Ref<MeshRenderer>& renderer : m_TargetMeshes)
        if (IsShown(renderer) && view.From().drawnLayers.Has(renderer->GetObject().GetLayer()))
            view.Add(*this, renderer->GetObject().WorldMatrix(), renderer->WorldBounds(), *renderer->mesh);
}

} // namespace game
