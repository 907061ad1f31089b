// Finds the triangles of a mesh that a convex shape can touch. Most of those inside its box lie well under it, so they
// are sorted out by their plane before anything costly runs.
#pragma once

#include "engine/physics/shapes/BulletMaths.h"
#include "engine/physics/shapes/PlacedShape.h"
#include "engine/physics/shapes/TriangleGrid.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>

namespace engine::physics {

// Asks the test about each triangle, in the mesh's space, that comes within the margin of the shape while that moves
// along the way; until it answers true.
template <class Test>
bool AnyTriangleNear(const PlacedShape& convex, const Vec3& way, float margin, const PlacedShape& mesh, Test&& test) {
    const Pose pose = mesh.pose.ToLocal(convex.pose);
    const Vec3 localWay = mesh.pose.DirectionToLocal(way);
    const Bounds box = pose.ToWorld(convex.shape.Extent()).Swept(localWay).Grown(margin);
    return mesh.shape.Mesh()->AnyIn(box, [&](const Triangle& triangle) {
        const Bounds& own = convex.shape.Extent();
        const float reach = Dot(glm::abs(pose.DirectionToLocal(triangle.normal)), own.Size()) * 0.5f + margin;
        const float heightBefore = Dot(triangle.normal, pose.ToWorld(own.Centre()) - triangle.a);
        const float heightAfter = heightBefore + Dot(triangle.normal, localWay);
        return std::min(heightBefore, heightAfter) <= reach && std::max(heightBefore, heightAfter) >= -reach &&
               test(triangle);
    });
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
