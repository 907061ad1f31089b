// The faces and names of those who give and receive jobs.
#pragma once

#include "game/foundation/kinds/ContractorKey.h"

namespace engine {
class Sprite;
}

namespace game {

struct ContractorInfo {
    DESCRIBED(ContractorInfo)

    ContractorKey Contractor = ContractorKey::Default;
    Ref<Sprite> Icon;
    Ref<Sprite> Portrait; // stands beside the offers that this contractor makes
    std::string NameID;   // translation key
};

class ContractorsCollection final : public Asset {
    DESCRIBED(ContractorsCollection)

    // The first record of that key; null if there is none.
    const ContractorInfo* Find(ContractorKey contractorKey) const;
    // These warn of a key without a record.
    Ref<Sprite> GetContractorIcon(ContractorKey contractorKey) const;
    std::string GetContractorNameTextId(ContractorKey contractorKey) const;

    std::vector<ContractorInfo> Contractors;
};

} // namespace game
