/*
 * Keeps a list of renderers whose meshes have a reduced form, and picks one of the two for each in
 * every late frame. The list is built when the component is enabled and again after each scene
 * load; disabling it puts the initial meshes back.
 */
#include "game/performance/cuts/ReducedMeshLOD.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(ReducedMeshLOD) {
    BASE(Component);
    FIELD(m_Registry);
    FIELD(m_SwitchDistance);
    OPERATION(TargetCount);
    OPERATION(ReducedCount);
}

DESCRIBE(ReducedMeshPair) {
    FIELD(Source);
    FIELD(Reduced);
}

DESCRIBE(ReducedMeshRegistry) {
    BASE(Asset);
    FIELD(Entries);
}

void ReducedMeshLOD::OnEnable() {
    Scenes::Loaded.Subscribe(this, &ReducedMeshLOD::OnSceneLoaded);
    Collect();
}

void ReducedMeshLOD::OnDisable() {
    Scenes::Loaded.Unsubscribe(this, &ReducedMeshLOD::OnSceneLoaded);
    Restore();
}

void ReducedMeshLOD::OnLateFrame() {
    const Ref<Camera> camera = CameraZoom::MainCameraForEffects();
    if (!camera)
        return;
    const Vec3 eye = camera->GetObject().Position();
    // Targets whose renderer is gone are dropped before the loop below follows the references.
    std::erase_if(m_Targets, [](const Target& target) { return !target.Renderer; });
    m_ReducedCount = 0;
    for (const Target& target : m_Targets) {
        const Bounds bounds = target.Renderer->WorldBounds();
        // Clamping the eye to the box gives the box's nearest point, so the distance is 0 inside
        // it. For a box that ends at x = 20, an eye level with it at x = 115 is 95 away and still
        // near.
        const bool isFar = LengthSquared(glm::clamp(eye, bounds.min, bounds.max) - eye) > Square(m_SwitchDistance);
        target.Renderer->mesh = isFar ? target.Reduced : target.Source;
        m_ReducedCount += isFar;
    }
}

void ReducedMeshLOD::Collect() {
    // Has to come first: otherwise Initial could record a mesh that was swapped in here, and the
    // old targets would stay in the list.
    Restore();
    if (!m_Registry)
        return;
    std::unordered_map<Ref<Mesh>, ReducedMeshPair> pairs;
    // Each pair is entered under both of its meshes, so a renderer that starts with the reduced
    // one is found too.
    for (const ReducedMeshPair& pair : m_Registry->Entries)
        if (pair.Source && pair.Reduced)
            pairs[pair.Source] = pairs[pair.Reduced] = pair;
    for (const Ref<MeshRenderer>& renderer : World::FindAll<MeshRenderer>(Search::IncludeInactive))
        if (const auto found = pairs.find(renderer->mesh); found != pairs.end())
            m_Targets.push_back({renderer, found->second.Source, found->second.Reduced, renderer->mesh});
}

void ReducedMeshLOD::Restore() {
    for (const Target& target : m_Targets)
        if (target.Renderer)
            target.Renderer->mesh = target.Initial;
    m_Targets.clear();
    m_ReducedCount = 0;
}

} // namespace game
