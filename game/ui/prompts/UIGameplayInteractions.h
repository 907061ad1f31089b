// The prompt of a point of interest, or of a monument.
#pragma once

#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace game {

class POIStateHandler;

class UIGameplayInteractions final : public UIGameplayInteractionsBase {
    DESCRIBED(UIGameplayInteractions)

    // From the interface root's template; none if the scene has none.
    static Ref<UIGameplayInteractions> Create(Object& followTarget);

    void UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect, bool isProperCarVelocity,
                           bool isImportant, Ref<POIStateHandler> poiHandler);
    void UpdateVisualsData(bool isVisibleByCamera, bool isCarCollisionCorrect, bool isProperCarVelocity,
                           const std::string& monumentKey, bool showMarker);

    bool IsInteractionChainActive() const override;
    int InteractionPriority() const override { return m_IsMonument ? 10 : m_IsImporantNotification ? 60 : 50; }

private:
    void ValidatePopupMode() override;
    void SelectUpElement(InputAction&) override { Forward(&UIWorldSpaceViewBase::OnSelectUpElement); }
    void SelectDownElement(InputAction&) override { Forward(&UIWorldSpaceViewBase::OnSelectDownElement); }
    void OnAccept(InputAction&) override;
    void OnBackToGame(InputAction&) override { Forward(&UIWorldSpaceViewBase::OnBackToGame); }
    // To the views, if the player has just taken this point up.
    bool Forward(void (UIWorldSpaceViewBase::*action)());

    bool m_IsImporantNotification = false;
    bool m_IsMonument = false;
    bool m_IsMarkerVisible = true;
    Ref<POIStateHandler> m_PoiHandler;
    std::string m_MonumentKey;
};

} // namespace game
