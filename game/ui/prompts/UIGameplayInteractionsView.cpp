/*
 * Turns the state of a point or a monument into an animation, icons and a notification. The
 * setters store their values first, and Refresh then applies the marker's visibility, plays the
 * matching animation and shows or withdraws the notification. SetVisible repeats the last two
 * steps, so state that was set while the view was inactive is picked up once it is shown. A press
 * comes in through ExecuteButtonAction, which asks the point's handler before it tells the owner.
 */
#include "game/ui/prompts/UIGameplayInteractionsView.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "game/session/points/POIStateHandler.h"
#include "game/ui/prompts/UIGameplayInteractionsBase.h"

namespace game {

DESCRIBE(UIGameplayInteractionsView) {
    BASE(UIWorldSpaceViewBase);
    FIELD(m_Animator);
    FIELD(AnimStateImportant);
    FIELD(AnimStateNonImportant);
    FIELD(AnimStateMinimal);
    FIELD(AnimStateSelected);
    FIELD(m_ActionIcons);
    FIELD(m_ActionSprites);
    STATE(m_LastPlayedState);
}

namespace {

// The order is the priority: a point with both Garage and FastTravel gets UIACTION_FASTTRAVEL,
// whatever the order of its own extras.
constexpr std::pair<POIExtras, std::string_view> k_ServiceKeys[] = {{POIExtras::FastTravel, "UIACTION_FASTTRAVEL"},
                                                                    {POIExtras::Garage, "UIACTION_GARAGE"},
                                                                    {POIExtras::Exchange, "UIACTION_EXCHANGE"},
                                                                    {POIExtras::Scrapyard, "UIACTION_SCRAPYARD"}};

// The first match wins, so a last step that also gives cargo reads UIACTION_ENDMISSION, and one
// that both receives and gives cargo reads UIACTION_DELIVERCARGO.
std::string_view StepKey(const MissionStepPOI& offer) {
    if (offer.IsMissionActivationStep())
        return "UIACTION_TAKEMISSION";
    if (offer.IsLastIncompleteMissionStep())
        return "UIACTION_ENDMISSION";
    const MissionStep& step = offer.MissionStep();
    if (step.ReceiveCargo)
        return "UIACTION_DELIVERCARGO";
    if (step.GiveCargo)
        return "UIACTION_TAKECARGO";
    return step.Dialogue ? "UIACTION_TALK" : "UIACTION_CONTINUEMISSION";
}

} // namespace

// A mission step outranks a dialogue, which outranks the services; a lore dialogue counts only
// when nothing else is there.
std::string_view UIGameplayInteractionsView::ActionKey(const POIState& state) {
    if (const auto offer = state.MissionStep())
        return StepKey(*offer);
    if (state.Dialog())
        return "UIACTION_TALK";
    for (const auto& [service, key] : k_ServiceKeys)
        if (std::ranges::count(state.Extras(), service) > 0)
            return key;
    return state.LoreDialog() ? "UIACTION_TALK" : k_NoAction;
}

std::string_view UIGameplayInteractionsView::DetailsKey() const {
    if (m_IsMonument)
        return m_MonumentTextKey;
    return m_PoiHandler ? ActionKey(m_PoiHandler->State()) : k_NoAction;
}

void UIGameplayInteractionsView::SetVisible(bool isVisible) {
    m_IsVisible = isVisible;
    GetObject().SetActive(isVisible);
    // Forgetting the state makes the next showing play its animation again, even if the state has
    // not changed meanwhile.
    if (!isVisible)
        m_LastPlayedState.clear();
    PlayCurrentState();
    ValidateNotification();
}

void UIGameplayInteractionsView::SetPoiWithImportance(Ref<POIStateHandler> poiHandler, bool isImportant,
                                                      bool isEngaged) {
    m_PoiHandler = poiHandler;
    m_IsImportant = isImportant;
    m_IsEngaged = isEngaged;
    // This has to be cleared before DetailsKey is asked, or a view last used for a monument would
    // look up its icon by the monument's text.
    m_IsMonument = false;
    const std::string_view action = DetailsKey();
    // An action without a sprite in the map leaves the icons as they were.
    for (const auto& [key, sprite] : m_ActionSprites)
        if (key == action)
            for (const Ref<Image>& icon : m_ActionIcons)
                icon->sprite = sprite;
    Refresh(true);
}

void UIGameplayInteractionsView::SetMonument(const std::string& monumentTextKey, bool carEngaged, bool showMarker) {
    m_MonumentTextKey = monumentTextKey;
    m_IsEngaged = carEngaged;
    m_IsMonument = true;
    Refresh(showMarker);
}

void UIGameplayInteractionsView::Refresh(bool showMarker) {
    ApplyMarkerVisibility(showMarker);
    PlayCurrentState();
    ValidateNotification();
}

void UIGameplayInteractionsView::ApplyMarkerVisibility(bool isVisible) {
    // The children are walked only when the value changes. Inactive ones are included, so that
    // they have the right setting when they are activated later.
    if (std::exchange(m_AppliedMarkerVisible, isVisible) != isVisible)
        for (const Ref<Graphic>& graphic : GetObject().FindAllInChildren<Graphic>(Search::IncludeInactive))
            graphic->SetEnabled(isVisible);
}

// An empty name means that the view lacks that state, and the choice falls through: an engaged
// monument without a selected state gets the minimal one, and without that the one for its
// importance.
const std::string& UIGameplayInteractionsView::GetTargetAnimState() const {
    if (m_IsEngaged && !AnimStateSelected.empty())
        return AnimStateSelected;
    if (m_IsMonument && !AnimStateMinimal.empty())
        return AnimStateMinimal;
    return m_IsImportant ? AnimStateImportant : AnimStateNonImportant;
}

void UIGameplayInteractionsView::PlayCurrentState() {
    const std::string& state = GetTargetAnimState();
    // Refresh may come repeatedly with the same state, and playing it again each time would
    // restart the animation. The state is recorded only when it is really played.
    if (!GetObject().IsActive() || !m_Animator || state.empty() || state == m_LastPlayedState)
        return;
    m_LastPlayedState = state;
    m_Animator->Play(state);
}

void UIGameplayInteractionsView::ValidateNotification() {
    if (WantsNotification())
        m_Notification.Show(DetailsKey(), m_IsMonument);
    else
        m_Notification.Withdraw();
}

void UIGameplayInteractionsView::ExecuteButtonAction() {
    // The handler is asked even if there is no owner; the owner hears of the press only if the
    // handler returns true.
    if (!m_PoiHandler || !m_PoiHandler->OnPromptPressed() || !m_Owner)
        return;
    // The prompt stays usable: it hides by itself for as long as the point's chain runs.
    m_Owner->TargetActionPerformed();
    m_Owner->ResetPopup();
}

} // namespace game
