// Finds the triangles of a mesh that a convex shape can touch. Most of those inside its box lie well under it, so they
// are sorted out by their plane before anything costly runs.
#pragma once

#include "engine/physics/shapes/BulletMaths.h"
#include "engine/physics/shapes/PlacedShape.h"
#include "engine/physics/shapes/TriangleGrid.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>

namespace engine::physics {

// Asks the test about each triangle, in the mesh's space, that comes within the margin of the shape while that moves
// along the way; until it answers true. The reach is the box around all of that, in the world.
template <class Test>
bool AnyTriangleNear(const PlacedShape& convex, const Vec3& way, float margin, const Bounds& reach,
                     const PlacedShape& mesh, Test&& test) {
    return mesh.shape.Mesh()->AnyIn(mesh.pose.ToLocal(reach), [&](const Triangle& triangle) {
        const Bounds& own = convex.shape.Extent();
        const Vec3 normal = mesh.pose.rotation * triangle.normal, ownNormal = convex.pose.DirectionToLocal(normal);
        const float thickness = Dot(glm::abs(ownNormal), own.max - own.min) * 0.5f + margin;
        const float heightBefore = Dot(normal, convex.pose.position - mesh.pose.position) -
                                   Dot(triangle.normal, triangle.a) + Dot(ownNormal, own.min + own.max) * 0.5f;
        const float heightAfter = heightBefore + Dot(normal, way);
        return std::min(heightBefore, heightAfter) <= thickness && std::max(heightBefore, heightAfter) >= -thickness &&
               test(triangle);
    });
}

template <class Test>
bool AnyTriangleNear(const PlacedShape& convex, const Vec3& way, float margin, const PlacedShape& mesh, Test&& test) {
    return AnyTriangleNear(convex, way, margin, convex.Extent().Swept(way).Grown(margin), mesh, test);
}

// A triangle as the library takes it, around its first corner so that its numbers stay small.
struct BulletTriangle {
    BulletTriangle(const Triangle& triangle, const Pose& meshPose)
        : shape(btVector3(0.0f, 0.0f, 0.0f), ToBullet(triangle.b - triangle.a), ToBullet(triangle.c - triangle.a)),
          transform(ToBullet(Pose{meshPose.ToWorld(triangle.a), meshPose.rotation})) {
        shape.setMargin(0.0f);
    }

    btTriangleShape shape;
    btTransform transform;
};

} // namespace engine::physics
