#include "game/progression/contractors/ContractorsCollection.h"

#include "engine/canvas/Sprite.h"

namespace game {

DESCRIBE(ContractorInfo) {
    FIELD(Contractor);
    FIELD(Icon);
    FIELD(Portrait);
    FIELD(NameID);
    FIELD(UnknownNameID);
    FIELD(IntroducedBy);
}

DESCRIBE(ContractorsCollection) {
    BASE(Asset);
    FIELD(Contractors);
}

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

std::string ContractorsCollection::GetContractorNameTextId(ContractorKey contractorKey,
                                                           const ProgressionLogic* progression) const {
    if (const ContractorInfo* contractor = Find(contractorKey)) {
        const bool isKnown = !progression || contractor->IntroducedBy.IsTrueInProgression(*progression);
        return isKnown ? contractor->NameID : contractor->UnknownNameID;
    }
    Log::Warning("No location ID for Contractor: {}", contractorKey);
    return "";
}

} // namespace game
