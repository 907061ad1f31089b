/*
 * Finds a contractor's entry by key and gives its icon or the text id of its name. For an unknown
 * key these two log a warning and give null or an empty string, which callers must expect. Find
 * stays silent, so StoryCheck can report the gap itself.
 */
#include "game/progression/contractors/ContractorsCollection.h"

#include "engine/canvas/Sprite.h"

namespace game {

DESCRIBE(ContractorInfo) {
    FIELD(Contractor);
    FIELD(Icon);
    FIELD(Portrait);
    FIELD(NameID);
}

DESCRIBE(ContractorsCollection) {
    BASE(Asset);
    FIELD(Contractors);
}

// The first entry with the key wins. The pointer is valid only until Contractors changes.
const ContractorInfo* ContractorsCollection::Find(ContractorKey contractorKey) const {
    const auto found = std::ranges::find(Contractors, contractorKey, &ContractorInfo::Contractor);
    return found == Contractors.end() ? nullptr : &*found;
}

Ref<Sprite> ContractorsCollection::GetContractorIcon(ContractorKey contractorKey) const {
    if (const ContractorInfo* contractor = Find(contractorKey))
        return contractor->Icon;
    Log::Warning("No Icon for Contractor: {}", contractorKey);
    return nullptr;
}

std::string ContractorsCollection::GetContractorNameTextId(ContractorKey contractorKey) const {
    if (const ContractorInfo* contractor = Find(contractorKey))
        return contractor->NameID;
    Log::Warning("No location ID for Contractor: {}", contractorKey);
    return "";
}

} // namespace game
