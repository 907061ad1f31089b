#include "engine/physics/simulation/Contact.h"

#include "engine/physics/shapes/NearTriangles.h"

#include <BulletCollision/CollisionDispatch/btBoxBoxDetector.h>
#include <BulletCollision/CollisionDispatch/btManifoldResult.h>
#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine::physics {
namespace {

constexpr float k_ContactRange = 0.02f; // m; points are kept up to this gap

// How a triangle pushes something. A box that slides over the ground would catch on the edges between its triangles, so
// one that it can lie on pushes along its normal only. And the library pushes by the shortest way out, which for a thin
// part, such as a side of the bed, may lead on into the ground: there a truck would hang. So whatever has its middle in
// front is pushed to the front.
struct Face {
    Vec3 normal;
    bool carries, isFaced;
};

class FaceResult final : public btManifoldResult {
public:
    using btManifoldResult::btManifoldResult;

    void addContactPoint(const btVector3& normal, const btVector3& point, btScalar depth) override {
        constexpr float k_Inwards = -0.1f; // an edge may push a little that way
        const bool usesFace =
            face && (face->carries || (face->isFaced && Dot(face->normal, FromBullet(normal)) < k_Inwards));
        btManifoldResult::addContactPoint(usesFace ? ToBullet(face->normal) : normal, point, depth);
    }

    const Face* face = nullptr;
};

// Two boxes give all their points at once. Other shapes give one in each inner step, which the manifold collects.
void AddPoints(btPersistentManifold& manifold, const PlacedShape& placed, const btConvexShape& second,
               const btTransform& secondAt, const Face* face = nullptr) {
    const btConvexShape& first = *placed.shape.Convex();
    btDiscreteCollisionDetectorInterface::ClosestPointInput input;
    input.m_transformA = ToBullet(placed.pose);
    input.m_transformB = secondAt;
    const btCollisionObjectWrapper one(nullptr, &first, manifold.getBody0(), input.m_transformA, -1, -1);
    const btCollisionObjectWrapper other(nullptr, &second, manifold.getBody1(), secondAt, -1, -1);
    FaceResult result(&one, &other);
    result.setPersistentManifold(&manifold);
    result.face = face;

    if (first.getShapeType() == BOX_SHAPE_PROXYTYPE && second.getShapeType() == BOX_SHAPE_PROXYTYPE) {
        btBoxBoxDetector(static_cast<const btBoxShape*>(&first), static_cast<const btBoxShape*>(&second))
            .getClosestPoints(input, result, nullptr);
    } else {
        btVoronoiSimplexSolver simplex;
        btGjkEpaPenetrationDepthSolver penetration;
        input.m_maximumDistanceSquared = Square(first.getMargin() + second.getMargin() + k_ContactRange);
        btGjkPairDetector(&first, &second, &simplex, &penetration).getClosestPoints(input, result, nullptr);
    }
}

} // namespace

void Contact::Begin(Fixture& one, Fixture& other, const btCollisionObject& fixedBody) {
    const bool inOrder = one.shape->Convex() && (other.shape->Mesh() || one.id < other.id);
    first = inOrder ? &one : &other;
    second = inOrder ? &other : &one;
    if (std::exchange(m_Revisions, one.revision + other.revision) != one.revision + other.revision)
        manifold.clearManifold();
    manifold.setBodies(first->body ? &first->body->Twin() : &fixedBody,
                       second->body ? &second->body->Twin() : &fixedBody);
    manifold.setContactBreakingThreshold(k_ContactRange);
    manifold.setContactProcessingThreshold(BT_LARGE_FLOAT);
    impulse = Vec3(0.0f);
    overlap = 0.0f;
    if (manifold.getNumContacts() == 0)
        pointCount = 0;
}

void Contact::FindPoints() {
    const PlacedShape one = first->PlacedNow(), other = second->PlacedNow();
    if (const btConvexShape* convex = other.shape.Convex()) {
        AddPoints(manifold, one, *convex, ToBullet(other.pose));
    } else {
        const Vec3 inside = other.pose.ToLocal(one.pose.ToWorld(one.shape.InnerPoint()));
        const Vec3 middle = first->body ? other.pose.ToLocal(first->body->Center()) : inside;
        AnyTriangleNear(one, Vec3(0.0f), k_ContactRange, other, [&](const Triangle& triangle) {
            const auto isFacedBy = [&](const Vec3& point) { return Dot(triangle.normal, point - triangle.a) > 0.0f; };
            const Vec3 normal = other.pose.rotation * triangle.normal;
            const Face face{normal, normal.y > 0.5f && isFacedBy(inside), isFacedBy(middle)};
            const BulletTriangle piece(triangle, other.pose);
            AddPoints(manifold, one, piece.shape, piece.transform, &face);
            return false;
        });
    }
    manifold.refreshContactPoints(manifold.getBody0()->getWorldTransform(), manifold.getBody1()->getWorldTransform());

    const PhysicsMaterial material = first->material.With(second->material);
    for (int i = 0; i < manifold.getNumContacts(); ++i) {
        manifold.getContactPoint(i).m_combinedFriction = material.friction;
        manifold.getContactPoint(i).m_combinedRestitution = material.bounciness;
    }
}

void Contact::CollectImpulse() {
    if (manifold.getNumContacts() == 0)
        return;
    pointCount = manifold.getNumContacts();
    for (int i = 0; i < pointCount; ++i) {
        const btManifoldPoint& point = manifold.getContactPoint(i);
        points[i] = {FromBullet(point.m_positionWorldOnB), FromBullet(point.m_normalWorldOnB)};
        impulse += points[i].normal * point.m_appliedImpulse;
        overlap = std::max(overlap, -point.getDistance());
    }
}

void Contact::FindVetoedPoints() {
    for (Body* body : {first->body, second->body})
        if (body)
            body->WriteTwin();
    manifold.clearManifold();
    pointCount = 0;
    FindPoints();
    CollectImpulse();
}

} // namespace engine::physics
