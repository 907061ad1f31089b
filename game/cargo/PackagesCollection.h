// The list of all package kinds, and of the materials that follow a scene's brightness.
#pragma once

#include "game/cargo/PackageInfo.h"
#include "game/vehicle/SceneBrightnessProvider.h"

namespace engine {
class Material;
}

namespace game {

struct PackageMaterialInfo {
    DESCRIBED(PackageMaterialInfo)
    Ref<Material> MatForBrightness(SceneBrightnessLevel level) const;

    Ref<Material> Bright;
    Ref<Material> Dim;
    Ref<Material> Dark;
};

class PackagesCollection : public Asset {
    DESCRIBED(PackagesCollection)

    Ref<PackageInfo> GetPackage(const std::string& packageId) const; // of two with one id, the first
    std::vector<std::string> GetAllPackageNames() const;

    void Validate(Validation& validation) override;

    std::vector<Ref<PackageInfo>> Packages;
    std::vector<PackageMaterialInfo> Materials;

private:
    const OrderedMap<std::string, Ref<PackageInfo>>& PackagesById() const;

    mutable OrderedMap<std::string, Ref<PackageInfo>> m_PackagesById; // filled on first use
};

} // namespace game
