// Finds, for the key of each recorded package, the living one that plays its part: by kind, giver and number.
#pragma once

#include "game/session/replay/format/FragmentHeader.h"

namespace game {
class PackageIdentifier;
}

namespace game::Autoplay {

class PackageMatcher final : public Entity {
public:
    using Package = Ref<PackageIdentifier>;

    explicit PackageMatcher(std::span<const PackageDictEntry> recorded);

    void RecordSpawnIdentity(const PackageDictEntry& identity);
    void ForgetPackage(int key);
    void RemapActivePackages();

    Package Find(int key) const;
    int MappedCount() const;

private:
    struct Role {
        PackageDictEntry identity;
        Package package;
    };

    void TryMapPackage(Package package);
    void OnPackageUnregistered(Package package);

    std::vector<Role> m_Roles; // as they came
};

} // namespace game::Autoplay
