/*
 * Keeps the state of a point that the winch can hook on to, and the head shown there during a
 * pull. Found, ready and selected build on each other: taking one away also takes away those after
 * it, while granting one leaves the others alone. The state shows as a tint if debug colours are
 * on.
 */
#include "game/truck/skills/winch/WinchTarget.h"

#include "engine/render/Drawable.h"
#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(WinchTarget) {
    BASE(Component);
    FIELD(m_MeshRenderer);
    FIELD(m_HitPivot);
    FIELD(m_DebugColorMesh);
    FIELD(OnSelected);
    FIELD(OnDeselected);
    STATE(m_IsFound);
    STATE(m_IsReady);
    STATE(m_IsSelected);
}

void WinchTarget::SetFind(bool value) {
    m_IsFound = value;
    if (!value)
        SetReady(false, true);
    Refresh();
}

void WinchTarget::SetReady(bool value, bool skipRefresh) {
    m_IsReady = value;
    if (!value)
        SetSelect(false, true);
    if (!skipRefresh)
        Refresh();
}

void WinchTarget::SetSelect(bool value, bool skipRefresh) {
    // The events are raised only on a change, though the head is cleared on every deselection.
    if (std::exchange(m_IsSelected, value) != value)
        (value ? OnSelected : OnDeselected).Raise();
    if (!value)
        ClearHeadTarget();
    if (!skipRefresh)
        Refresh();
}

void WinchTarget::Refresh() const {
    constexpr Color k_Selected{0, 1, 0, 1}, k_Ready{1, 235 / 255.0f, 4 / 255.0f, 1}, k_Found{0, 1, 1, 1};
    if (!m_DebugColorMesh || !m_MeshRenderer)
        return;
    const Color tint = m_IsSelected ? k_Selected : m_IsReady ? k_Ready : m_IsFound ? k_Found : Color{1, 1, 1, 1};
    m_MeshRenderer->Properties().Set("_Color", tint);
}

void WinchTarget::UpdateTarget(Ref<Object> headPrefab) {
    // The winch calls this in each physics step of a pull. The same prefab keeps its instance,
    // another one replaces it, and null just removes it.
    if (headPrefab != m_CurrentPrefab)
        ClearHeadTarget();
    m_CurrentPrefab = headPrefab;
    if (headPrefab && !m_HeadInstance)
        m_HeadInstance = headPrefab->Copy(m_HitPivot->Position(), m_HitPivot->Rotation(), m_HitPivot);
}

void WinchTarget::ClearHeadTarget() {
    if (m_HeadInstance)
        m_HeadInstance->Destroy();
    // The prefab is forgotten too, so that the next pull counts as a new head.
    m_HeadInstance = m_CurrentPrefab = nullptr;
}

void WinchTarget::Validate(Validation& validation) {
    if (!m_HitPivot)
        validation.Error("the winch target \"{}\" has no pivot for the hook", Name());
}

} // namespace game
