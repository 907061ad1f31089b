/*
 * Swaps a renderer's mesh just before it is drawn, by the distance between its object and the
 * follow camera's main camera. OnCreate finds the renderer and subscribes to it; from then on
 * OnAboutToRender makes the choice, whichever camera is drawing.
 */
#include "game/performance/cuts/MeshLOD.h"

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/camera/Camera.h"
#include "engine/scene/Validation.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(MeshLOD) {
    BASE(Component);
    FIELD(m_HighQualityMesh);
    FIELD(m_LowQualityMesh);
    FIELD(m_SwitchDistanceLQ);
    FIELD(m_SwitchDistanceHQ);
}

void MeshLOD::OnCreate() {
    FindRenderer();
    if (!m_Renderer)
        return;
    m_Renderer->WatchVisibility();
    m_Renderer->aboutToRender.Subscribe(this, &MeshLOD::OnAboutToRender);
}

void MeshLOD::Validate(Validation& validation) {
    FindRenderer();
    if (!m_Renderer)
        validation.Error("There is no MeshRenderer beside it.");
}

void MeshLOD::FindRenderer() {
    m_Renderer = Get<MeshRenderer>();
    // With neither mesh given, the renderer's own serves as the near one and the far one stays
    // empty, so the mesh doesn't change.
    if (m_Renderer && !m_HighQualityMesh && !m_LowQualityMesh)
        m_HighQualityMesh = m_Renderer->mesh;
}

void MeshLOD::OnAboutToRender(Camera&) {
    const Ref<CameraZoom> follow = CameraZoom::ActiveInstance();
    if (!IsEnabled() || !follow || !follow->mainCamera)
        return;
    const float limit = Quality::Level() == 0 ? m_SwitchDistanceLQ : m_SwitchDistanceHQ;
    // Squares spare the root: with a limit of 125, a distance of 130 gives 16900 > 15625 and is
    // far, while exactly 125 is near.
    const bool isFar =
        LengthSquared(follow->mainCamera->GetObject().Position() - GetObject().Position()) > Square(limit);
    // A renderer without a mesh is in nobody's view, and would never be given one again.
    if (const Ref<Mesh> wanted = isFar ? m_LowQualityMesh : m_HighQualityMesh)
        m_Renderer->mesh = wanted;
}

} // namespace game
