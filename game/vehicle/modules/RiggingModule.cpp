/*
 * Poses each bone anew in every update from where its targets are now. Initialize must run first,
 * since it records the length and scale against which stretching is measured.
 */
#include "game/vehicle/modules/RiggingModule.h"

#include "game/vehicle/VehicleController.h"

namespace game {

DESCRIBE(Bone) {
    FIELD(thisTransform);
    FIELD(targetTransform);
    FIELD(targetTransformB);
    FIELD(doubleSided);
    FIELD(lookAtTarget);
    FIELD(stretchToTarget);
}

DESCRIBE(RiggingModule) {
    BASE(VehicleComponent);
    FIELD(bones);
}

DESCRIBE(RiggingModuleWrapper) {
    BASE(Component);
    FIELD(module);
}

void Bone::Initialize() {
    if (!thisTransform || !targetTransform)
        return;
    _initDistance = Distance(thisTransform->Position(), targetTransform->Position());
    _initZScale = thisTransform->LocalScale().z;
}

// The order matters: the rotation needs the final position, and the stretch is measured from it
// too.
void Bone::Update(const Vec3& up) const {
    if (!thisTransform || !targetTransform)
        return;
    Object& bone = *thisTransform;
    const Vec3 target = targetTransform->Position();
    if (doubleSided && targetTransformB)
        bone.SetPosition((target + targetTransformB->Position()) / 2.0f);
    if (doubleSided || lookAtTarget)
        bone.SetRotation(LookRotation(target - bone.Position(), up));
    // Only z is scaled, in proportion to the distance: a bone set up 2 m from its target with a z
    // scale of 1 gets 1.5 at 3 m. The check avoids a division by zero.
    if (stretchToTarget && _initDistance != 0)
        bone.SetLocalScale({Vec2(bone.LocalScale()), _initZScale * Distance(bone.Position(), target) / _initDistance});
}

void RiggingModule::VC_Initialize() {
    for (Bone& bone : bones)
        bone.Initialize();
    VehicleComponent::VC_Initialize();
}

void RiggingModule::VC_Update() {
    for (const Bone& bone : bones)
        bone.Update(vehicleController->GetObject().Up());
}

} // namespace game
