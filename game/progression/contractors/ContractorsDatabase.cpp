/*
 * Static look-ups of contractors, each answered by the collection that one component of the scene
 * holds. A look-up calls Instance() first, since that fills the shared s_Instance which the rest
 * of its expression reads.
 */
#include "game/progression/contractors/ContractorsDatabase.h"

#include "engine/scene/World.h"

namespace game {

DESCRIBE(ContractorsDatabase) {
    BASE(Component);
    FIELD(ContractorsCollection);
}

Ref<ContractorsDatabase> ContractorsDatabase::Instance() {
    // The search serves callers that come before OnCreate; while it finds nothing, every call
    // searches again.
    if (!s_Instance)
        s_Instance = World::FindFirst<ContractorsDatabase>();
    return s_Instance;
}

Ref<Sprite> ContractorsDatabase::GetContractorIcon(ContractorKey contractorKey) {
    return Instance() ? s_Instance->ContractorsCollection->GetContractorIcon(contractorKey) : nullptr;
}

Ref<Sprite> ContractorsDatabase::GetContractorPortrait(ContractorKey contractorKey) {
    const ContractorInfo* contractor = Instance() ? s_Instance->ContractorsCollection->Find(contractorKey) : nullptr;
    return contractor ? contractor->Portrait : nullptr;
}

std::string ContractorsDatabase::GetContractorNameTextID(ContractorKey contractorKey) {
    return Instance() ? s_Instance->ContractorsCollection->GetContractorNameTextId(contractorKey) : "";
}

// A view into the collection's own vector, not a copy.
std::span<const ContractorInfo> ContractorsDatabase::GetAllContractors() {
    if (!Instance())
        return {};
    return s_Instance->ContractorsCollection->Contractors;
}

} // namespace game
