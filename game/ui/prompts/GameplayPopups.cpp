/*
 * Keeps the registered prompts, tells them whether the main view is visible, and picks the one
 * that answers the button. The hidden state is kept as a flag, so that a prompt registered later
 * can be told of it at once. Focused weighs the ready prompts on the first call of a frame and
 * stores the result.
 */
#include "game/ui/prompts/GameplayPopups.h"

namespace game {

void GameplayPopups::Register(Popup popup) {
    // An empty reference or a second registration is ignored, so no prompt is told twice.
    if (!popup || std::ranges::count(m_RegisteredPopups, popup) > 0)
        return;
    m_RegisteredPopups.push_back(popup);
    if (m_GameplayPopupsHidden)
        popup->UpdateMainUIViewVisible(false);
}

void GameplayPopups::Hide() {
    m_GameplayPopupsHidden = true;
    TellAll(false);
}

void GameplayPopups::OnViewSwitched(bool isGameplay) {
    m_GameplayPopupsHidden = false;
    TellAll(isGameplay);
}

void GameplayPopups::TellAll(bool isMainViewVisible) {
    for (const Popup popup : std::vector(m_RegisteredPopups)) // a prompt may leave the list when it hears this
        if (popup)
            popup->UpdateMainUIViewVisible(isMainViewVisible);
}

bool GameplayPopups::IsAnyReady() const {
    return std::ranges::any_of(m_RegisteredPopups, [](Popup it) { return it && it->IsReadyForInteraction(); });
}

bool GameplayPopups::IsAnyConsuming() const {
    return IsAnyReady() ||
           std::ranges::any_of(m_RegisteredPopups, [](Popup it) { return it && it->IsInteractionChainActive(); });
}

GameplayPopups::Popup GameplayPopups::Focused(const Vec3& truckPosition) {
    // Later calls in the same frame get the stored prompt, whatever position they pass.
    if (std::exchange(m_FocusedPopupFrame, Clock::FrameNumber()) == Clock::FrameNumber())
        return m_FocusedPopup;
    // Pairs compare the priority first, then the negated squared distance: (60, -900) beats (50,
    // -25). A prompt without a target ranks last within its priority.
    const auto rank = [&](Popup popup) {
        const Ref<Object> target = popup->FollowTarget();
        return std::pair(popup->InteractionPriority(), target ? -LengthSquared(target->Position() - truckPosition)
                                                              : -std::numeric_limits<float>::max());
    };
    m_FocusedPopup = nullptr;
    for (const Popup popup : m_RegisteredPopups)
        if (popup && popup->IsReadyForInteraction() && (!m_FocusedPopup || rank(popup) > rank(m_FocusedPopup)))
            m_FocusedPopup = popup;
    return m_FocusedPopup;
}

} // namespace game
