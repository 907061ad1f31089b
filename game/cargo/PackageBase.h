// Something that rides in the trunk, and is told when it no longer does.
#pragma once

#include "game/Game.h"

namespace game {

class PackageBase : public Component {
    DESCRIBED(PackageBase)

    bool InsideTrunk() const { return m_InsideTrunk; }
    virtual void OnPackageOutsideOfTrunk() { m_InsideTrunk = false; }

    // With any of its colliders: an armchair hasn't left because its back has.
    bool Overlaps(Ref<Collider> volume) const;

protected:
    bool m_InsideTrunk = true;
};

} // namespace game
