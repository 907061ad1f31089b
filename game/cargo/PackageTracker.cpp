/*
 * Keeps a list of live packages without repeats. The list changes before the event is raised, so
 * listeners already find the new state; a repeated call changes nothing and raises nothing.
 */
#include "game/cargo/PackageTracker.h"

#include "game/cargo/PackageIdentifier.h"

namespace game::Autoplay {

DESCRIBE(PackageTracker) {
    OPERATION(ActiveCount);
}

void PackageTracker::Register(Ref<PackageIdentifier> package) {
    if (!package || package->GetObject().GetLayer() == Layer::Packing3D || std::ranges::count(s_Active, package) > 0)
        return;
    s_Active.push_back(package);
    Registered.Raise(package);
}

void PackageTracker::Unregister(Ref<PackageIdentifier> package) {
    if (package && std::erase(s_Active, package) > 0)
        Unregistered.Raise(package);
}

} // namespace game::Autoplay
