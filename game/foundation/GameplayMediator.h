// The hub for events of the drive: skills, horn, lights, winch, and how stuck the truck is.
#pragma once

#include "game/Game.h"
#include "game/foundation/kinds/SkillType.h"

namespace game {

class GameplayMediator {
    template <class... Args>
    using Event = PerRun<engine::Event<Args...>>;

public:
    static inline Event<SkillSlot, bool> SkillInputDetected;
    static inline Event<SkillSlot, bool> SkillUsed;
    static inline Event<SkillType, bool> SkillActivated;
    static inline Event<SkillSlot> SkillEffectStarted;
    static inline Event<SkillSlot> SkillEffectFinished;
    static inline Event<SkillSlot> SkillRestored;
    static inline Event<bool> HornInputChanged;
    static inline Event<bool> LightsActiveChanged;
    static inline Event<bool> IsWinchUsed;
    static inline Event<bool> IsWinchReady;
    static inline Event<float> AverageStuckValueChanged;

    static void TriggerSkillInput(SkillSlot skillSlot, bool isActive) { SkillInputDetected.Raise(skillSlot, isActive); }
    static void UseSkill(SkillSlot skillSlot, bool skillUsed) { SkillUsed.Raise(skillSlot, skillUsed); }
    static void ActivateSkill(SkillType skillType, bool skillUsed) { SkillActivated.Raise(skillType, skillUsed); }
    static void OnSkillEffectStarted(SkillSlot slot) { SkillEffectStarted.Raise(slot); }
    static void OnSkillEffectFinished(SkillSlot slot) { SkillEffectFinished.Raise(slot); }
    static void OnSkillRestored(SkillSlot slot) { SkillRestored.Raise(slot); }
    static void UpdateHornInputChanged(bool isActive) { HornInputChanged.Raise(isActive); }
    static void UpdateLightsActiveChanged(bool isActive) { LightsActiveChanged.Raise(isActive); }
    static void UpdateWinchUsed(bool targetExists) { IsWinchUsed.Raise(targetExists); }
    static void UpdateWinchTargetReady(bool isReady) { IsWinchReady.Raise(isReady); }
    static void UpdateAverageStuckValue(float averageStuckValue) { AverageStuckValueChanged.Raise(averageStuckValue); }
};

} // namespace game
