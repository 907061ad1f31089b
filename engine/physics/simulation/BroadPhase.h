// Knows what is near what: one tree of boxes for the fixtures that stand still and one for the bodies. Each body keeps
// a list of its neighbours, which changes only when something leaves the room that it was given.
#pragma once

#include "engine/physics/shapes/BulletMaths.h"
#include "engine/physics/simulation/Body.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace engine::physics {

class BroadPhase {
public:
    // Links the thing if it is not linked, and makes sure that its room holds its bounds.
    void Fit(Body& body);
    void Fit(Fixture& staticFixture);
    void Unlink(Proxy& proxy);
    // To be called after many fixtures may have come, as they do with a scene.
    void Settle();

    // Visits the enabled fixtures whose bounds pass the test. It must also pass each box around one that does.
    template <class Test, class Visit>
    void ForEachFixture(Test&& test, Visit&& visit) const {
        const auto open = [&](const Proxy& proxy) { ForEachFixtureOf(proxy, test, visit); };
        Walk(m_Static.m_root, test, open);
        Walk(m_Bodies.m_root, test, open);
    }

    template <class Test, class Visit>
    static void ForEachFixtureOf(const Proxy& proxy, Test&& test, Visit&& visit) {
        if (proxy.fixture) {
            if (test(proxy.fixture->bounds))
                visit(*proxy.fixture);
        } else if (proxy.body->settings.detectCollisions && test(proxy.body->bounds)) {
            for (Fixture* fixture : proxy.body->fixtures)
                if (fixture->isEnabled && test(fixture->bounds))
                    visit(*fixture);
        }
    }

    template <class Visit>
    void ForEachBodyNear(const Bounds& box, Visit&& visit) const {
        Walk(m_Bodies.m_root, Overlapping(box), [&](const Proxy& proxy) { visit(*proxy.body); });
    }

    struct Overlapping {
        const Bounds& box;
        explicit Overlapping(const Bounds& box) : box(box) {}
        bool operator()(const Bounds& other) const { return box.Overlaps(other); }
    };

private:
    template <class Test, class Visit>
    static void Walk(const btDbvtNode* node, Test&& test, Visit&& visit) {
        while (node && test(Bounds{FromBullet(node->volume.Mins()), FromBullet(node->volume.Maxs())})) {
            if (node->isleaf())
                return visit(*static_cast<const Proxy*>(node->data));
            Walk(node->childs[0], test, visit);
            node = node->childs[1];
        }
    }

    void Relink(Proxy& proxy, const Bounds& room);
    void LeaveNeighbours(Proxy& proxy);
    void Rebalance();
    btDbvt& TreeOf(const Proxy& proxy) { return proxy.body ? m_Bodies : m_Static; }

    btDbvt m_Static, m_Bodies;
    int m_NewSinceBalance = 0;
};

} // namespace engine::physics
