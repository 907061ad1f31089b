/*
 * Loads the packages at the packing screen by pad or keyboard, making one move per pace. Work
 * waits for the panel, lets go of the last tilt, answers bubbles and ends once the load is
 * accepted and the session is over. Pack chooses each move from what the screen shows: place or
 * turn what is held, leave when no card is open, or else go to the next card and take it.
 */
#include "game/devtools/drivers/PackingHands.h"

#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "game/cargo/packing/PackingViewManager.h"
#include "game/cargo/packing/screen/PackingCardList.h"
#include "game/cargo/packing/screen/UIPackagedItem.h"
#include "game/cargo/packing/screen/UIPackingPanelView.h"
#include "game/input/InputController.h"
#include "game/ui/UIManager.h"

namespace game {

namespace {

constexpr float k_Glance = 0.7f;  // seconds before the first move
constexpr float k_Pace = 0.3f;    // from one to the next
constexpr float k_Patience = 120; // seconds for all

CONSOLE_COMMAND("pack", "pad|keyboard [turn]",
                "Waits for the packing screen, loads all packages by hand, perhaps turning the first, and accepts.") {
    const auto says = [&](std::string_view word) { return std::ranges::count(line.From(0), word) > 0; };
    PackingHands hands(says("keyboard") ? DeviceKind::Keyboard : DeviceKind::Gamepad, says("turn"));
    line.HoldUntil([hands]() mutable { return hands.Work(); });
}

// The largest that isn't settled yet.
Ref<UIPackagedItem> NextCard(const PackingCardList& list) {
    // Of equally large ones the first in the list wins. None is left when all are settled.
    Ref<UIPackagedItem> next;
    for (const Ref<UIPackagedItem>& card : list.Cards())
        if (!card->IsResolvedForPacking() &&
            (!next || card->PackageInfo->TotalSlots() > next->PackageInfo->TotalSlots()))
            next = card;
    return next;
}

} // namespace

bool PackingHands::Work() {
    const auto screen = UIManager::GetMenuView<UIPackingPanelView>(UIViewType::PackingView);
    if (!screen || Clock::UnscaledTime() - m_StartTime > k_Patience)
        throw CommandError("the packing screen didn't come, or didn't go");
    // A tilt is let go of on the next frame, before anything else, so that it counts as one step
    // and doesn't scroll on.
    if (!m_TiltedAction.empty())
        VirtualPlayer::SetAxis(std::exchange(m_TiltedAction, {}), Vec2(0), m_Device);
    // While the panel is away this moves the time on, so the first move comes a full glance after
    // it appears.
    if (!screen->IsPanelActive() || m_NextMoveTime == 0)
        m_NextMoveTime = Clock::UnscaledTime() + k_Glance;
    if (!screen->IsPanelActive())
        return m_HasAccepted && !PackingViewManager::ActiveInstance()->IsSessionRunning();
    if (Clock::UnscaledTime() < m_NextMoveTime)
        return false;
    m_NextMoveTime = Clock::UnscaledTime() + k_Pace;
    if (InputController::PackingInput().Submit.IsEnabled())
        Pack(*screen);
    else
        Press("PopupInput/Accept"); // a bubble is up
    return false;
}

void PackingHands::Pack(const UIPackingPanelView& screen) {
    const PackingCardList& list = *screen.List();
    const Ref<UIPackagedItem> next = NextCard(list);
    if (screen.IsHolding()) {
        // The wish to turn is used up by the first package held; the move after that places it.
        if (!std::exchange(m_MustTurn, false))
            Press("PackingInput/Submit");
        else if (m_Device == DeviceKind::Keyboard)
            Press("PackingInput/Rotate3DLoopX");
        else
            Tilt("PackingInput/Rotate3D", {1, 0});
    } else if (!next) {
        Press("PackingInput/LeaveView");
        m_HasAccepted = true;
    } else if (next != list.Current()) {
        // Up for a card before the current one, down for one after it: from index 5 to card 2 it
        // tilts up.
        Tilt("PackingInput/Navigate", {0, next->OrderId < list.CurrentIndex() ? 1 : -1});
    } else if (std::exchange(m_LastTaken, next->OrderId) != next->OrderId) {
        Press("PackingInput/Submit");
    } else {
        throw CommandError(Format("there is no room for {}", next->PackageInfo->PackageId));
    }
}

void PackingHands::Press(std::string_view action) {
    VirtualPlayer::Press(action, VirtualPlayer::k_TapSeconds, m_Device);
}

// Keeps only a view of the name, so the text must outlive this call, as the literals in Pack do.
void PackingHands::Tilt(std::string_view action, Vec2 direction) {
    VirtualPlayer::SetAxis(m_TiltedAction = action, direction, m_Device);
}

} // namespace game
