// The packages that exist in the world at this moment, for those who record and replay runs. The packing stage's copies
// aren't among them.
#pragma once

#include "game/Game.h"

namespace game {
class PackageIdentifier;
}

namespace game::Autoplay {

class PackageTracker {
    DESCRIBED(PackageTracker)

    static void Register(Ref<PackageIdentifier> package);
    static void Unregister(Ref<PackageIdentifier> package);

    static const std::vector<Ref<PackageIdentifier>>& ActivePackages() { return s_Active; }
    static int ActiveCount() { return int(s_Active.size()); }

    static inline PerRun<Event<Ref<PackageIdentifier>>> Registered, Unregistered;

private:
    static inline PerRun<std::vector<Ref<PackageIdentifier>>> s_Active;
};

} // namespace game::Autoplay
