/*
 * Static look-ups of car parts, all passing through Catalogue() to the collection held by one
 * cached component. Without a component or a collection they come back with null or an empty list,
 * and the flag setters change nothing. The unlocked and bought flags sit on the catalogue's own
 * parts, so they are cleared when a database is created.
 */
#include "game/truck/parts/CarPartsDatabase.h"

#include "engine/scene/World.h"

namespace game {

DESCRIBE(CarPartsDatabase) {
    BASE(Component);
    FIELD(CarPartsCollection);
    OPERATION(GetCarPart);
}

void CarPartsDatabase::OnCreate() {
    s_Instance = this;
    // Needs s_Instance to be set first, as the catalogue is found through it.
    ResetRuntimeFlags();
}

Ref<CarPartsDatabase> CarPartsDatabase::Instance() {
    // Serves calls made before OnCreate. A failed search isn't remembered and is repeated at the
    // next call.
    if (!s_Instance)
        s_Instance = World::FindFirst<CarPartsDatabase>();
    return s_Instance;
}

Ref<CarPartsCollection> CarPartsDatabase::Catalogue() {
    return Instance() ? s_Instance->CarPartsCollection : nullptr;
}

CarPart* CarPartsDatabase::GetCarPart(std::string_view partName) {
    const auto catalogue = Catalogue();
    return catalogue ? catalogue->GetCarPart(partName) : nullptr;
}

CarPart* CarPartsDatabase::GetDefaultCarPart(CarPartType category) {
    const std::vector<CarPart*> parts = GetAllPartsInCategory(category);
    // The first match wins; a starting part whose Setting() is null is passed over.
    for (CarPart* part : parts)
        if (part->Setting() && part->IsStartingPart())
            return part;
    return category == CarPartType::Skills && !parts.empty() ? parts.front() : nullptr;
}

std::vector<CarPart*> CarPartsDatabase::GetAllPartsInCategory(CarPartType category) {
    const auto catalogue = Catalogue();
    return catalogue ? catalogue->GetCarPartsInCategory(category) : std::vector<CarPart*>();
}

void CarPartsDatabase::UnlockParts(const std::vector<std::string>& unlockedCarParts) {
    // Names that match no part are skipped, and parts not listed keep their flag.
    for (const std::string& name : unlockedCarParts)
        if (CarPart* part = GetCarPart(name))
            part->SetUnlocked(true);
}

void CarPartsDatabase::SetBoughtParts(const std::vector<std::string>& boughtCarParts) {
    for (const std::string& name : boughtCarParts)
        if (CarPart* part = GetCarPart(name))
            part->SetBought(true);
}

void CarPartsDatabase::ResetRuntimeFlags() {
    if (const auto catalogue = Catalogue()) {
        for (CarPart& part : catalogue->CarParts) {
            part.SetUnlocked(false);
            part.SetBought(false);
        }
    }
}

} // namespace game
