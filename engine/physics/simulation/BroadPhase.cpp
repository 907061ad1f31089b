#include "engine/physics/simulation/BroadPhase.h"

namespace engine::physics {
namespace {

constexpr float k_Leeway = 1.5f;       // m around what moves; also holds the ground probes of a vehicle
constexpr float k_SecondsAhead = 0.3f; // a body's room reaches as far as it comes in this time
constexpr int k_NewBeforeBalance = 64;

} // namespace

void BroadPhase::Fit(Body& body) {
    if (!body.proxy.leaf || !body.proxy.room.Contains(body.bounds))
        Relink(body.proxy, body.bounds.Grown(k_Leeway).Swept(body.velocity * k_SecondsAhead));
}

void BroadPhase::Fit(Fixture& staticFixture) {
    Proxy& proxy = staticFixture.proxy;
    if (proxy.leaf) {
        if (!proxy.room.Contains(staticFixture.bounds))
            Relink(proxy, staticFixture.bounds.Grown(k_Leeway));
        return;
    }
    proxy.fixture = &staticFixture;
    Relink(proxy, staticFixture.bounds);
    // Things that come in order along a road would turn the tree into a list.
    if (++m_NewSinceBalance > k_NewBeforeBalance + m_Static.m_leaves / 3)
        Rebalance();
}

void BroadPhase::Unlink(Proxy& proxy) {
    if (!proxy.leaf)
        return;
    LeaveNeighbours(proxy);
    TreeOf(proxy).remove(std::exchange(proxy.leaf, nullptr));
}

void BroadPhase::Settle() {
    if (m_NewSinceBalance > k_NewBeforeBalance)
        Rebalance();
}

void BroadPhase::Rebalance() {
    m_Static.optimizeTopDown(4);
    m_NewSinceBalance = 0;
}

void BroadPhase::Relink(Proxy& proxy, const Bounds& room) {
    btDbvtVolume volume = btDbvtVolume::FromMM(ToBullet(room.min), ToBullet(room.max));
    if (proxy.leaf) {
        LeaveNeighbours(proxy);
        TreeOf(proxy).update(proxy.leaf, volume);
    } else {
        proxy.leaf = TreeOf(proxy).insert(volume, &proxy);
    }
    proxy.room = room;

    ForEachBodyNear(room, [&](Body& other) {
        if (&other == proxy.body)
            return;
        other.neighbours.push_back(&proxy);
        if (proxy.body)
            proxy.body->neighbours.push_back(&other.proxy);
    });
    if (proxy.body)
        Walk(m_Static.m_root, Overlapping(room), [&](const Proxy& other) { proxy.body->neighbours.push_back(&other); });
}

void BroadPhase::LeaveNeighbours(Proxy& proxy) {
    ForEachBodyNear(proxy.room, [&](Body& other) { std::erase(other.neighbours, &proxy); });
    if (proxy.body)
        proxy.body->neighbours.clear();
}

} // namespace engine::physics
