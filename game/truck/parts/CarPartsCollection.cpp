/*
 * Looks up catalogue entries by name or category and checks the catalogue against the part assets.
 * The lookups hand out pointers to the entries themselves, so changes made through them reach the
 * catalogue.
 */
#include "game/truck/parts/CarPartsCollection.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(CarPartsCollection) {
    BASE(Asset);
    FIELD(CarParts);
}

DESCRIBE(CarPreset) {
    BASE(Asset);
    FIELD(JsonSettings);
}

// Entries without a setting are passed over, since Name needs one. Among equal names the first is
// returned.
CarPart* CarPartsCollection::GetCarPart(std::string_view partName) {
    for (CarPart& part : CarParts)
        if (part.Setting() && part.Name() == partName)
            return &part;
    return nullptr;
}

// Entries without a setting report None and are found under that category.
std::vector<CarPart*> CarPartsCollection::GetCarPartsInCategory(CarPartType category) {
    std::vector<CarPart*> parts;
    for (CarPart& part : CarParts)
        if (part.Category() == category)
            parts.push_back(&part);
    return parts;
}

void CarPartsCollection::Validate(Validation& validation) {
    for (CarPart& part : CarParts) {
        // This test must come first, as the later ones read the setting. An entry reports only its
        // first problem. The second of two equal names is caught because GetCarPart returns the
        // first one's address.
        if (part.AllSettingsNull())
            validation.Error("an entry of the catalogue names no part");
        else if (GetCarPart(part.Name()) != &part)
            validation.Error("the part {} is listed twice", part.Name());
        else if (part.Price() > 0 && part.ScrapPrice() > 0)
            validation.Error("the part {} costs coins and scrap, but the garage shows one price", part.Name());
        else if (!part.Icon())
            validation.Error("the part {} has no m_Icon, the picture on the garage's shelf", part.Name());
    }
    // The reverse check: a part asset that no entry names could not be found through GetCarPart.
    for (const auto& part : Assets::LoadAll<ScriptableCarObject>())
        if (!GetCarPart(part->Name()))
            validation.ErrorAt(part->Source(), "the part {} is not listed in {}", part->Name(), Source());
}

} // namespace game
