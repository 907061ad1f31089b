// Something that the winch can hook on to. It is found by a collider on one of its children.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace engine {
class Drawable;
}

namespace game {

class WinchTarget final : public Component {
    DESCRIBED(WinchTarget)

    Ref<Object> HitPivot() const { return m_HitPivot; } // where the cable ends
    bool MissingMeshRenderer() const { return !m_MeshRenderer; }

    // In range; in sight too; chosen too. Taking one away takes those after it, and the hook.
    void SetFind(bool value);
    void SetReady(bool value, bool skipRefresh = false);
    void SetSelect(bool value, bool skipRefresh = false);
    void Refresh() const;

    // Shows a copy of that template as the hook; none takes it away.
    void UpdateTarget(Ref<Object> headPrefab);
    void ClearHeadTarget();

    void Validate(Validation& validation) override;

    WiredEvent<> OnSelected, OnDeselected;

private:
    Ref<Drawable> m_MeshRenderer;
    Ref<Object> m_HitPivot;
    bool m_DebugColorMesh = false; // tints the renderer by the state

    bool m_IsFound = false, m_IsReady = false, m_IsSelected = false;
    Ref<Object> m_CurrentPrefab, m_HeadInstance;
};

} // namespace game
