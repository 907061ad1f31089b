// The simulation: bodies, fixtures and links, and the step that moves them. It knows nothing of objects and components.
#pragma once

#include "engine/physics/LayerMatrix.h"
#include "engine/physics/simulation/BroadPhase.h"
#include "engine/physics/simulation/ContactSet.h"
#include "engine/physics/simulation/Solver.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine::physics {

class Simulation {
public:
    std::uint32_t NewId() { return ++m_LastId; }

    void Add(Body& body);
    // Its fixtures and links must have left it.
    void Remove(Body& body);
    void Teleport(Body& body, const Pose& origin);

    // Gives a fixture its body, or none, and its pose on that; also after its shape has changed.
    void Mount(Fixture& fixture, Body* body, const Pose& local);
    void SetEnabled(Fixture& fixture, bool enabled);
    // Switches it off and takes it from its body.
    void Unmount(Fixture& fixture);
    void Remove(Fixture& fixture);
    void Ignore(const Fixture& one, const Fixture& other, bool ignore);
    // The veto is asked about all contacts of such a fixture, until it is removed.
    void AllowVeto(const Fixture& fixture);

    std::unique_ptr<Link> Join(Body& first, Body* second, const Vec3& anchor);
    void Remove(Link& link);

    void Step(float seconds);

    std::span<Body* const> Bodies() const { return m_Bodies; }
    // Of the last step. Valid until a fixture changes.
    std::span<Contact* const> Contacts() const { return m_Contacts.All(); }
    BroadPhase& Broad() { return m_Broad; }

    // Visits each pair of fixtures that may meet, of which at least one has a body, whose boxes of the given kind
    // overlap, and that are both solid, or else not.
    template <class Visit>
    void ForEachPair(Bounds Fixture::* box, bool solid, Visit&& visit) const {
        for (const Body* body : m_Bodies) {
            if (!body->settings.detectCollisions)
                continue;
            const auto pairUp = [&](Fixture& other) {
                if (!other.isEnabled || (solid && other.isTrigger) || !body->bounds.Overlaps(other.*box))
                    return;
                for (Fixture* own : body->fixtures)
                    if (own->isEnabled && solid != (own->isTrigger || other.isTrigger) &&
                        (own->*box).Overlaps(other.*box) && MayMeet(*own, other))
                        visit(*own, other);
            };
            for (const Proxy* neighbour : body->neighbours) {
                if (neighbour->fixture)
                    pairUp(*neighbour->fixture);
                else if (const Body* other = neighbour->body; other->id > body->id &&
                                                              other->settings.detectCollisions &&
                                                              other->bounds.Overlaps(body->bounds))
                    for (Fixture* fixture : other->fixtures)
                        pairUp(*fixture);
            }
        }
    }

    Vec3 gravity{0.0f, -9.81f, 0.0f};
    int innerSteps = 4;
    LayerMatrix layers;
    bool (*veto)(const Contact&) = nullptr;

private:
    bool MayMeet(const Fixture& one, const Fixture& other) const {
        if (one.leftOutLayers.Has(other.layer) || other.leftOutLayers.Has(one.layer))
            return false;
        return (layers.Meet(one.layer, other.layer) || one.takenLayers.Has(other.layer) ||
                other.takenLayers.Has(one.layer)) &&
               !std::ranges::binary_search(m_Ignored, PairKey(one.id, other.id));
    }
    bool MayVeto(const Fixture& one, const Fixture& other) const {
        return std::ranges::binary_search(m_Vetoable, one.id) || std::ranges::binary_search(m_Vetoable, other.id);
    }
    void FindContacts();
    void SpreadWakefulness();
    bool RestartWoken(float seconds);
    void Place(Fixture& fixture);
    void WakeAround(const Fixture& fixture);

    BroadPhase m_Broad;
    ContactSet m_Contacts;
    Solver m_Solver;
    btRigidBody m_FixedBody{0.0f, nullptr, nullptr}; // stands in the solver for all that has no body
    std::vector<Body*> m_Bodies;
    std::vector<Link*> m_Links;
    std::vector<std::uint64_t> m_Ignored;  // sorted pair keys
    std::vector<std::uint32_t> m_Vetoable; // sorted fixture ids
    std::uint32_t m_LastId = 0;
    int m_Sleepers = 0; // after the last step
};

} // namespace engine::physics
