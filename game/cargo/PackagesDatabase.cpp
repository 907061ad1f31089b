/*
 * Gives static access to the catalogue of the scene's database component, and caches the material
 * replacements for one brightness level at a time.
 */
#include "game/cargo/PackagesDatabase.h"

#include "engine/scene/World.h"

namespace game {

DESCRIBE(PackagesDatabase) {
    BASE(Component);
    FIELD(PackagesCollection);
}

Ref<PackagesDatabase> PackagesDatabase::Instance() {
    if (!s_Instance)
        s_Instance = World::FindFirst<PackagesDatabase>();
    return s_Instance;
}

Ref<PackageInfo> PackagesDatabase::GetPackage(const std::string& packageName) {
    // Instance() has to run first, as it fills s_Instance, which is then used directly.
    return Instance() ? s_Instance->PackagesCollection->GetPackage(packageName) : nullptr;
}

std::vector<std::string> PackagesDatabase::GetAllPackageNames() {
    return Instance() ? s_Instance->PackagesCollection->GetAllPackageNames() : std::vector<std::string>();
}

const PackagesDatabase::MaterialReplacements& PackagesDatabase::GetMaterialReplacements(SceneBrightnessLevel level) {
    static const MaterialReplacements none;
    if (!s_Instance)
        return none;
    // The stored level is empty at first and so differs from any level asked for, which makes the
    // first call build the map.
    if (s_Instance->m_ReplacementsLevel != level)
        s_Instance->BuildMaterialReplacements(level);
    return s_Instance->m_MaterialReplacements;
}

// For Dark, both Bright and Dim lead to Dark. The wanted material is no key itself, and missing
// variants are skipped.
void PackagesDatabase::BuildMaterialReplacements(SceneBrightnessLevel level) {
    m_ReplacementsLevel = level;
    m_MaterialReplacements.clear();
    for (const PackageMaterialInfo& variants : PackagesCollection->Materials) {
        const Ref<Material> wanted = variants.MatForBrightness(level);
        for (const Ref<Material>& variant : {variants.Bright, variants.Dim, variants.Dark})
            if (variant && wanted && variant != wanted)
                m_MaterialReplacements[variant] = wanted;
    }
}

} // namespace game
