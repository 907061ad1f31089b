// The scene's way to the catalogue. Without a database every look-up finds nothing.
#pragma once

#include "game/truck/parts/CarPartsCollection.h"

namespace game {

class CarPartsDatabase final : public Component {
    DESCRIBED(CarPartsDatabase)

    static Ref<CarPartsDatabase> Instance();

    static CarPart* GetCarPart(std::string_view partName);
    // The category's starting part; of skills, failing that, the first.
    static CarPart* GetDefaultCarPart(CarPartType category);
    static std::vector<CarPart*> GetAllPartsInCategory(CarPartType category);
    static std::vector<CarPart*> GetAllSkills() { return GetAllPartsInCategory(CarPartType::Skills); }

    // The flags only mirror the saved loadout: PlayerSetup is the one to unlock and buy.
    static void UnlockParts(const std::vector<std::string>& unlockedCarParts);
    static void SetBoughtParts(const std::vector<std::string>& boughtCarParts);
    static void ResetRuntimeFlags();

    static void ResetStatics() { s_Instance = nullptr; }
    void OnCreate() override;

    Ref<game::CarPartsCollection> CarPartsCollection;

private:
    static Ref<game::CarPartsCollection> Catalogue();

    static inline Ref<CarPartsDatabase> s_Instance;
};

} // namespace game
