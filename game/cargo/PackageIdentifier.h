// A package with a body. Not built yet: it keeps no trail of its poses and takes no damage.
#pragma once

#include "game/cargo/IPackageDataId.h"
#include "game/foundation/kinds/PositionWithRotation.h"

namespace engine {
class RigidBody;
}

namespace game {

class PackageIdentifier final : public Component, public IPackageDataId {
    DESCRIBED(PackageIdentifier)

    const std::string& ID() const override { return m_ID; }
    const std::string& Source() const override { return m_Source; }
    int CounterId() const override { return m_CounterId; }
    void SetID(std::string id) override { m_ID = std::move(id); }
    void SetSource(std::string source) override { m_Source = std::move(source); }
    void SetCounterId(int counterId) override { m_CounterId = counterId; }

    // Where it has lately lain on the player's truck.
    std::vector<PositionWithRotation> GenerateLastPositionsList() const;
    // From 0 at the first pose to 1 at the last.
    static PositionWithRotation GetPositionAt(std::span<const PositionWithRotation> poses, float t);
    void SyncVelocityTracking() {}

    Ref<RigidBody> m_Rigidbody;
    bool m_InsideTrunk = false;
    bool IsReturningToTrunk = false; // sticky cargo is flying it back

private:
    std::string m_ID, m_Source;
    int m_CounterId = 0;
};

} // namespace game
