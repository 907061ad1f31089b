/*
 * Animates a bar made of two fills, with optional marks for gain, loss and risk. UpdateValue
 * settles on a value and stores it, while PreviewValue leaves the stored value alone and shows how
 * a candidate differs from it. Both replace the running tween, and FinishMoving completes it at
 * once.
 */
#include "game/screens/garage/UIGarageParametersSlider.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"

namespace game {

DESCRIBE(UIGarageParametersSlider) {
    BASE(Component);
    FIELD(m_Stat);
    FIELD(m_FillImage);
    FIELD(m_FillPreviewImage);
    FIELD(DefaultColor);
    FIELD(AddedParamsColor);
    FIELD(RemovedParamsColor);
    FIELD(m_GainMark);
    FIELD(m_LossMark);
    FIELD(m_LossStripes);
    FIELD(m_LowWarningIcon);
    FIELD(m_HighWarningIcon);
    FIELD(m_HasLowRiskyRange);
    FIELD(m_HasHighRiskyRange);
    FIELD(m_LowRiskyMax);
    FIELD(m_HighRiskyMin);
    FIELD(m_UpdateSliderDuration);
    STATE(m_CurrentSliderValue);
}

namespace {

constexpr float k_Full = 100;

void ShowIfThere(Ref<Object> mark, bool isShown) {
    if (mark)
        mark->SetActive(isShown);
}

} // namespace

void UIGarageParametersSlider::UpdateValue(float value) {
    m_CurrentSliderValue = value;
    StartTween().To(m_FillImage->fillAmount, value / k_Full, m_UpdateSliderDuration);
    // ShowChange hides this fill below, so the copy only sets the length from which the next
    // preview starts.
    m_FillPreviewImage->fillAmount = m_FillImage->fillAmount;
    m_FillImage->color = DefaultColor;
    ShowChange(false, false);
    UpdateWarningIcons(value);
}

void UIGarageParametersSlider::PreviewValue(float previewValue) {
    const bool isGain = previewValue > m_CurrentSliderValue;
    // The main fill goes to the lower value and the preview fill to the higher, so they differ by
    // the change. From a stored 60, a preview of 80 gives 0.6 and 0.8 in the added colour; a
    // preview of 45 gives 0.45 and 0.6 in the removed colour.
    const auto [low, high] = std::minmax(previewValue, m_CurrentSliderValue);
    Tween& tween = StartTween();
    tween.At(0).To(m_FillPreviewImage->color, isGain ? AddedParamsColor : RemovedParamsColor, m_UpdateSliderDuration);
    tween.At(0).To(m_FillImage->fillAmount, low / k_Full, m_UpdateSliderDuration);
    tween.At(0).To(m_FillPreviewImage->fillAmount, high / k_Full, m_UpdateSliderDuration);
    if (m_LossStripes)
        tween.OnUpdate([this] { m_LossStripes->fillAmount = m_FillPreviewImage->fillAmount; });
    ShowChange(isGain, !isGain);
    UpdateWarningIcons(previewValue);
}

void UIGarageParametersSlider::UpdateWarningIcons(float value) {
    // The limits themselves count as risky: with a low limit of 25, a value of exactly 25 shows
    // the icon.
    ShowIfThere(m_LowWarningIcon, m_HasLowRiskyRange && value <= m_LowRiskyMax);
    ShowIfThere(m_HighWarningIcon, m_HasHighRiskyRange && value >= m_HighRiskyMin);
}

void UIGarageParametersSlider::FinishMoving() {
    if (m_Tween)
        m_Tween->Complete();
}

Tween& UIGarageParametersSlider::StartTween() {
    // The former tween would go on writing to the same fills, so it is killed before another
    // starts.
    if (m_Tween)
        m_Tween->Kill();
    m_Tween = Tween::Start(*this, TweenClock::Unscaled);
    return *m_Tween;
}

void UIGarageParametersSlider::ShowChange(bool isGain, bool isLoss) {
    m_FillPreviewImage->GetObject().SetActive(isGain || isLoss);
    ShowIfThere(m_GainMark, isGain);
    ShowIfThere(m_LossMark, isLoss);
    ShowIfThere(m_LossStripes ? &m_LossStripes->GetObject() : nullptr, isLoss);
}

} // namespace game
