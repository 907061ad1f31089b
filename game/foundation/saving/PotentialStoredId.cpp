/*
 * Links a one-time object to the stored data of its scene, and checks the ids at validation.
 * Reading and storing both need current stored data, StoreState and an id; if one is missing, the
 * object counts as unused and storing does nothing.
 */
#include "game/foundation/saving/PotentialStoredId.h"

#include "engine/core/Random.h"
#include "engine/scene/Validation.h"
#include "game/foundation/saving/SceneStoredData.h"

namespace game {

DESCRIBE(PotentialStoredId) {
    BASE(Component);
    FIELD(StoreState);
    FIELD(StoredId);
}

std::string PotentialStoredId::RandomId(int length) {
    std::string id;
    while (std::ssize(id) < length)
        id += PotentialIdChars[Random::Range(0, int(PotentialIdChars.size()))];
    return id;
}

bool PotentialStoredId::IsUsedUp() const {
    const SceneStoredData* stored = SceneStoredData::Current();
    return stored && StoreState && !StoredId.empty() && stored->IsObjectDestroyed(StoredId);
}

void PotentialStoredId::StoreUsedUp() const {
    if (SceneStoredData* stored = SceneStoredData::Current(); stored && StoreState && !StoredId.empty())
        stored->SetObjectDestroyed(StoredId);
}

void PotentialStoredId::ValidateStoredId(Validation& validation) const {
    if (!StoreState) {
        if (!StoredId.empty())
            validation.Error("the StoredId of {} counts only with StoreState", Label());
        return;
    }
    // Inactive objects are searched too, since their ids are taken as well.
    const auto all = validation.scene->FindAllInChildren<PotentialStoredId>(Search::IncludeInactive);
    const auto firstWith = [&](const std::string& id) -> Ref<PotentialStoredId> {
        const auto found = std::ranges::find_if(all, [&](auto& it) { return it->StoreState && it->StoredId == id; });
        return found == all.end() ? nullptr : *found;
    };
    const bool isWellFormed = StoredId.size() == SceneStoredData::k_IdLength &&
                              StoredId.find_first_not_of(PotentialIdChars) == std::string::npos;
    // Of several objects with the same id, the first one found keeps it, and only the others are
    // reported.
    if (isWellFormed && firstWith(StoredId) == this)
        return;
    // Five characters out of 62 give about 916 million ids, so a second draw is rarely needed.
    std::string proposal;
    do
        proposal = RandomId(SceneStoredData::k_IdLength);
    while (firstWith(proposal));
    validation.Error("{} needs a StoredId of its own, five letters or digits; \"{}\" is free", Label(), proposal);
}

} // namespace game
