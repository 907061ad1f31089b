/*
 * Counts button taps that follow each other closely, and lets a popup's answer decide what is
 * added to the wallet. The count starts over after a pause, on reaching its goal, and when the
 * panel resets it.
 */
#include "game/screens/journal/UIJournalCheat.h"

#include "engine/input/Input.h"
#include "game/input/SwitchButtonRemap.h"
#include "game/screens/journal/UIJournal_CurrencyPanel.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

namespace {

using CurrencyType = UIJournal_CurrencyPanel::CurrencyType;

void Grant(UIJournal_CurrencyPanel& wallet, CurrencyType type, int amount, std::string_view logPattern) {
    wallet.AddCurrency(type, amount);
    wallet.PlayPendingAnimations();
    Log::Info(logPattern, amount);
}

} // namespace

// A press is a rise in the number of devices that hold the button. Holding it therefore counts
// once, while a second device joining in counts again.
bool UIJournalCheat::WasButtonPressed() {
    static const Control& key = ControlLayout::Get("<Keyboard>/x");
    static const Control& button = ControlLayout::Get(SwitchButtonRemap::Remap("<Gamepad>/buttonWest"));
    const auto isDown = [](Ref<InputDevice> device) { return device->IsPressed(key) || device->IsPressed(button); };
    const int down = int(std::ranges::count_if(Input::Devices(), isDown));
    return std::exchange(m_ButtonsDown, down) < down;
}

void UIJournalCheat::Tap(Ref<UIJournal_CurrencyPanel> wallet) {
    const float now = Clock::UnscaledTime();
    // A tap that comes too late clears the count but is itself the first of the next row.
    if (now - std::exchange(m_LastCheatTapTime, now) > CheatTapMaxInterval)
        Reset();
    if (++m_CheatTapCount < CheatTapsRequired)
        return;
    Reset();
    PopupManager::ShowChoice(
        "What do you want to get?",
        {{Format("${0}", CheatCoinsAmount), PopupButtonSlot::A},
         {"Nothing", PopupButtonSlot::B},
         {Format("Scrap x{0}", CheatScrapAmount), PopupButtonSlot::Y}},
        [wallet](int choice) {
            // The choice is the index in the list above, so 1, "Nothing", grants nothing.
            if (choice == 0)
                Grant(*wallet, CurrencyType::Coins, CheatCoinsAmount, "[CHEAT] Journal: +{0} coins.");
            else if (choice == 2)
                Grant(*wallet, CurrencyType::Scrap, CheatScrapAmount, "[CHEAT] Journal: +{0} scrap.");
        });
}

} // namespace game
