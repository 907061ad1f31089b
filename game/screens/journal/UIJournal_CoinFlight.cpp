/*
 * Sends the child coins one after another along curved ways between two rectangles. All share one
 * tween on the unscaled clock, as game time stands still in the journal; each has its own drive,
 * which calls Place with its share of the way.
 */
#include "game/screens/journal/UIJournal_CoinFlight.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"

namespace game {

DESCRIBE(UIJournal_CoinFlight) {
    BASE(Component);
    FIELD(m_From);
    FIELD(m_To);
    OPERATION(Play);
}

namespace {
constexpr float k_FlightSeconds = 0.45f, k_SecondsApart = 0.08f;
constexpr float k_Swerves[] = {70, -40, 120, 15, -75}; // canvas units beside the straight way, at its middle
constexpr float k_EndScale = 0.6f;
} // namespace

void UIJournal_CoinFlight::Play() {
    Stop();
    if (!m_From->GetObject().IsActive())
        return;
    m_Flight = Tween::Start(*this, TweenClock::Unscaled);
    for (size_t index = 0; const Ref<Object> coin : GetObject().Children()) {
        const float swerve = k_Swerves[index % std::size(k_Swerves)];
        // The third coin sets off at 0.16 seconds and lands at 0.61.
        m_Flight->At(float(index++) * k_SecondsApart)
            .Drive([=, this](float share) { Place(*coin, swerve, share); }, k_FlightSeconds, Ease::InOutSine);
    }
}

void UIJournal_CoinFlight::Stop() {
    if (m_Flight)
        m_Flight->Kill();
    for (const Ref<Object> coin : GetObject().Children())
        coin->SetActive(false);
}

void UIJournal_CoinFlight::Place(Object& coin, float swerve, float share) const {
    const Vec2 from = m_From->CanvasRect().Center(), way = m_To->CanvasRect().Center() - from;
    // A parabola that is 0 at both ends and 1 halfway; a share of 0.25 gives 0.75.
    const float arc = 4 * share * (1 - share);
    coin.SetActive(share < 1);
    coin.SetLocalScale(Vec3(Lerp(k_EndScale, 1, arc)));
    // (-y, x) is at right angles to the way, so a negative swerve bends to the other side.
    coin.Get<Rectangle>()->SetCanvasPosition(from + way * share + Normalized(Vec2(-way.y, way.x)) * swerve * arc);
}

} // namespace game
