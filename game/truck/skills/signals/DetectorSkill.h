// The metal detector. It beeps for the nearest emitter, and its effect lasts while there is one in range.
#pragma once

#include "game/truck/skills/BaseSkill.h"

namespace game {

class DetectorEmitter;

class DetectorSkill final : public BaseSkill {
    DESCRIBED(DetectorSkill)

    DetectorSkill() : BaseSkill(SkillType::Detector) {}

    void SetActiveInSetup(bool isActiveInSetup, Ref<SkillSetting> setting, Ref<Object> skillInstance) override;

    bool DetectorIsWorking() const { return m_IsActiveInSetup; }
    bool HasSignal() const { return bool(m_BestEmitter); }
    float StrongestSignalIndicator() const; // 0 without a signal, 1 on top of it

    // For emitters. A proximity of 1 or more is out of range.
    void ReportProximity(DetectorEmitter& emitter, float proximity);
    void ShowDetection(const DetectorEmitter& emitter);

    void OnCreate() override { m_NonZeroEmitters.reserve(50); }

private:
    void ChooseBestEmitter();
    Routine StopBeepWhenOver(float proximity);

    float m_ShowDetectionUntil = -1; // game time
    std::vector<Ref<DetectorEmitter>> m_NonZeroEmitters;
    Ref<DetectorEmitter> m_BestEmitter;
    bool m_SignalActive = false;
};

} // namespace game
