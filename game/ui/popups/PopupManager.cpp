/*
 * Keeps a queue of requests and shows them one at a time, each in the view that belongs to its
 * layout. The static calls play their sound and pass a request to Enqueue; TryShowNext takes
 * requests while no window is open and Turn allows it. Each view reports its end to OnPopupClosed,
 * which moves on to the next. RunAfterPopups puts a plain action in the same queue, so it runs in
 * order with the windows. Enqueue needs the instance that OnCreate registers.
 */
#include "game/ui/popups/PopupManager.h"

#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Sprite.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/localisation/TranslationManager.h"
#include "game/ui/Turn.h"
#include "game/ui/popups/UIPopupView.h"
#include "game/ui/tutorials/TutorialManager.h"

#include <numeric>

namespace game {

DESCRIBE(PopupManager) {
    BASE(Component);
    FIELD(m_View);
    FIELD(m_FastTravelMenuView);
    FIELD(m_FastTravelListView);
    FIELD(m_ExchangeView);
    FIELD(m_DebugImage);
    OPERATION(IsShowing);
    OPERATION(IsKillscreenShown);
    OPERATION(IsExchangeShown);
}

namespace {

using enum PopupButtonSlot;

// From left to right.
int GetSlotDisplayPriority(PopupButtonSlot slot) {
    // B comes first, then Y, then A; X goes to the far right.
    return slot == B ? 0 : slot == Y ? 1 : slot == A ? 2 : 3;
}

void PlayChoiceSound(PopupButtonSlot slot) {
    // A choice in slot X makes no sound here.
    if (slot != X)
        AudioManager::Play(slot == B ? &GameAudioSettings::UICancelButton : &GameAudioSettings::UIConfirmButton);
}

// Points at the Y and A buttons, so the view must have built its choice before this is called.
void QueueFastTravelTutorial(const UIPopupView& view) {
    if (const Ref<TutorialManager> tutorials = TutorialManager::ActiveInstance()) {
        tutorials->ShowTutorial("TUT_FASTTRAVEL_01");
        tutorials->ShowTutorial("TUT_FASTTRAVEL_02", {}, view.GetChoiceButtonRect(Y));
        tutorials->ShowTutorial("TUT_FASTTRAVEL_03", {}, view.GetChoiceButtonRect(A));
    }
}

LocalText SwitchLabel() {
    const bool exists = TranslationManager::TranslationExistsIncludingEditor(PopupLabels::ExchangeSwitch);
    return LocalText::Of(exists ? PopupLabels::ExchangeSwitch : "< >");
}

} // namespace

bool PopupManager::HidesGameplayTouchHud() {
    // The layout isn't reset when a window closes, so it means something only while one is
    // showing.
    return IsShowing() && (s_ActiveInstance->m_ShownLayout == PopupLayout::FastTravelMenu ||
                           s_ActiveInstance->m_ShownLayout == PopupLayout::FastTravelList);
}

Ref<Sprite> PopupManager::DebugImage() {
    return s_ActiveInstance ? s_ActiveInstance->m_DebugImage : nullptr;
}

void PopupManager::ShowAuto(std::string textId, float duration, Ref<Sprite> image, float imageScale,
                            std::optional<Color> imageTint) {
    // As in the other calls, the sound belongs to the request, so a window that has to wait is
    // heard before it is seen.
    AudioManager::Play(&GameAudioSettings::UIOpenPopup);
    Enqueue({.Type = PopupType::Auto,
             .TextId = std::move(textId),
             .Duration = duration,
             .Picture = {image, imageScale, imageTint}});
}

void PopupManager::ShowConfirm(std::string textId, Delegate<void()> onClosed, std::string buttonLabelId,
                               Ref<Sprite> image, float imageScale, bool isCollectable,
                               std::optional<Color> imageTint) {
    AudioManager::Play(isCollectable ? &GameAudioSettings::UIItemCollected : &GameAudioSettings::UIOpenPopup);
    Enqueue({.Type = PopupType::Confirm,
             .TextId = std::move(textId),
             .ButtonLabelId = std::move(buttonLabelId),
             .OnClosed = std::move(onClosed),
             .Picture = {image, imageScale, imageTint}});
}

void PopupManager::ShowChoice(std::string textId, std::vector<PopupChoice> options, Delegate<void(int)> onChosen,
                              Ref<Sprite> image, float imageScale, bool isKillscreen, std::optional<Color> imageTint,
                              PopupLayout layout) {
    // A killscreen plays its stinger on top of the usual opening sound.
    if (isKillscreen)
        AudioManager::Play(&GameAudioSettings::UIDeathStinger);
    AudioManager::Play(&GameAudioSettings::UIOpenPopup);
    // A refused request never enters the queue, so its onChosen isn't called at all.
    if (options.size() < 2)
        return Log::Error("PopupManager.ShowChoice requires at least 2 options.");
    Enqueue({.Type = PopupType::Choice,
             .Layout = layout,
             .TextId = std::move(textId),
             .Options = std::move(options),
             .OnChosen = std::move(onChosen),
             .Picture = {image, imageScale, imageTint},
             .IsKillscreen = isKillscreen});
}

void PopupManager::ShowList(PopupLayout layout, std::string textId, std::vector<PopupListEntry> entries,
                            std::string backLabelId, Delegate<void(int)> onChosen, int selectedIndex,
                            std::vector<std::string> sectionLabels) {
    AudioManager::Play(&GameAudioSettings::UIOpenPopup);
    if (entries.empty())
        return Log::Error("PopupManager.ShowList requires at least 1 entry.");
    Enqueue({.Type = PopupType::List,
             .Layout = layout,
             .TextId = std::move(textId),
             .ButtonLabelId = std::move(backLabelId),
             .ListEntries = std::move(entries),
             .ListSelectedIndex = selectedIndex,
             .ListSectionLabels = std::move(sectionLabels),
             .OnChosen = std::move(onChosen)});
}

void PopupManager::ShowExchange(std::string textId, Ref<PlayerSetup> setup, Delegate<void(bool)> onClosed) {
    if (!setup)
        return Log::Error("PopupManager.ShowExchange requires a PlayerSetup.");
    // The view answers with a number, which the caller gets as yes or no: 3 becomes true and 0
    // false. The 0 that CancelRequest sends therefore reads as no exchange.
    const auto answer = [onClosed](int count) {
        if (onClosed)
            onClosed(count > 0);
    };
    Enqueue({.Type = PopupType::Exchange,
             .Layout = PopupLayout::Exchange,
             .TextId = std::move(textId),
             .ExchangeSetup = setup,
             .OnChosen = answer});
}

// With a manager the action waits behind all that is queued already. Without one there is nothing
// to wait for, and it runs at once.
void PopupManager::RunAfterPopups(Delegate<void()> action) {
    if (action && s_ActiveInstance)
        Enqueue({.Type = PopupType::Callback, .OnClosed = std::move(action)});
    else if (action)
        action();
}

// Nothing here polls the queue each frame. Requests that Turn has held back wait for this call,
// for the end of an input transition, or for the next request or closing.
void PopupManager::ShowWaiting() {
    if (s_ActiveInstance)
        s_ActiveInstance->TryShowNext();
}

void PopupManager::OnCreate() {
    using enum PopupLayout;
    s_ActiveInstance = this;
    InputController::OnInputTransitionsFinished.Subscribe(this, &PopupManager::TryShowNext);
    // Views that are assigned get their references checked at the start, and not only when their
    // first window is due.
    for (const PopupLayout layout : {Default, FastTravelMenu, FastTravelList, Exchange})
        if (const Ref<UIPopupView> view = ViewOf(layout))
            view->LogMissingReferences(layout);
}

Ref<UIPopupView> PopupManager::ViewOf(PopupLayout layout) const {
    // The array must stay in the order of the PopupLayout values, for the value itself is the
    // index.
    return std::array{m_View, m_FastTravelMenuView, m_FastTravelListView, m_ExchangeView}[size_t(layout)];
}

void PopupManager::Enqueue(PopupRequest request) {
    if (!s_ActiveInstance)
        return Log::Error("PopupManager.ActiveInstance is null. Is P_UI_Popup present in the scene?");
    s_ActiveInstance->m_Queue.push_back(std::move(request));
    s_ActiveInstance->TryShowNext();
}

// A loop and not a single step, because callbacks and windows that failed to open leave the way
// free for the next request.
void PopupManager::TryShowNext() {
    while (!m_IsShowing && !m_Queue.empty() && Turn::MayAsk()) {
        const Ref<UIPopupView> view = ViewOf(m_Queue.front().Layout);
        if (!view)
            return Log::Error("PopupManager is missing its UIPopupView reference for layout {}",
                              m_Queue.front().Layout);
        // Taken out of the queue before anything is called. A callback may enqueue more and enter
        // this method again, and must then find the queue without this request.
        const PopupRequest request = std::move(m_Queue.front());
        m_Queue.pop_front();
        m_ShownLayout = request.Layout;
        m_ShowsKillscreen = request.IsKillscreen;
        if (request.Type == PopupType::Callback) {
            if (request.OnClosed)
                Guarded("OnClosed", request.OnClosed);
            continue;
        }
        // Set before the view is asked, so that a request made while the window opens is queued
        // and doesn't open a second one over it.
        m_IsShowing = true;
        // If opening fails, the view is put back and the flag cleared before the caller hears of
        // it, and the loop goes on with the next request.
        if (!view->Guarded("ShowRequest", [&] { ShowRequest(*view, request); })) {
            view->Abort();
            m_IsShowing = false;
            CancelRequest(request);
        }
    }
    Turn::LetNextCome();
}

void PopupManager::OnPopupClosed() {
    // Must come first, as TryShowNext takes nothing while the flag is set.
    m_IsShowing = false;
    TryShowNext();
}

void PopupManager::ShowRequest(UIPopupView& view, const PopupRequest& request) {
    const LocalText text = LocalText::Of(request.TextId);
    const Delegate<void()> closed{this, &PopupManager::OnPopupClosed};
    // The caller is told while m_IsShowing is still true. A window it asks for there is only
    // queued, and opens when OnPopupClosed runs at the end.
    const auto confirmed = [this, onClosed = request.OnClosed] {
        if (onClosed)
            Guarded("OnClosed", onClosed); // a caller's failure must not stall the queue
        PlayChoiceSound(A);
        OnPopupClosed();
    };
    // The choice, list and exchange windows get two callbacks, one for the answer and one for the
    // closing. The second keeps the queue moving, so each window has to be given it.
    switch (request.Type) {
    case PopupType::Auto:
        return view.ShowAuto(text, request.Duration, closed, request.Picture);
    case PopupType::Confirm:
        return view.ShowConfirm(text, LocalText::Of(request.ButtonLabelId), {this, confirmed}, request.Picture);
    case PopupType::Choice:
        return ShowOptions(view, request);
    case PopupType::List:
        return view.ShowList(text, request.ListEntries, LocalText::Of(request.ButtonLabelId), request.OnChosen, closed,
                             request.ListSelectedIndex, request.ListSectionLabels);
    case PopupType::Exchange:
        return view.ShowExchange(text, request.ExchangeSetup, LocalText::Of(PopupLabels::Exchange), SwitchLabel(),
                                 LocalText::Of(PopupLabels::Back), request.OnChosen, closed);
    // TryShowNext runs these itself and never sends them here.
    case PopupType::Callback:
        return;
    }
}

void PopupManager::ShowOptions(UIPopupView& view, const PopupRequest& request) {
    std::vector<int> order(request.Options.size());
    // Sorts indices instead of the options, to keep the way back to the caller's order. Options A,
    // B, Y have the priorities 2, 0, 1, so order becomes 1, 2, 0. The button at place 0 then
    // reports index 1, which is option B. Options with the same slot keep their order.
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [&](int index) { return GetSlotDisplayPriority(request.Options[index].Slot); });
    std::vector<UIPopupView::Option> shown;
    for (const int index : order)
        shown.push_back({LocalText::Of(request.Options[index].LabelId), request.Options[index].Slot});

    // Holds copies, because the request is a local of TryShowNext and is gone by the time the
    // player chooses.
    const auto chosen = [order, options = request.Options, onChosen = request.OnChosen](int place) {
        PlayChoiceSound(options[order[place]].Slot);
        if (onChosen)
            onChosen(order[place]);
    };
    view.ShowChoice(LocalText::Of(request.TextId), shown, chosen, {this, &PopupManager::OnPopupClosed},
                    request.Picture);
    // After ShowChoice, for the tutorial needs the rectangles of its buttons.
    if (request.Layout == PopupLayout::FastTravelMenu)
        QueueFastTravelTutorial(view);
}

// The caller of a window that failed to open hears what it would have heard had the player backed out.
void PopupManager::CancelRequest(const PopupRequest& request) {
    if (request.OnClosed)
        request.OnClosed();
    if (!request.OnChosen)
        return;
    // A list answers -1 and an exchange 0. A choice answers with the place of its first B option
    // in the caller's order, so 1 for options A, B; without a B option the caller hears nothing.
    if (request.Type != PopupType::Choice)
        request.OnChosen(request.Type == PopupType::List ? -1 : 0);
    else if (const auto back = std::ranges::find(request.Options, B, &PopupChoice::Slot); back != request.Options.end())
        request.OnChosen(int(back - request.Options.begin()));
}

} // namespace game
