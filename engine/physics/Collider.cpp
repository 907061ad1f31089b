/*
 * Keeps a collider's fixture in the simulation in step with its object, its form and the rigid
 * body it belongs to. Changes mostly just set stale flags and queue the collider through
 * SceneLink; Refresh then does the work and clears the flags. Queries go through Simulated, which
 * brings the fixture up to date before they read it. A fixture's id is 0 until its first Refresh.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SceneLink.h"

namespace engine {

using physics::SceneLink;

DESCRIBE(Collider) {
    BASE(Component);
    FIELD_AS("isTrigger", m_IsTrigger);
    FIELD_AS("material", m_Material);
    FIELD_AS("takenLayers", m_TakenLayers);
    FIELD_AS("leftOutLayers", m_LeftOutLayers);
}

namespace {

// Where a shape sits relative to its body's object, or in the world if it has no body.
struct Placement {
    physics::Pose pose;
    Vec3 scale{1};
};

// From local poses alone, so that neither interpolation nor distance from the origin gets into it.
Placement PlacementOn(const Object* base, const Object& object, const Vec3& center) {
    Placement placement{{center}};
    // Each link scales the offset before turning and moving it: a centre at x 1 under scale 2 and
    // position 3 ends at 5.
    for (const Object* link = &object; link && link != base; link = link->Parent().Get()) {
        placement.pose.position *= link->LocalScale();
        placement.pose = physics::Pose{link->LocalPosition(), link->LocalRotation()} * placement.pose;
        placement.scale *= link->LocalScale();
    }
    // The loop stops short of the base, so its scale is still due. Its position and rotation stay
    // out, as the result is relative to them.
    if (base) {
        placement.pose.position *= base->Scale();
        placement.scale *= base->Scale();
    }
    return placement;
}

void FindWorld(physics::Fixture& fixture, const Object& object) {
    // Once the fixture has an id, its world is left as it is.
    if (fixture.id == 0)
        fixture.world = PhysicsScene::Around(object);
}

} // namespace

Collider::Collider() : m_Fixture(std::make_unique<physics::Fixture>()) {
    m_Fixture->collider = this;
}

Collider::~Collider() {
    if (m_Fixture->id == 0 || !SceneLink::Exists())
        return;
    // A trigger has no part in the mass, so removing one leaves it valid.
    if (m_Fixture->body && !m_IsTrigger)
        m_Fixture->body->rigidBody->m_MassIsStale = true;
    SceneLink::Of(*m_Fixture).simulation.Remove(*m_Fixture);
}

RigidBody* Collider::Body() const {
    if (m_BodyIsStale)
        Simulated();
    return m_Body;
}

void Collider::SetTrigger(bool isTrigger) {
    // Refresh marks the mass only for colliders that are not triggers, so one that turns into a
    // trigger must be marked here, before SetForm.
    if (m_IsTrigger != isTrigger && m_Fixture->body)
        m_Fixture->body->rigidBody->m_MassIsStale = true;
    SetForm(m_IsTrigger, isTrigger);
}

void Collider::SetMaterial(const PhysicsMaterial& material) {
    m_Fixture->material = m_Material = material;
}

void Collider::SetLayerExceptions(LayerMask taken, LayerMask leftOut) {
    m_Fixture->takenLayers = m_TakenLayers = taken;
    m_Fixture->leftOutLayers = m_LeftOutLayers = leftOut;
}

Bounds Collider::WorldBounds() const {
    const auto placed = Placed();
    return placed ? placed->Extent() : Bounds::At(GetObject().Position());
}

Vec3 Collider::ClosestPoint(const Vec3& point) const {
    const auto placed = Placed();
    if (!placed)
        return GetObject().Position();
    const Vec3 local = placed->pose.ToLocal(point), closest = placed->shape.ClosestPoint(local);
    // If the shape hands the point back unchanged, the caller gets the original, free of rounding
    // from the way there and back.
    return closest == local ? point : placed->pose.ToWorld(closest);
}

const physics::Fixture& Collider::Simulated() const {
    FindWorld(*m_Fixture, GetObject());
    SceneLink::Of(*m_Fixture).Synced();
    const_cast<Collider*>(this)->Refresh(); // one that is switched off waits in no queue
    return *m_Fixture;
}

std::optional<physics::PlacedShape> Collider::Placed() const {
    const physics::Fixture& fixture = Simulated();
    return fixture.shape ? std::optional(fixture.PlacedNow()) : std::nullopt;
}

void Collider::OnEnable() {
    FindWorld(*m_Fixture, GetObject());
    // Refresh does the enabling, once shape and pose are current.
    m_IsWanted = m_IsStale = true;
    Enqueue();
}

void Collider::OnDisable() {
    m_IsWanted = false;
    // Unlike enabling, this takes effect at once; the cleared m_IsWanted keeps a later Refresh
    // from undoing it.
    SceneLink::Of(*m_Fixture).simulation.SetEnabled(*m_Fixture, false);
}

void Collider::OnObjectChanged(ObjectChange change, Object&) {
    m_IsStale = true;
    // Accumulates, so that a later move does not cancel a change of parent still waiting.
    m_BodyIsStale |= change == ObjectChange::Parent;
    if (m_IsWanted)
        Enqueue();
}

void Collider::FormChanged() {
    m_IsStale = m_FormIsStale = true;
    // Without an id there is nothing to update yet; the flags hold until the first Refresh.
    if (m_Fixture->id != 0)
        Enqueue();
}

void Collider::BodyChanged() {
    m_IsStale = m_BodyIsStale = true;
    if (m_Fixture->id != 0)
        Enqueue();
}

void Collider::Enqueue() {
    // Several changes before the queue is worked off report the collider just once.
    if (!std::exchange(m_IsQueued, true))
        SceneLink::Of(*m_Fixture).ReportChanged(*this);
}

void Collider::FindBody() {
    m_Body = nullptr;
    // Starts at the collider's own object, so the nearest body in the world wins.
    for (Ref<Object> above = &GetObject(); above && !m_Body; above = above->Parent())
        if (RigidBody* body = above->Get<RigidBody>().Get(); body && body->m_IsInWorld)
            m_Body = body;
}

void Collider::Refresh() {
    if (!std::exchange(m_IsStale, false))
        return;
    physics::Simulation& simulation = SceneLink::Of(*m_Fixture).simulation;
    physics::Fixture& fixture = *m_Fixture;
    if (fixture.id == 0) {
        fixture.id = simulation.NewId();
        WatchObject();
    }
    if (std::exchange(m_BodyIsStale, false))
        FindBody();
    physics::Body* body = m_Body ? m_Body->m_Body.get() : nullptr;

    const Placement placement = PlacementOn(m_Body ? &m_Body->GetObject() : nullptr, GetObject(), ShapeCenter());
    // The exchange stands first so that the flag is cleared even when the scale has changed as
    // well.
    const bool isNewForm = std::exchange(m_FormIsStale, false) || !Near(placement.scale, m_Scale);
    if (isNewForm) {
        BuildShape(m_Scale = placement.scale, m_Shape);
        // Without a shape the fixture is switched off, and the last test below keeps it off.
        if (!m_Shape)
            simulation.SetEnabled(fixture, false);
        fixture.shape = m_Shape.get();
        fixture.isTrigger = m_IsTrigger;
        fixture.material = m_Material;
        SetLayerExceptions(m_TakenLayers, m_LeftOutLayers);
    }
    // Moving or switching a collider leaves the mass as it is: wheels do both in every step.
    if ((isNewForm || body != fixture.body) && !m_IsTrigger)
        for (physics::Body* changed : {fixture.body, body})
            if (changed)
                changed->rigidBody->m_MassIsStale = true;

    fixture.layer = GetObject().GetLayer();
    // Compares with what the fixture holds, so a refresh that changed none of these does not mount
    // it again.
    if (isNewForm || body != fixture.body || placement.pose != fixture.local)
        simulation.Mount(fixture, body, placement.pose);
    if (m_IsWanted && m_Shape && !fixture.isEnabled)
        simulation.SetEnabled(fixture, true);
}

} // namespace engine
