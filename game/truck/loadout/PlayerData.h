// The saved loadout: the fitted parts by name, the wallet, and what has been bought and unlocked.
#pragma once

#include "game/foundation/kinds/SkillType.h"
#include "game/truck/parts/CarPartType.h"

namespace game {

struct CarSettingsSetup;
struct SkillsSetup;

// An empty name is an empty slot.
struct SkillsData {
    DESCRIBED(SkillsData)

    SkillsData() = default;
    explicit SkillsData(const SkillsSetup& setup);

    std::string GetSkillName(SkillSlot skillSlot) const;
    bool IsInSlot(std::string_view partName) const; // one of the three

    std::string PrimarySkill, SecondarySkill, TertiarySkill, Horn, Lights;
};

struct PlayerData {
    DESCRIBED(PlayerData)

    PlayerData() = default;
    PlayerData(const CarSettingsSetup& carSettings, int coinsValue, int scrapValue, std::vector<std::string> readyParts,
               std::vector<std::string> unlockedCarParts);

    std::string GetPartName(CarPartType category) const;
    void UpdatePart(CarPartType category, std::string partName);
    void UpdateSkill(SkillSlot skillSlot, std::string partName);
    void UpdateHorn(std::string partName) { Skills.Horn = std::move(partName); }
    void UpdateLights(std::string partName) { Skills.Lights = std::move(partName); }

    void BuyCarPart(const std::string& partName);
    void UnlockCarPart(const std::string& partName);

    std::string Engine, Steering, Suspension, Wheels, Brakes, CarBody, BodyColor, CargoSpace;
    SkillsData Skills;
    int Currency_Coins = 0, Currency_Scrap = 0;
    std::vector<std::string> ReadyParts; // bought
    std::vector<std::string> UnlockedCarParts;
};

} // namespace game
