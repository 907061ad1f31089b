/*
 * Works the garage by the virtual pad until a given part is owned and fitted. At most one press is
 * made per pace: Work looks at which screen is up, and NextPress works out the one press that
 * brings the goal nearer from what the garage shows at that moment. Little is remembered between
 * presses, so one that had no effect is simply made again until the patience runs out.
 */
#include "game/devtools/drivers/GarageHands.h"

#include "engine/console/Console.h"
#include "engine/scene/World.h"
#include "game/devtools/drivers/ScreenHands.h"
#include "game/screens/garage/GarageManager.h"
#include "game/screens/garage/lists/UIGarageCategories.h"
#include "game/screens/garage/lists/UIGarageParts.h"
#include "game/screens/garage/popups/UISelectSkillSlotPopup.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

CONSOLE_COMMAND("buy", "PART [SLOT]",
                "In the garage, by pad: buys the part unless it is owned, and fits it; a skill into slot 1 to 3.") {
    // The slot is typed from 1 but kept from 0: slot 3 becomes 2 steps down.
    GarageHands hands(line.Text(0), line.Count() > 1 ? line.Integer(1) - 1 : 0);
    line.HoldUntil([hands]() mutable { return hands.Work(); });
}

namespace {
constexpr float k_Pace = 0.4f;   // seconds from one move to the next
constexpr float k_Patience = 40; // seconds for all
} // namespace

GarageHands::GarageHands(const std::string& partName, int slot)
    : m_Part(CarPartsDatabase::GetCarPart(partName)), m_StepsToSlot(slot) {
    if (!m_Part)
        throw CommandError(Format("there is no part \"{}\"", partName));
}

bool GarageHands::Work() {
    const float now = Clock::UnscaledTime();
    if (now - m_StartTime > k_Patience)
        throw CommandError("the garage didn't come, or doesn't have that part");
    const Sight screen = ScreenHands::Look();
    // Other screens are waited out without a press, and the patience goes on running meanwhile.
    if (now < m_NextMoveTime || (screen != Sight::Garage && screen != Sight::Question && screen != Sight::Bubble))
        return false;
    m_NextMoveTime = now + k_Pace;
    const std::string_view action = NextPress();
    if (!action.empty())
        ScreenHands::Press(action);
    return action.empty();
}

// None when all is done.
std::string_view GarageHands::NextPress() {
    if (ScreenHands::Look() != Sight::Garage) {
        const bool asksForSlot = std::ranges::any_of(World::FindAll<UISelectSkillSlotPopup>(),
                                                     [](const auto& popup) { return popup->IsOpened(); });
        // The steps are used up only while the slot popup is open. For slot 3 that gives down,
        // down, accept; a question or bubble before it is accepted and costs no step.
        return asksForSlot && m_StepsToSlot-- > 0 ? "PopupInput/SelectSouth" : "PopupInput/Accept";
    }
    const PlayerSetup& loadout = *GarageManager::Instance()->PlayerSetup;
    // Reached only when no popup covers the garage, so open questions are answered before the work
    // counts as done.
    if (m_Part->IsBought() && loadout.ContainsPart(m_Part))
        return {};
    if (World::FindAll<UIGarageCategories>().at(0)->CurrentCategory() != m_Part->Category())
        return "GarageInput/SelectSouth";
    if (World::FindAll<UIGarageParts>().at(0)->CurrentPartName() != m_Part->Name())
        return "GarageInput/SelectEast";
    if (!m_Part->IsUnlocked())
        throw CommandError("that part is still locked");
    // The price matters only for a part not yet owned; an owned one goes straight on to be fitted.
    if (!m_Part->IsBought() && !loadout.CanPay(m_Part->Price(), m_Part->ScrapPrice()))
        throw CommandError(Format("{} coins and {} scrap don't buy it", loadout.MoneyValue(), loadout.ScrapValue()));
    return "GarageInput/Accept";
}

} // namespace game
