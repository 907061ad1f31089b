// The pop-up service of a scene: it shows messages and questions one at a time, first come, first served. A text is a
// translation key, or ready-made. What is still queued when the scene ends is dropped without an answer.
//
//   PopupManager::ShowChoice("QUESTION", {{"YES", PopupButtonSlot::Y}, {PopupLabels::Back, PopupButtonSlot::B}},
//                            {this, &Asker::OnChosen});
#pragma once

#include "game/ui/popups/PopupTypes.h"

#include <deque>

namespace game {

class PlayerSetup;
class UIPopupView;

class PopupManager final : public Component {
    DESCRIBED(PopupManager)

    static constexpr float k_DefaultDuration = 3; // unscaled seconds

    static Ref<PopupManager> ActiveInstance() { return s_ActiveInstance; }
    static bool IsShowing() { return s_ActiveInstance && s_ActiveInstance->m_IsShowing; }
    // Whether anything but messages waits for its turn. Nobody else may begin anything then.
    static bool IsAnswerDue() {
        return s_ActiveInstance && std::ranges::any_of(s_ActiveInstance->m_Queue, [](const PopupRequest& it) {
                   return it.Type != PopupType::Auto;
               });
    }
    static bool HidesGameplayTouchHud();
    static bool IsExchangeShown() { return IsShowing() && s_ActiveInstance->m_ShownLayout == PopupLayout::Exchange; }
    static bool IsKillscreenShown() { return IsShowing() && s_ActiveInstance->m_ShowsKillscreen; }
    static Ref<Sprite> DebugImage();

    // Closes by itself, and neither freezes time nor takes input; all others do both. Whatever comes after it waits.
    static void ShowAuto(std::string textId, float duration = k_DefaultDuration, Ref<Sprite> image = {},
                         float imageScale = 1, std::optional<Color> imageTint = {});
    // Answers when the window has gone.
    static void ShowConfirm(std::string textId, Delegate<void()> onClosed = {}, std::string buttonLabelId = "POPUP_OK",
                            Ref<Sprite> image = {}, float imageScale = 1, bool isCollectable = false,
                            std::optional<Color> imageTint = {});
    // Answers at the moment of choice, with an index into `options`. The buttons stand in the order B, Y, A, X.
    static void ShowChoice(std::string textId, std::vector<PopupChoice> options, Delegate<void(int)> onChosen,
                           Ref<Sprite> image = {}, float imageScale = 1, bool isKillscreen = false,
                           std::optional<Color> imageTint = {}, PopupLayout layout = PopupLayout::Default);
    // Answers with the row, or -1 for back.
    static void ShowList(PopupLayout layout, std::string textId, std::vector<PopupListEntry> entries,
                         std::string backLabelId, Delegate<void(int)> onChosen, int selectedIndex = -1,
                         std::vector<std::string> sectionLabels = {});
    // Answers whether anything was exchanged.
    static void ShowExchange(std::string textId, Ref<PlayerSetup> setup, Delegate<void(bool)> onClosed);
    // When all earlier ones have gone; without a service, at once.
    static void RunAfterPopups(Delegate<void()> action);
    // Shows what waited for the scene to be left, if that came to nothing.
    static void ShowWaiting();

private:
    struct PopupRequest {
        PopupType Type = PopupType::Auto;
        PopupLayout Layout = PopupLayout::Default;
        std::string TextId;
        float Duration = 0;
        std::string ButtonLabelId; // of a confirmation's button, or of a list's back button
        std::vector<PopupChoice> Options;
        std::vector<PopupListEntry> ListEntries;
        int ListSelectedIndex = -1;
        std::vector<std::string> ListSectionLabels;
        Ref<PlayerSetup> ExchangeSetup;
        Delegate<void()> OnClosed;
        Delegate<void(int)> OnChosen;
        PopupPicture Picture;
        bool IsKillscreen = false;
    };

    void OnCreate() override;

    static void Enqueue(PopupRequest request);
    void TryShowNext();
    void OnPopupClosed();
    Ref<UIPopupView> ViewOf(PopupLayout layout) const;
    void ShowRequest(UIPopupView& view, const PopupRequest& request);
    void ShowOptions(UIPopupView& view, const PopupRequest& request);
    static void CancelRequest(const PopupRequest& request);

    Ref<UIPopupView> m_View, m_FastTravelMenuView, m_FastTravelListView, m_ExchangeView;
    Ref<Sprite> m_DebugImage;

    static inline Ref<PopupManager> s_ActiveInstance;
    std::deque<PopupRequest> m_Queue;
    bool m_IsShowing = false; // until the window has gone
    PopupLayout m_ShownLayout = PopupLayout::Default;
    bool m_ShowsKillscreen = false;
};

} // namespace game
