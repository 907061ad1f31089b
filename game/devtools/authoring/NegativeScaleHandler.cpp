/*
 * Searches the tree below its object for scales that mirror, lists what it finds and, if asked,
 * repairs it. A repair makes the scale positive and moves the mirroring into the meshes, the box's
 * centre and the children.
 */
#include "game/devtools/authoring/NegativeScaleHandler.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "game/devtools/authoring/MeshMirroringSettings.h"

namespace game {

DESCRIBE(NegativeScaleHandler) {
    BASE(Component);
    FIELD(MeshMirroring);
    STATE(ObjectsWithNegativeScale);
    OPERATION(FindObjects);
    OPERATION(FixTransforms);
}

namespace {

// Of each axis; 0 counts as positive.
Vec3 Signs(const Vec3& scale) {
    return 1.0f - 2.0f * Vec3(scale.x < 0, scale.y < 0, scale.z < 0);
}

} // namespace

void NegativeScaleHandler::Search(bool repairs) {
    ObjectsWithNegativeScale.clear();
    GetObject().VisitTree([&](Object& object) {
        // Two negative axes are a rotation and no mirroring: (-1, -1, 1) gives a product of 1 and
        // is left alone.
        if (const Vec3 signs = Signs(object.LocalScale()); signs.x * signs.y * signs.z > 0)
            return;
        ObjectsWithNegativeScale.emplace_back(&object);
        if (repairs)
            Repair(object);
    });
}

void NegativeScaleHandler::Repair(Object& object) const {
    const Vec3 signs = Signs(object.LocalScale());
    const bool x = signs.x < 0, y = signs.y < 0, z = signs.z < 0;
    // A scale of (-2, 1, 1) has the signs (-1, 1, 1) and becomes (2, 1, 1). The signs were taken
    // before this, as they can't be read from the new scale.
    object.SetLocalScale(object.LocalScale() * signs);
    // The children take the mirroring over, and so stay as they were.
    for (const Ref<Object>& child : object.Children()) {
        child->SetLocalPosition(child->LocalPosition() * signs);
        child->SetLocalScale(child->LocalScale() * signs);
    }
    object.SetName(Format("{}_mir{}{}{}", object.Name(), x ? "X" : "", y ? "Y" : "", z ? "Z" : ""));
    // If the renderer and the collider share a mesh, the second request finds the image that the
    // first one made.
    if (const Ref<MeshRenderer> renderer = object.Get<MeshRenderer>())
        renderer->mesh = MeshMirroring->GetMirroredVersion(renderer->mesh, x, y, z);
    if (const Ref<MeshCollider> collider = object.Get<MeshCollider>())
        collider->SetMesh(MeshMirroring->GetMirroredVersion(collider->GetMesh(), x, y, z));
    if (const Ref<BoxCollider> box = object.Get<BoxCollider>())
        box->SetCenter(box->Center() * signs);
}

} // namespace game
