// The scene's way to the package catalogue. Without one, every look-up finds nothing.
#pragma once

#include "game/cargo/PackagesCollection.h"

namespace game {

class PackagesDatabase : public Component {
    DESCRIBED(PackagesDatabase)
    using MaterialReplacements = std::unordered_map<Ref<Material>, Ref<Material>>;

    static Ref<PackagesDatabase> Instance();
    static Ref<PackageInfo> GetPackage(const std::string& packageName);
    static std::vector<std::string> GetAllPackageNames();
    // From every variant of a package material to the one for this level. Valid until another level is asked for.
    static const MaterialReplacements& GetMaterialReplacements(SceneBrightnessLevel level);

    void OnCreate() override { s_Instance = this; }

    Ref<game::PackagesCollection> PackagesCollection;

private:
    void BuildMaterialReplacements(SceneBrightnessLevel level);

    static inline Ref<PackagesDatabase> s_Instance;
    MaterialReplacements m_MaterialReplacements;
    std::optional<SceneBrightnessLevel> m_ReplacementsLevel;
};

} // namespace game
