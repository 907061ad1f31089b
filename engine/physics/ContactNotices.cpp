/*
 * Turns the state after a step into trigger and collision callbacks. Collect builds two lists in
 * key order, overlaps per pair of fixtures and touches per pair of sides, and merges each with its
 * list from the step before to settle the phases. Deliver then walks the results and tells both
 * sides of a pair. The lists swap roles in each Collect, so it belongs once in a step and ahead of
 * Deliver, whose Unseen marks the next Collect reads.
 */
#include "engine/physics/ContactNotices.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/simulation/Simulation.h"

namespace engine::physics {
namespace {

constexpr size_t k_UsualPairs = 128;
constexpr float k_ShovingOverlap = 0.03f; // m

// The fixtures of one body all answer with the body's id, so their contacts share a key and become
// one touch. A fixture without a body stands for itself.
uint32_t SideOf(const Fixture& fixture) {
    return fixture.body ? fixture.body->id : fixture.id;
}

Vec3 VelocityOf(const Fixture& fixture) {
    return fixture.body ? fixture.body->velocityBeforeStep : Vec3(0);
}

// What is placed anew each frame has no speed to hit with: it may shove others along without any impulse.
bool Shoves(const Contact& contact) {
    const auto isPlaced = [](const Fixture& fixture) { return fixture.body && fixture.body->settings.isKinematic; };
    // A wall has no body and does not count as placed: a dynamic body 0.05 m deep in it is no
    // shove, a kinematic one at that depth is.
    return contact.overlap > k_ShovingOverlap && (isPlaced(*contact.first) || isPlaced(*contact.second));
}

// One that is not in play ends its pairs without a word.
bool IsInPlay(const Ref<Collider>& ref) {
    const Collider* collider = ref.Get();
    if (!collider || !collider->IsActiveAndEnabled())
        return false;
    const RigidBody* body = collider->Body();
    return !body || body->DetectsCollisions();
}

Object& OwnerOf(const Collider& collider) {
    const RigidBody* body = collider.Body();
    return body ? body->GetObject() : collider.GetObject();
}

// Whether something that stands still stops a body, or nearly.
bool IsBlow(const Collision& collision) {
    constexpr float k_LeastChange = 1; // m/s, in this step
    const RigidBody *one = collision.collider->Body(), *other = collision.ownCollider->Body();
    // Impulse over mass is the change of speed, so a body of 1200 kg needs more than 1200 N s. Two
    // bodies never make a blow, and one side must have a body to supply the mass.
    return !(one && other) && Length(collision.impulse) > k_LeastChange * (one ? one : other)->Mass();
}

// Works on its own copy, so the stored touch keeps the view of the first side.
Collision Mirrored(Collision collision) {
    std::swap(collision.collider, collision.ownCollider);
    collision.impulse = -collision.impulse;
    collision.relativeVelocity = -collision.relativeVelocity;
    for (ContactPoint& point : collision.points)
        point.normal = -point.normal;
    return collision;
}

} // namespace

ContactNotices::ContactNotices() {
    for (auto* overlaps : {&m_Overlaps, &m_OverlapsBefore, &m_OverlapsEnded})
        overlaps->reserve(k_UsualPairs);
    m_Touches.reserve(k_UsualPairs);
    m_TouchesBefore.reserve(k_UsualPairs);
    m_Contacts.reserve(k_UsualPairs);
}

void ContactNotices::Collect(const Simulation& simulation) {
    CollectOverlaps(simulation);
    CollectTouches(simulation);
    CompareTouches();
}

void ContactNotices::CollectOverlaps(const Simulation& simulation) {
    // The older list is emptied and filled anew, which keeps its storage. New entries start as
    // Enter and remain so unless the merge below finds them in the list before.
    m_Overlaps.swap(m_OverlapsBefore);
    m_Overlaps.clear();
    simulation.ForEachPair(&Fixture::bounds, false, [this](const Fixture& one, const Fixture& other) {
        if (one.Placed().Touches(other.Placed()))
            m_Overlaps.push_back({PairKey(one.id, other.id), one.collider, other.collider});
    });
    // With both lists in key order, a single pass finds what goes on and what has ended.
    std::ranges::sort(m_Overlaps, {}, &Overlap::key);

    m_OverlapsEnded.clear();
    auto now = m_Overlaps.begin();
    for (const Overlap& before : m_OverlapsBefore) {
        // An Unseen overlap was not told as begun, so it must bring neither Stay nor Exit. If it
        // still overlaps, it keeps Enter.
        if (before.phase == Phase::Unseen)
            continue;
        while (now != m_Overlaps.end() && now->key < before.key)
            ++now;
        if (now != m_Overlaps.end() && now->key == before.key)
            now->phase = Phase::Stay;
        else if (IsInPlay(before.one) && IsInPlay(before.other))
            m_OverlapsEnded.push_back({before.key, before.one, before.other, Phase::Exit});
    }
}

void ContactNotices::CollectTouches(const Simulation& simulation) {
    const std::span<Contact* const> contacts = simulation.Contacts();
    m_Contacts.clear();
    for (size_t i = 0; i < contacts.size(); ++i)
        if (contacts[i]->pointCount > 0)
            m_Contacts.push_back({PairKey(SideOf(*contacts[i]->first), SideOf(*contacts[i]->second)), i});
    // Equal keys end up side by side for the loop below, and the index breaks ties, so a pair's
    // contacts are added in the simulation's order.
    std::ranges::sort(m_Contacts);

    m_Touches.swap(m_TouchesBefore);
    m_Touches.clear();
    for (const auto [key, index] : m_Contacts) {
        if (m_Touches.empty() || m_Touches.back().key != key)
            m_Touches.push_back({key});
        Add(m_Touches.back(), *contacts[index]);
    }
}

// Adds one contact to the touch of its pair, as the side with the lower id sees it. The sign turns
// impulse and normals round when the contact names the sides the other way: for body 7 against
// body 3 it is -1, and 3 is the own side.
void ContactNotices::Add(Touch& touch, const Contact& contact) {
    const bool inOrder = SideOf(*contact.first) < SideOf(*contact.second);
    const Fixture &own = inOrder ? *contact.first : *contact.second,
                  &other = inOrder ? *contact.second : *contact.first;
    const float sign = inOrder ? 1 : -1;

    touch.isCertain |= contact.isVetoed || Shoves(contact);
    Collision& collision = touch.seenByFirst;
    collision.impulse += contact.impulse * sign;
    collision.relativeVelocity = VelocityOf(other) - VelocityOf(own);
    // Points past the eighth are dropped, but impulses still add up: three contacts of four points
    // each leave eight points and the sum of three impulses.
    for (int i = 0; i < contact.pointCount && collision.pointCount < std::ssize(collision.points); ++i)
        collision.points[collision.pointCount++] = {contact.points[i].position, contact.points[i].normal * sign};
    // As hardest starts at -1, even a contact without an impulse names the two colliders. Among
    // equals the first stays.
    if (LengthSquared(contact.impulse) > touch.hardest) {
        touch.hardest = LengthSquared(contact.impulse);
        collision.ownCollider = own.collider;
        collision.collider = other.collider;
    }
}

// A collision begins with its first impulse or shove, a vetoed one with its first point. It ends after two steps
// without a point. A blow begins it anew, for all walls and railings of a land may be one collider, and whoever grazes
// one is yet to be stopped by the next.
void ContactNotices::CompareTouches() {
    for (Touch& touch : m_Touches) {
        touch.phase = touch.hardest > 0 || touch.isCertain ? Phase::Enter : Phase::Unseen;
        touch.isBlow = IsBlow(touch.seenByFirst);
    }

    // Lapsed and ended touches are appended behind this count, out of order, so the search stops
    // there. It goes by index because push_back may move the storage.
    const size_t count = m_Touches.size();
    size_t now = 0;
    for (const Touch& before : m_TouchesBefore) {
        if (before.phase == Phase::Unseen || before.phase == Phase::Exit)
            continue;
        while (now < count && m_Touches[now].key < before.key)
            ++now;
        const Collision& last = before.seenByFirst;
        if (now < count && m_Touches[now].key == before.key) {
            // Only a blow that follows a step without one keeps Enter. Otherwise a touch that has
            // begun goes on, even in a step without an impulse.
            if (!m_Touches[now].isBlow || before.isBlow)
                m_Touches[now].phase = Phase::Stay;
        } else if (IsInPlay(last.collider) && IsInPlay(last.ownCollider)) {
            // Points in step 5 and none in 6 and 7 give Lapse in 6, which is not told, and Exit in
            // 7. Only the colliders are carried over, so an exit has no points and no impulse.
            m_Touches.push_back({.key = before.key,
                                 .seenByFirst = {.collider = last.collider, .ownCollider = last.ownCollider},
                                 .phase = before.phase == Phase::Lapse ? Phase::Exit : Phase::Lapse});
        }
    }
    // The merge of the next step relies on the order of the keys.
    if (m_Touches.size() > count)
        std::ranges::sort(m_Touches, {}, &Touch::key);
}

void ContactNotices::Deliver() {
    // Exits go first, so that who passes from one volume into the next ends up in the next.
    for (auto* overlaps : {&m_OverlapsEnded, &m_Overlaps}) {
        for (Overlap& overlap : *overlaps) {
            // Asked anew for each pair, since an earlier callback may have destroyed or switched
            // off either side.
            if (!IsInPlay(overlap.one) || !IsInPlay(overlap.other)) {
                if (overlap.phase == Phase::Enter) // if both are back for the next step, it begins then
                    overlap.phase = Phase::Unseen;
                continue;
            }
            Collider &one = *overlap.one, &other = *overlap.other;
            Tell(one, other, overlap.phase);
            Tell(other, one, overlap.phase);
        }
    }
    for (const Touch& touch : m_Touches) {
        if (touch.phase == Phase::Unseen || touch.phase == Phase::Lapse)
            continue;
        Tell(touch.seenByFirst, touch.phase);
        Tell(Mirrored(touch.seenByFirst), touch.phase);
    }
}

void ContactNotices::Tell(Collider& own, Collider& other, Phase phase) {
    const auto callback = phase == Phase::Enter  ? &Component::OnTriggerEnter
                          : phase == Phase::Stay ? &Component::OnTriggerStay
                                                 : &Component::OnTriggerExit;
    const auto tell = [&](Component& component) { (component.*callback)(other); };
    // Both objects are found before the first callback, so re-parenting there does not change who
    // is told. A collider on the object of its body is told once.
    Object &object = own.GetObject(), &owner = OwnerOf(own);
    object.Notify("a trigger callback", tell);
    if (&owner != &object)
        owner.Notify("a trigger callback", tell);
}

// Body and object are filled in on a copy, from the other collider as it stands at delivery.
// Unlike a trigger callback, this one goes to the owner only.
void ContactNotices::Tell(Collision collision, Phase phase) {
    if (!collision.ownCollider || !collision.collider)
        return;
    collision.body = collision.collider->Body();
    collision.object = &OwnerOf(*collision.collider);
    const auto callback = phase == Phase::Enter  ? &Component::OnCollisionEnter
                          : phase == Phase::Stay ? &Component::OnCollisionStay
                                                 : &Component::OnCollisionExit;
    OwnerOf(*collision.ownCollider).Notify("a collision callback", [&](Component& component) {
        (component.*callback)(collision);
    });
}

} // namespace engine::physics
