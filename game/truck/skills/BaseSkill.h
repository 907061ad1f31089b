// What all skills share: being bound to a fitted part, the cooldown, and the timing of the effect.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/truck/parts/SkillSetting.h"

namespace engine {
class RigidBody;
}

namespace game {

class SkillPrefabController;
class SoundManager;

class BaseSkill : public Component {
    DESCRIBED(BaseSkill)

    // The part and its model are kept only if there is a model.
    virtual void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance);
    virtual bool IsActiveInSetup() const { return m_IsActiveInSetup; }
    void SetInstantiatedSkill(Ref<SkillPrefabController> controller) { m_InstantiatedSkill = controller; }

    // Whether the use was accepted. The cooldown counts from the end of the effect.
    virtual bool SkillUsed(Ref<SkillSetting> skillSetting);

    // Each tells the skill's own listeners, then the part's model.
    void InvokeOnSkillEffectStarted();
    virtual void InvokeOnSkillEffectFinished();
    virtual void InvokeOnSkillRestored();

    void OnFirstFrame() override;

    game::SkillType SkillType;
    WiredEvent<> OnSkillUsed, OnSkillEffectStarted, OnSkillEffectFinished, OnSkillRestored;

protected:
    explicit BaseSkill(game::SkillType kind) : SkillType(kind) {}

    // Of the player's truck; none without one.
    static Ref<RigidBody> CarRigidbody();
    static SoundManager* CarSounds();

    void InvokeOnSkillUsed();
    // False on the copies of the truck in the garage and the packing view.
    bool SpeaksForThePlayer() const;

    double m_LastTimeSkillUsed = -k_LongAgo; // game time
    bool m_IsActiveInSetup = false;
    Ref<SkillPrefabController> m_InstantiatedSkill;
    Ref<SkillSetting> m_CurrentSkillSetting;

private:
    static constexpr double k_LongAgo = 100000; // s

    void RestoreIfDue();

    std::optional<double> m_TimeOfRestore; // game time; none while restored
};

} // namespace game
