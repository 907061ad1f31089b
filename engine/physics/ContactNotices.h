// Compares what touches now with what touched a step ago, and tells the components. All is collected first and holds
// only Refs, so that a callback may destroy, disable or re-parent anything.
#pragma once

#include "engine/physics/Collision.h"

#include <vector>

namespace engine::physics {

class Simulation;
struct Contact;

class ContactNotices {
public:
    ContactNotices();

    void Collect(const Simulation& simulation);
    void Deliver();

private:
    enum class Phase { Unseen, Enter, Stay, Lapse, Exit };

    struct Overlap {
        uint64_t key;
        Ref<Collider> one, other;
        Phase phase = Phase::Enter;
    };
    // Of two bodies, or of a body and a static collider, over all their fixtures.
    struct Touch {
        uint64_t key;
        Collision seenByFirst;  // first is the side with the lower id
        float hardest = -1;     // the squared impulse of the contact whose colliders are named
        bool isCertain = false; // also without an impulse
        bool isBlow = false;
        Phase phase = Phase::Unseen;
    };
    struct KeyedContact {
        uint64_t key;
        size_t index;
        auto operator<=>(const KeyedContact&) const = default;
    };

    void CollectOverlaps(const Simulation& simulation);
    void CollectTouches(const Simulation& simulation);
    void CompareTouches();
    static void Add(Touch& touch, const Contact& contact);
    static void Tell(Collider& own, Collider& other, Phase phase);
    static void Tell(Collision collision, Phase phase);

    // Each in the order of its keys.
    std::vector<Overlap> m_Overlaps, m_OverlapsBefore, m_OverlapsEnded;
    std::vector<Touch> m_Touches, m_TouchesBefore;
    std::vector<KeyedContact> m_Contacts;
};

} // namespace engine::physics
