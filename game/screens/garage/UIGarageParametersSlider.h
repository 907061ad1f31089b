// One bar of the garage's values, from 0 to 100, and what the part that is looked at would add to it or take away.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Image;
class Tween;
} // namespace engine

namespace game {

class UIGarageParametersSlider final : public Component {
    DESCRIBED(UIGarageParametersSlider)
    enum class Stat { Power, Handling, Traction, Suspension, Brakes, Weight, CargoBed, CargoProtection };

    Stat DisplayedStat() const { return m_Stat; }
    void UpdateValue(float value);
    void PreviewValue(float previewValue);
    void UpdateWarningIcons(float value);
    void FinishMoving();

private:
    Tween& StartTween();
    void ShowChange(bool isGain, bool isLoss);

    Stat m_Stat = Stat::Power;
    Ref<Image> m_FillImage, m_FillPreviewImage;
    Color DefaultColor{0, 0, 1, 1}, AddedParamsColor{0, 1, 0, 1}, RemovedParamsColor{1, 0, 0, 1};
    // So that colour alone needn't tell: all three are optional.
    Ref<Object> m_GainMark, m_LossMark;
    Ref<Image> m_LossStripes;
    Ref<Object> m_LowWarningIcon, m_HighWarningIcon;
    bool m_HasLowRiskyRange = false, m_HasHighRiskyRange = false;
    float m_LowRiskyMax = 25, m_HighRiskyMin = 76;
    float m_UpdateSliderDuration = 0.1f;

    float m_CurrentSliderValue = 0;
    Ref<Tween> m_Tween;
};
DESCRIBE_ENUM(UIGarageParametersSlider::Stat, Power, Handling, Traction, Suspension, Brakes, Weight, CargoBed,
              CargoProtection)

} // namespace game
