/*
 * Keeps a list of roles, one for each recorded key, and gives each to at most one living package.
 * Roles come from the fragment's dictionary and from spawn events and go with despawn events,
 * while the tracker reports living packages. After each such change, packages without a role are
 * tried again.
 */
#include "game/session/replay/PackageMatcher.h"

#include "game/cargo/PackageIdentifier.h"
#include "game/cargo/PackageTracker.h"

namespace game::Autoplay {

PackageMatcher::PackageMatcher(std::span<const PackageDictEntry> recorded) {
    for (const PackageDictEntry& identity : recorded)
        m_Roles.push_back({identity});
    RemapActivePackages();
    PackageTracker::Registered.Subscribe(this, &PackageMatcher::TryMapPackage);
    PackageTracker::Unregistered.Subscribe(this, &PackageMatcher::OnPackageUnregistered);
}

void PackageMatcher::RecordSpawnIdentity(const PackageDictEntry& identity) {
    // A key that is announced again replaces its old role, and the package that held it is free to
    // be matched anew.
    std::erase_if(m_Roles, [&](const Role& role) { return role.identity.i == identity.i; });
    m_Roles.push_back({identity});
    RemapActivePackages();
}

void PackageMatcher::ForgetPackage(int key) {
    std::erase_if(m_Roles, [&](const Role& role) { return role.identity.i == key; });
    RemapActivePackages();
}

void PackageMatcher::RemapActivePackages() {
    if (MappedCount() < int(m_Roles.size()))
        for (const Package& package : PackageTracker::ActivePackages())
            TryMapPackage(package);
}

PackageMatcher::Package PackageMatcher::Find(int key) const {
    const auto role = std::ranges::find(m_Roles, key, [](const Role& it) { return it.identity.i; });
    return role == m_Roles.end() ? nullptr : role->package;
}

int PackageMatcher::MappedCount() const {
    return int(std::ranges::count_if(m_Roles, [](const Role& role) { return bool(role.package); }));
}

void PackageMatcher::TryMapPackage(Package package) {
    if (!package || std::ranges::count(m_Roles, package, &Role::package) > 0)
        return;
    // Exact matches are tried over all roles before loose ones. A package from "A" with number 2
    // thus gets the role "A"/2, even if a role of its kind without a source stands earlier. Two
    // different sources that are both named don't match in either pass.
    for (const bool isExact : {true, false})
        for (auto& [identity, taken] : m_Roles) {
            const bool fits = isExact
                                  ? identity.source == package->Source() && identity.counterId == package->CounterId()
                                  : identity.source.empty() || package->Source().empty();
            if (fits && !taken && identity.packageId == package->ID()) {
                taken = package;
                return;
            }
        }
}

void PackageMatcher::OnPackageUnregistered(Package package) {
    if (const auto role = std::ranges::find(m_Roles, package, &Role::package); role != m_Roles.end())
        role->package = nullptr;
    // The role that has become free may suit a living package that found none before.
    RemapActivePackages();
}

} // namespace game::Autoplay
