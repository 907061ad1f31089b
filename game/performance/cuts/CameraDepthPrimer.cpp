/*
 * Adds a full-screen depth draw to its camera while the quality level is low enough, and takes it
 * away otherwise. Attach and Detach keep the set of primed cameras in step and then raise
 * PrimingChanged, whose listeners read that set.
 */
#include "game/performance/cuts/CameraDepthPrimer.h"

#include "engine/render/Material.h"
#include "engine/render/Quality.h"
#include "game/foundation/GeneralMediator.h"

namespace game {

DESCRIBE(CameraDepthPrimer) {
    BASE(Component);
    FIELD(DepthCopyMaterial);
    FIELD(DepthCopyBiasMeters);
    FIELD(CameraEvent);
}

void CameraDepthPrimer::OnEnable() {
    m_Camera = Get<Camera>();
    if (!DepthCopyMaterial) {
        SetEnabled(false);
        return;
    }
    GeneralMediator::QualityLevelChanged.Subscribe(this, &CameraDepthPrimer::OnQualityLevelChanged);
    // The event tells only of changes, so the level that already holds is applied by hand.
    OnQualityLevelChanged(Quality::Level());
}

void CameraDepthPrimer::OnDisable() {
    GeneralMediator::QualityLevelChanged.Unsubscribe(this, &CameraDepthPrimer::OnQualityLevelChanged);
    Detach();
}

void CameraDepthPrimer::Attach() {
    if (m_AppliedToCamera || !m_Camera)
        return;
    m_Camera->keepsDepth = true;
    // The buffer outlives a Detach, so without this each new Attach would add a second draw.
    m_CommandBuffer.Clear();
    m_CommandBuffer.SetCameraTarget();
    m_CommandBuffer.SetGlobal("_DepthCopyBiasMeters", DepthCopyBiasMeters);
    m_CommandBuffer.DrawMesh(&m_FullscreenTriangle, Mat4(1), DepthCopyMaterial);
    m_Camera->AddCommandBuffer(CameraEvent, &m_CommandBuffer);
    m_AppliedToCamera = true;
    s_PrimedCameras.insert(m_Camera);
    PrimingChanged.Raise();
}

void CameraDepthPrimer::Detach() {
    // Makes a repeated call harmless, such as OnDisable after the level has already detached it.
    if (!std::exchange(m_AppliedToCamera, false))
        return;
    if (m_Camera)
        m_Camera->RemoveCommandBuffer(CameraEvent, &m_CommandBuffer);
    s_PrimedCameras.erase(m_Camera);
    PrimingChanged.Raise();
}

} // namespace game
