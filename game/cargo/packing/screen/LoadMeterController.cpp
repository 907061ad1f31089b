/*
 * Shows a load as text, two complementary bars and a needle angle. SetLoadText sets the maximum
 * and shows the load at once; SetLoadTextAnimated counts to a new load against that same maximum,
 * so it should come second.
 */
#include "game/cargo/packing/screen/LoadMeterController.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

namespace game {

DESCRIBE(LoadMeterController) {
    BASE(Component);
    FIELD(m_CurLoadText);
    FIELD(m_CurLoadSlider);
    FIELD(m_LoadLeftSlider);
    FIELD(m_LoadIndicator);
    FIELD(m_LoadIndicatorAngles);
    STATE(m_AnimatedLoad);
}

void LoadMeterController::SetLoadText(int curLoad, int maxLoad) {
    m_AnimatedLoad = curLoad;
    m_MaxLoad = maxLoad;
    Show("");
}

void LoadMeterController::SetLoadTextAnimated(int curLoad) {
    constexpr float k_CountTime = 0.3f;
    // Two running counts would both write m_AnimatedLoad. The new one starts from the number
    // reached so far, so the display doesn't jump.
    if (m_AnimSequence)
        m_AnimSequence->Kill();
    m_AnimSequence =
        Tween::Start(*this, TweenClock::Unscaled).To(m_AnimatedLoad, curLoad, k_CountTime).OnUpdate([this] {
            Show(" kg");
        });
}

void LoadMeterController::Show(std::string_view unit) const {
    // A load of 50 out of 200 gives 0.25: the bars fill to 0.25 and 0.75, and a needle ranging
    // from 90 to -90 degrees stands at 45.
    const float share = InverseLerp(0, float(m_MaxLoad), float(m_AnimatedLoad));
    m_CurLoadText->text = Format("{}{}", m_AnimatedLoad, unit);
    m_CurLoadSlider->fillAmount = share;
    m_LoadLeftSlider->fillAmount = 1 - share;
    m_LoadIndicator->SetLocalEuler({0, 0, Lerp(m_LoadIndicatorAngles.x, m_LoadIndicatorAngles.y, share)});
}

} // namespace game
