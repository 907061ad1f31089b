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

// How a triangle pushes something. The library pushes by the shortest way out, and knows no neighbours: whatever slides
// over the ground or along a wall would catch on the edges between triangles. And for a thin part, such as a side of
// the bed, that way may lead on into the ground, where a truck would hang. So what something can lie on pushes along
// its normal only, whatever has its middle in front is pushed to the front, and over an edge only where the surface
// ends.
class Face {
public:
    Face(const PlacedShape& mesh, const Vec3& normal, bool carries, bool isFaced)
        : m_Mesh(mesh), m_Normal(normal), m_Carries(carries), m_IsFaced(isFaced) {}

    // None if that is for a neighbour to do.
    std::optional<Vec3> Push(const Vec3& point, const Vec3& shortest) const {
        constexpr float k_Inwards = -0.1f; // an edge may push a little that way
        constexpr float k_Straight = 0.99f;
        const float share = Dot(m_Normal, shortest);
        if (m_Carries || (m_IsFaced && share < k_Inwards))
            return m_Normal;
        if (std::abs(share) > k_Straight || !GoesOn(point, shortest))
            return shortest;
        return m_IsFaced ? std::optional(m_Normal) : std::nullopt;
    }

private:
    // Whether the mesh has more surface in that direction from a point on it.
    bool GoesOn(const Vec3& point, const Vec3& direction) const {
        constexpr float k_Seam = 0.01f, k_Near = 0.05f; // m
        constexpr float k_Slant = 0.15f;                // a push that leans a little is one off the surface itself
        const Vec3 from = m_Mesh.pose.ToLocal(point), way = m_Mesh.pose.DirectionToLocal(direction);
        return m_Mesh.shape.Mesh()->AnyIn(Bounds::At(from).Grown(k_Seam), [&](const Triangle& neighbour) {
            const auto isFurther = [&](const Vec3& corner) {
                return Dot(corner - from, way) > k_Near + k_Slant * Distance(corner, from);
            };
            return (isFurther(neighbour.a) || isFurther(neighbour.b) || isFurther(neighbour.c)) &&
                   neighbour.Touches(from, k_Seam);
        });
    }

    const PlacedShape& m_Mesh;
    Vec3 m_Normal;
    bool m_Carries, m_IsFaced;
};

class FaceResult final : public btManifoldResult {
public:
    using btManifoldResult::btManifoldResult;

    void addContactPoint(const btVector3& normal, const btVector3& point, btScalar depth) override {
        if (const auto push = face ? face->Push(FromBullet(point), FromBullet(normal)) : FromBullet(normal))
            btManifoldResult::addContactPoint(ToBullet(*push), point, depth);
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
            const Face face(other, normal, normal.y > 0.5f && isFacedBy(inside), isFacedBy(middle));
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
