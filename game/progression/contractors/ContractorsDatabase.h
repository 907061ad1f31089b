// The scene's way to the contractors' catalogue. Without one, every look-up finds nothing.
#pragma once

#include "game/progression/contractors/ContractorsCollection.h"

namespace game {

class ContractorsDatabase final : public Component {
    DESCRIBED(ContractorsDatabase)

    static Ref<ContractorsDatabase> Instance();

    static Ref<Sprite> GetContractorIcon(ContractorKey contractorKey);
    static Ref<Sprite> GetContractorPortrait(ContractorKey contractorKey);
    static std::string GetContractorNameTextID(ContractorKey contractorKey);
    static std::span<const ContractorInfo> GetAllContractors();

    void OnCreate() override { s_Instance = this; }

    Ref<game::ContractorsCollection> ContractorsCollection;

private:
    static inline Ref<ContractorsDatabase> s_Instance;
};

} // namespace game
