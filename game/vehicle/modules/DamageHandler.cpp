/*
 * Hard collisions act in two ways: damage is added at once to the vehicle and to parts near the
 * impact, while dents are queued and worked off over later frames. OnCollisionEnter drops hits
 * that come too soon or too softly, and Enqueue then adds the damage and stores the contacts.
 * OnFrame takes the oldest hit and has Deform push in the vertices of private mesh copies until
 * the frame's vertex budget is spent. The renderers are gathered once in OnCreate, along with the
 * meshes that Repair and OnDestroy hand back.
 */
#include "game/vehicle/modules/DamageHandler.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {

DESCRIBE(DamageHandler) {
    BASE(Component);
    FIELD(collisionIgnoreTags);
    FIELD(collisionTimeout);
    FIELD(decelerationThreshold);
    FIELD(damageIntensity);
    FIELD(visualOnly);
    FIELD(meshDeform);
    FIELD(deformationIgnoreTags);
    FIELD(deformationRadius);
    FIELD(deformationRandomness);
    FIELD(deformationStrength);
    FIELD(deformationVerticesPerFrame);
    STATE(Damage);
    OPERATION(Repair);
}

namespace {

bool HasAnyTag(const Component& component, const std::vector<std::string>& tags) {
    return std::ranges::count(tags, component.GetObject().Tag()) > 0;
}

// Each contact is divided by the count before it is added, so an empty span never leads to a
// division by zero. A mean normal isn't brought back to length 1, and opposite normals cancel out.
Vec3 Average(std::span<const ContactPoint> contacts, Vec3 ContactPoint::* member) {
    Vec3 mean;
    for (const ContactPoint& contact : contacts)
        mean += contact.*member / float(contacts.size());
    return mean;
}

} // namespace

DamageHandler::DamageHandler() = default;
DamageHandler::~DamageHandler() = default;

Vec3 DamageHandler::AverageCollisionPoint(std::span<const ContactPoint> contacts) {
    return Average(contacts, &ContactPoint::point);
}

Vec3 DamageHandler::AverageCollisionNormal(std::span<const ContactPoint> contacts) {
    return Average(contacts, &ContactPoint::normal);
}

// The mesh is noted here, before any dent, because later the renderer may show the dented copy
// instead.
void DamageHandler::OnCreate() {
    for (const Ref<MeshRenderer>& renderer : GetObject().FindAllInChildren<MeshRenderer>())
        if (!HasAnyTag(*renderer, deformationIgnoreTags))
            _deformables.push_back({renderer, renderer->mesh});
}

void DamageHandler::OnCollisionEnter(const Collision& collision) {
    // Metres become centimetres a second: 3 m/s gives 300 and passes the default threshold of 200,
    // while exactly 2 m/s doesn't.
    const float impact = Length(collision.relativeVelocity) * 100;
    if (!IsEnabled() || Clock::RealTime() < lastCollisionTime + collisionTimeout || impact <= decelerationThreshold)
        return;
    // Only an accepted hit starts the timeout, so brushing against something with an ignored tag
    // doesn't hide a real crash just after it.
    if (Enqueue(collision, impact)) {
        lastCollision = collision;
        lastCollisionTime = Clock::RealTime();
    }
}

bool DamageHandler::Enqueue(const Collision& collision, float accelerationMagnitude) {
    if (collision.collider && HasAnyTag(*collision.collider, collisionIgnoreTags))
        return false;
    if (!visualOnly && damageIntensity > 0)
        AddDamage(collision);
    if (meshDeform) {
        // The contacts are rewritten in the queued copy. The caller's collision, which also
        // becomes lastCollision, stays in world space.
        VehicleCollision& hit = _collisionEvents.emplace_back(collision, accelerationMagnitude);
        for (ContactPoint& contact : hit.collision.points)
            contact = {GetObject().PointToLocal(contact.point), GetObject().DirectionToLocal(contact.normal)};
    }
    return true;
}

void DamageHandler::AddDamage(const Collision& collision) {
    damageIntensity = std::min(damageIntensity, 0.99f);
    // Impulse over mass is the change of speed, and over the step's length an acceleration, with
    // 10 m/s² taken as one gravity. At 1000 kg, 5000 N s and a step of 0.02 s that is 25, which at
    // an intensity of 0.99 adds about 0.12 damage.
    const float inGravities = Length(collision.impulse) / (Clock::StepLength() * Get<RigidBody>()->Mass() * 10);
    const float added = damageIntensity * inGravities * 0.005f;
    Damage = Clamp01(Damage + added);

    const Ref<VehicleController> vehicle = Get<VehicleController>();
    if (!vehicle)
        return;
    const Vec3 point = AverageCollisionPoint(collision.Contacts());
    // There is no falloff: a part within reach takes the full amount, one outside takes none. A
    // wheel of 0.5 m radius is reached from less than 1.25 m.
    const auto damageIfWithin = [&](auto& part, const Vec3& place, float reach) {
        if (Distance(place, point) < reach)
            part.SetDamage(part.Damage() + added);
    };
    for (const auto& part : vehicle->powertrain->wheels)
        if (WheelInterface* wheel = part->wheelInterface.Get())
            damageIfWithin(*wheel, wheel->WheelPosition(), 2.5f * wheel->Radius());
    damageIfWithin(vehicle->powertrain->engine, vehicle->WorldEnginePosition(), 1);
    damageIfWithin(vehicle->powertrain->transmission, vehicle->WorldTransmissionPosition(), 1);
}

void DamageHandler::OnFrame() {
    // A finished hit is dropped on the frame after its last mesh. With no deformable meshes at
    // all, one hit is dropped each frame.
    if (!_collisionEvents.empty() && _collisionEvents.front().nextMesh == _deformables.size())
        _collisionEvents.pop_front();
    if (_collisionEvents.empty())
        return;
    VehicleCollision& hit = _collisionEvents.front();
    // The budget is checked before each mesh, not within it. With 8000 and meshes of 5000, 5000
    // and 3000 vertices, the first two are done in this frame and the third in the next, since
    // nextMesh stays with the hit.
    for (int vertices = 0; vertices < deformationVerticesPerFrame && hit.nextMesh < _deformables.size();)
        vertices += Deform(_deformables[hit.nextMesh++], hit);
}

int DamageHandler::Deform(Deformable& part, const VehicleCollision& hit) const {
    MeshRenderer* renderer = part.renderer.Get();
    if (!renderer || !renderer->mesh || HasAnyTag(*renderer, deformationIgnoreTags))
        return 0;
    // True at the first dent and again after Repair, so the copy starts from whatever the renderer
    // shows now. Otherwise the same copy is used again and dents add up.
    if (renderer->mesh != part.dented.get()) {
        part.dented = std::make_unique<Mesh>(renderer->mesh->Data(), renderer->mesh->Blends());
        renderer->mesh = part.dented.get();
    }

    const Object& object = renderer->GetObject();
    // The harder the hit, the wider the dent: 300 cm/s at strength 0.5 gives 0.075 m, and from
    // 1600 cm/s the default limit of 0.4 m holds.
    const float radius = Clamp(hit.decelerationMagnitude * deformationStrength / 2000, 0, deformationRadius);
    std::vector<MeshVertex>& vertices = part.dented->Edit().vertices;
    for (const ContactPoint& contact : hit.collision.Contacts()) {
        const Vec3 center = GetObject().PointToWorld(contact.point),
                   inwards = GetObject().DirectionToWorld(contact.normal);
        for (MeshVertex& vertex : vertices) {
            const Vec3 place = object.PointToWorld(vertex.position);
            // The random factor, 0.99 to 1.01 by default, keeps the rim of the dent from being
            // perfectly round.
            const float away =
                Distance(center, place) * PhysicsRandom::Range(1 - deformationRandomness, 1 + deformationRandomness);
            // The push is greatest at the contact and fades to nothing at the rim: with a radius
            // of 0.075 m, a vertex 0.025 m away moves 0.05 m. Contacts are worked through in turn,
            // so one vertex can be pushed by several.
            if (away < radius)
                vertex.position = object.PointToLocal(place + inwards * (radius - away));
        }
    }
    part.dented->Refit();
    return int(vertices.size());
}

// The dented meshes end with this component, and a renderer that lives on must still have one.
void DamageHandler::OnDestroy() {
    // A renderer that has been given some other mesh in the meantime keeps it.
    for (const Deformable& part : _deformables)
        if (part.dented && part.renderer && part.renderer->mesh == part.dented.get())
            part.renderer->mesh = part.original;
}

void DamageHandler::Repair() {
    // Hits still waiting would otherwise dent the repaired meshes again on the next frames.
    _collisionEvents.clear();
    for (const Deformable& part : _deformables)
        if (meshDeform && part.renderer && part.original)
            part.renderer->mesh = part.original;
    if (const Ref<VehicleController> vehicle = Get<VehicleController>()) {
        vehicle->powertrain->Repair();
        for (const auto& part : vehicle->powertrain->wheels)
            if (part->wheelInterface)
                part->wheelInterface->SetDamage(0);
    }
    Damage = 0;
}

void DamageHandler::Validate(Validation& validation) {
    // AddDamage reads the body's mass without checking that there is a body.
    if (!Get<RigidBody>())
        validation.Error("there is no RigidBody on its object");
}

} // namespace game
