// The yard with a running engine, for skills: they hear their buttons only then.
#pragma once

#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "game/vehicle/sound/SoundManager.h"
#include "tests/support/TestYard.h"

namespace test {

class SkillYard : public TestYard {
public:
    explicit SkillYard(std::string moreObjects = {}) : TestYard(std::move(moreObjects)) {
        TakeControls();
        vehicle->powertrain->engine.FlyingStart();
        Seconds(0.5f);
    }

    void FitSkill(const std::string& name, SkillSlot slot = SkillSlot::Primary) {
        setup->ApplySkill(slot, name);
        setup->LoadConfiguration();
        Frames();
    }
    // The first slot's button, until the skills have seen it.
    void Tap() {
        controls.primarySkill = true;
        Frames();
        controls.primarySkill = false;
        Frames();
    }

    template <class T>
    T& Skill() const {
        return *car->GetObject().FindInChildren<T>();
    }
    static SkillSetting& Setting(std::string_view name) { return *Assets::Load<SkillSetting>(name); }
    RigidBody& Body() const { return *car->CarRigidbody; }
    SoundManager& Sounds() const { return *vehicle->soundManager; }
};

} // namespace test
