/*
 * Advances all bodies by one step and keeps the lists that this needs. Step begins every body,
 * names the contacts, spreads wakefulness, hands contacts and links to the solver, and then moves
 * alone the bodies which that left out. Between steps, changes to fixtures and links wake the
 * sleepers they concern. m_Sleepers, counted at the end of a step, lets that search be skipped
 * when nothing sleeps.
 */
#include "engine/physics/simulation/Simulation.h"

#include "engine/physics/shapes/NearTriangles.h"

namespace engine::physics {
namespace {

Vec3 WayOf(const Fixture& fixture) {
    return fixture.body ? fixture.body->Way() : Vec3(0.0f);
}

bool IsDynamic(const Body* body) {
    return body && !body->settings.isKinematic;
}

// A vehicle's box always lies inside the ground's, so for meshes the boxes say too little.
bool CanTouch(const Fixture& convex, const Fixture& other) {
    if (other.shape->Convex())
        return true;
    // Works as if the other stood still: if it moves by 2 along x, the convex one's reach is swept
    // by -2 along x, then widened by the other's slack.
    const Bounds reach = other.body ? convex.reach.Swept(-WayOf(other)).Grown(other.slack) : convex.reach;
    return AnyTriangleNear(convex.Placed(), WayOf(convex) - WayOf(other), convex.slack + other.slack, reach,
                           other.Placed(), [](const Triangle&) { return true; });
}

// Bodies that hang together fall asleep together, and whatever is driven keeps them awake.
void ShareRest(Body* one, Body* other) {
    if (!one || !other)
        return;
    if (IsDynamic(one) && IsDynamic(other)) {
        // Both take the shorter time: 3 and 0.5 become 0.5 for each.
        one->restTime = other->restTime = std::min(one->restTime, other->restTime);
    } else if (IsDynamic(one) ? other->Moves() : one->Moves()) {
        // At most one of the two is dynamic here; if one is, it is the motion of its partner that
        // counts.
        one->Wake();
        other->Wake();
    }
}

} // namespace

void Simulation::Step(float seconds) {
    for (Body* body : m_Bodies) {
        body->BeginStep(seconds, gravity);
        m_Broad.Fit(*body);
    }
    // Contacts are found once, but waking may need several rounds, since a body woken late in one
    // round can have neighbours that were already passed over.
    FindContacts();
    do
        SpreadWakefulness();
    while (RestartWoken(seconds));
    m_Solver.Run(m_Contacts.All(), m_Links, seconds, innerSteps);

    m_Sleepers = 0;
    for (Body* body : m_Bodies) {
        // The solver sets this flag on the bodies it takes. It has to be cleared here, or the next
        // Run would take the body for one already listed and leave it out.
        if (!std::exchange(body->isInSolver, false))
            body->AdvanceAlone(seconds, innerSteps);
        body->EndStep(seconds);
        m_Broad.Fit(*body);
        m_Sleepers += body->IsAsleep();
    }
    for (Contact* contact : m_Contacts.All())
        if (contact->isVetoed)
            contact->FindVetoedPoints();
}

void Simulation::FindContacts() {
    ForEachPair(&Fixture::reach, true, [this](Fixture& one, Fixture& other) {
        // Two fixtures that cannot yield are of interest only if one is listed for the veto; such
        // a pair still gets its points, though the solver passes it over.
        if (!IsDynamic(one.body) && !IsDynamic(other.body) && !MayVeto(one, other))
            return;
        // The convex shape leads the test, whichever side it is on. Two shapes that are both not
        // convex make no contact.
        if (one.shape->Convex() ? CanTouch(one, other) : other.shape->Convex() && CanTouch(other, one))
            m_Contacts.Name(one, other);
    });
    m_Contacts.Close(m_FixedBody);
    for (Contact* contact : m_Contacts.All()) {
        const Fixture &one = *contact->first, &other = *contact->second;
        const bool neitherYields = !IsDynamic(one.body) && !IsDynamic(other.body);
        // Written anew in each step, because a lasting contact still holds its last answer. The
        // veto function itself is not asked when neither side yields.
        contact->isVetoed = neitherYields || (veto && MayVeto(one, other) && veto(*contact));
    }
}

void Simulation::SpreadWakefulness() {
    for (const Contact* contact : m_Contacts.All())
        ShareRest(contact->first->body, contact->second->body);
    for (const Link* link : m_Links)
        ShareRest(&link->First(), link->Second());
}

// A sleeper must give way in the very step in which it is hit: else it would stand like a wall for that step.
bool Simulation::RestartWoken(float seconds) {
    // Without sleepers after the last step there is nobody to restart, and one round is enough.
    if (m_Sleepers == 0)
        return false;
    bool any = false;
    for (Body* body : m_Bodies) {
        if (body->WasWoken()) {
            body->BeginStep(seconds, gravity);
            any = true;
        }
    }
    return any;
}

void Simulation::Add(Body& body) {
    // A body that already has an id keeps it when it is added again.
    if (body.id == 0)
        body.id = NewId();
    m_Bodies.push_back(&body);
    m_Broad.Fit(body);
}

void Simulation::Remove(Body& body) {
    m_Broad.Unlink(body.proxy);
    std::erase(m_Bodies, &body);
}

void Simulation::Teleport(Body& body, const Pose& origin) {
    for (Fixture* fixture : body.fixtures) {
        // Comes before the move, while the bounds still show the old place.
        WakeAround(*fixture);
        ++fixture->revision;
    }
    body.Teleport(origin);
    m_Broad.Fit(body);
}

void Simulation::Mount(Fixture& fixture, Body* body, const Pose& local) {
    // Wakes what rests at the old place before anything changes; Place does the same for the new
    // one.
    WakeAround(fixture);
    if (fixture.body != body) {
        if (fixture.body)
            std::erase(fixture.body->fixtures, &fixture);
        m_Broad.Unlink(fixture.proxy);
        if (body)
            body->fixtures.push_back(&fixture);
        fixture.body = body;
        fixture.slack = 0.0f;
    }
    fixture.local = local;
    ++fixture.revision;
    if (fixture.isEnabled)
        Place(fixture);
}

void Simulation::SetEnabled(Fixture& fixture, bool enabled) {
    // Has to run before the flag falls, since a disabled fixture wakes nobody. When switching on,
    // this call does nothing and the one in Place does the work.
    WakeAround(fixture);
    fixture.isEnabled = enabled;
    if (enabled)
        Place(fixture);
    else
        m_Broad.Unlink(fixture.proxy);
}

void Simulation::Unmount(Fixture& fixture) {
    // Switched off first, so that Mount does not place it in the world as a fixture of its own.
    SetEnabled(fixture, false);
    Mount(fixture, nullptr, {});
}

void Simulation::Remove(Fixture& fixture) {
    Unmount(fixture);
    std::erase(m_Vetoable, fixture.id);
    // The key of ids 5 and 9 holds 5 in its upper half and 9 in its lower, so both halves are
    // compared. Erasing keeps the rest sorted.
    std::erase_if(m_Ignored, [&](std::uint64_t key) {
        return key >> 32 == fixture.id || static_cast<std::uint32_t>(key) == fixture.id;
    });
}

void Simulation::Place(Fixture& fixture) {
    if (Body* body = fixture.body) {
        fixture.Place(body->Origin() * fixture.local);
        // The body's bounds can only grow here, and the broad phase is then fitted to them.
        body->bounds.Include(fixture.bounds);
        m_Broad.Fit(*body);
    } else {
        fixture.Place(fixture.local);
        m_Broad.Fit(fixture);
    }
    WakeAround(fixture);
}

// What sleeps on a fixture must notice when that comes, goes or moves.
void Simulation::WakeAround(const Fixture& fixture) {
    if (m_Sleepers == 0 || !fixture.isEnabled || fixture.isTrigger)
        return;
    const auto wake = [&](Body& body) {
        if (body.IsAsleep() && body.bounds.Overlaps(fixture.bounds))
            body.Wake();
    };
    if (!fixture.body)
        return m_Broad.ForEachBodyNear(fixture.bounds, wake);
    wake(*fixture.body);
    // Neighbours without a body are lone fixtures, which have no sleep to end.
    for (const Proxy* neighbour : fixture.body->neighbours)
        if (neighbour->body)
            wake(*neighbour->body);
}

void Simulation::Ignore(const Fixture& one, const Fixture& other, bool ignore) {
    const std::uint64_t key = PairKey(one.id, other.id);
    // Inserting at the lower bound keeps the list sorted, as the binary search in MayMeet
    // requires.
    const auto place = std::ranges::lower_bound(m_Ignored, key);
    const bool listed = place != m_Ignored.end() && *place == key;
    if (ignore && !listed)
        m_Ignored.insert(place, key);
    else if (!ignore && listed)
        m_Ignored.erase(place);
    WakeAround(one);
}

void Simulation::AllowVeto(const Fixture& fixture) {
    const auto place = std::ranges::lower_bound(m_Vetoable, fixture.id);
    if (place == m_Vetoable.end() || *place != fixture.id)
        m_Vetoable.insert(place, fixture.id);
}

// The caller owns the link, while m_Links holds a bare pointer; Remove must therefore be called
// before the link is destroyed.
std::unique_ptr<Link> Simulation::Join(Body& first, Body* second, const Vec3& anchor) {
    auto link = std::make_unique<Link>(first, second, anchor, m_FixedBody);
    m_Links.push_back(link.get());
    return link;
}

void Simulation::Remove(Link& link) {
    link.First().Wake();
    if (link.Second())
        link.Second()->Wake();
    std::erase(m_Links, &link);
}

} // namespace engine::physics
