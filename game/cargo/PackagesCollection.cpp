/*
 * Looks packages up by id through a map built from the Packages list on first use. Validate uses
 * the same map to find kinds that share an id.
 */
#include "game/cargo/PackagesCollection.h"

#include "engine/render/Material.h"
#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(PackageMaterialInfo) {
    FIELD(Bright);
    FIELD(Dim);
    FIELD(Dark);
}

DESCRIBE(PackagesCollection) {
    BASE(Asset);
    FIELD(Packages);
    FIELD(Materials);
}

// Bright also serves for a level that is neither Dark nor Dim.
Ref<Material> PackageMaterialInfo::MatForBrightness(SceneBrightnessLevel level) const {
    return level == SceneBrightnessLevel::Dark ? Dark : level == SceneBrightnessLevel::Dim ? Dim : Bright;
}

// Once filled, the map isn't built again, so later changes to Packages don't show in it. Null
// entries and empty ids are left out.
const OrderedMap<std::string, Ref<PackageInfo>>& PackagesCollection::PackagesById() const {
    if (m_PackagesById.empty())
        for (const auto& package : Packages)
            if (package && !package->PackageId.empty() && !m_PackagesById.Contains(package->PackageId))
                m_PackagesById[package->PackageId] = package;
    return m_PackagesById;
}

Ref<PackageInfo> PackagesCollection::GetPackage(const std::string& packageId) const {
    const Ref<PackageInfo>* package = PackagesById().Find(packageId);
    return package ? *package : nullptr;
}

std::vector<std::string> PackagesCollection::GetAllPackageNames() const {
    const auto ids = PackagesById() | std::views::keys;
    return {ids.begin(), ids.end()};
}

void PackagesCollection::Validate(Validation& validation) {
    for (const auto& package : Packages) {
        if (!package)
            continue;
        // The look-up returns the first kind with an id, so a second one with that id gets a
        // different object back and is the one reported.
        if (package->PackageId.empty())
            validation.ErrorAt(package->Source(), "the package has no id");
        else if (GetPackage(package->PackageId) != package)
            validation.ErrorAt(package->Source(), "there is another package \"{}\"", package->PackageId);
        if (package->PhysicalMass() <= 0)
            validation.ErrorAt(package->Source(), "the package needs a model with a rigid body");
    }
}

} // namespace game
