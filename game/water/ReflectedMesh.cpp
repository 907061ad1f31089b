/*
 * Queues a set of renderers with the active water manager. Visibility changes are passed on to
 * that manager, and RenderMeshForAllCameras does the queueing, first collecting the renderers
 * again if the list is stale.
 */
#include "game/water/ReflectedMesh.h"

#include "engine/render/MeshRenderer.h"
#include "game/truck/PlayerSetup.h"
#include "game/water/WaterRenderingManager.h"

namespace game {

DESCRIBE(ReflectedMesh) {
    BASE(Component);
    FIELD(ReflectedLayers);
    FIELD(m_TargetTransform);
    FIELD(m_IncludeTransformChildren);
    FIELD(m_MeshRenderers);
}

void ReflectedMesh::OnFirstFrame() {
    // A list filled in beforehand is kept as it is. An empty one is collected at the first draw,
    // and again after the truck's configuration changes.
    m_IsStale = m_MeshRenderers.empty();
    if (const Ref<PlayerSetup> truck = Get<PlayerSetup>(); truck && m_IsStale)
        truck->OnConfigurationUpdated.Subscribe(this, [this](const CarSettingsSetup&) { m_IsStale = true; });
    if (const Ref<MeshRenderer> own = Get<MeshRenderer>())
        own->WatchVisibility();
    OnBecameVisible();
}

void ReflectedMesh::CollectMeshes() {
    const Object& root = m_TargetTransform ? *m_TargetTransform : GetObject();
    if (!m_IncludeTransformChildren) {
        // This may be a null entry, which the draw loop skips; ReflectedLayers is not applied
        // here.
        m_MeshRenderers = {root.Get<MeshRenderer>()};
        return;
    }
    // Inactive renderers are kept because activity is checked at each draw, so one switched on
    // later appears without a new search.
    m_MeshRenderers = root.FindAllInChildren<MeshRenderer>(Search::IncludeInactive);
    std::erase_if(m_MeshRenderers,
                  [this](const Ref<MeshRenderer>& it) { return !ReflectedLayers.Has(it->GetObject().GetLayer()); });
}

void ReflectedMesh::OnBecameVisible() {
    if (WaterRenderingManager::ActiveInstance())
        WaterRenderingManager::OnReflectedMeshBecameVisible(*this);
}

void ReflectedMesh::OnBecameInvisible() {
    WaterRenderingManager::OnReflectedMeshBecameInvisible(*this);
}

void ReflectedMesh::RenderMeshForAllCameras() {
    if (std::exchange(m_IsStale, false))
        CollectMeshes();
    if (const Ref<WaterRenderingManager> manager = WaterRenderingManager::ActiveInstance())
        for (const Ref<MeshRenderer>& renderer : m_MeshRenderers)
            if (renderer && renderer->IsActiveAndEnabled())
                manager->QueueDraw(*renderer);
}

} // namespace game
