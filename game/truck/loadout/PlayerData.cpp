/*
 * Holds a player's truck, skills, money and part lists as plain names and numbers. The
 * constructors take the names from a live configuration. Later reads and updates by category or
 * slot go through two tables of member pointers, so one index check and one lookup replace a
 * switch. The tables rely on the order of the enums' values.
 */
#include "game/truck/loadout/PlayerData.h"

#include "engine/core/Lists.h"
#include "game/truck/loadout/CarSettingsSetup.h"

namespace game {

DESCRIBE(SkillsData) {
    FIELD(PrimarySkill);
    FIELD(SecondarySkill);
    FIELD(TertiarySkill);
    FIELD(Horn);
    FIELD(Lights);
}

DESCRIBE(PlayerData) {
    FIELD(Engine);
    FIELD(Steering);
    FIELD(Suspension);
    FIELD(Wheels);
    FIELD(Brakes);
    FIELD(CarBody);
    FIELD(BodyColor);
    FIELD(CargoSpace);
    FIELD(Skills);
    FIELD(Currency_Coins);
    FIELD(Currency_Scrap);
    FIELD(ReadyParts);
    FIELD(UnlockedCarParts);
}

namespace {

// By the value of the category, and of the slot.
constexpr std::array k_PartNames{&PlayerData::Engine,    &PlayerData::Steering,  &PlayerData::Suspension,
                                 &PlayerData::Wheels,    &PlayerData::Brakes,    &PlayerData::CarBody,
                                 &PlayerData::BodyColor, &PlayerData::CargoSpace};
// Only the three interchangeable slots; horn and lights have members of their own and cannot be
// reached through a slot.
constexpr std::array k_SkillNames{&SkillsData::PrimarySkill, &SkillsData::SecondarySkill, &SkillsData::TertiarySkill};

} // namespace

SkillsData::SkillsData(const SkillsSetup& setup)
    : PrimarySkill(PartName(setup.PrimarySkill)), SecondarySkill(PartName(setup.SecondarySkill)),
      TertiarySkill(PartName(setup.TertiarySkill)), Horn(PartName(setup.Horn)), Lights(PartName(setup.Lights)) {}

std::string SkillsData::GetSkillName(SkillSlot skillSlot) const {
    // The cast to an unsigned type makes a negative value huge, so the one comparison catches bad
    // slots on both sides. They yield an empty name.
    return size_t(skillSlot) < k_SkillNames.size() ? this->*k_SkillNames[size_t(skillSlot)] : std::string();
}

// Horn and lights are not looked at.
bool SkillsData::IsInSlot(std::string_view partName) const {
    return partName == PrimarySkill || partName == SecondarySkill || partName == TertiarySkill;
}

PlayerData::PlayerData(const CarSettingsSetup& carSettings, int coinsValue, int scrapValue,
                       std::vector<std::string> readyParts, std::vector<std::string> unlockedCarParts)
    : Skills(carSettings.SkillsSetup), Currency_Coins(coinsValue), Currency_Scrap(scrapValue),
      ReadyParts(std::move(readyParts)), UnlockedCarParts(std::move(unlockedCarParts)) {
    // Goes through the same table as later updates, so a part cannot land in a different member
    // here than it does there.
    for (const CarPartType category : k_SinglePartCategories)
        UpdatePart(category, PartName(carSettings.GetPart(category)));
}

std::string PlayerData::GetPartName(CarPartType category) const {
    return size_t(category) < k_PartNames.size() ? this->*k_PartNames[size_t(category)] : std::string();
}

void PlayerData::UpdatePart(CarPartType category, std::string partName) {
    // A category without a single name, beyond the table's end, is ignored.
    if (size_t(category) < k_PartNames.size())
        this->*k_PartNames[size_t(category)] = std::move(partName);
}

void PlayerData::UpdateSkill(SkillSlot skillSlot, std::string partName) {
    if (size_t(skillSlot) < k_SkillNames.size())
        Skills.*k_SkillNames[size_t(skillSlot)] = std::move(partName);
}

// Only notes the part as owned; the coins and the unlocked parts stay as they are.
void PlayerData::BuyCarPart(const std::string& partName) {
    AddOnce(ReadyParts, partName);
}

void PlayerData::UnlockCarPart(const std::string& partName) {
    AddOnce(UnlockedCarParts, partName);
}

} // namespace game
