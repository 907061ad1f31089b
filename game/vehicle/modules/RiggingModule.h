// Keeps axles, shafts and struts of the model pointing at the parts that they join.
#pragma once

#include "game/vehicle/modules/ModuleWrapper.h"

namespace game {

class Bone {
    DESCRIBED(Bone)

    void Initialize();
    void Update(const Vec3& up) const;

    Ref<Object> thisTransform, targetTransform, targetTransformB;
    bool doubleSided = false; // it lies midway between both targets, and looks at the first
    bool lookAtTarget = false;
    bool stretchToTarget = false;

private:
    float _initDistance = 0, _initZScale = 1;
};

class RiggingModule final : public VehicleComponent {
    DESCRIBED(RiggingModule)

    void VC_Update() override;

    std::vector<Bone> bones;

private:
    void VC_Initialize() override;
};

class RiggingModuleWrapper final : public ModuleWrapperOf<RiggingModule> {
    DESCRIBED(RiggingModuleWrapper)
};

} // namespace game
