/*
 * Two entry points decide whether the truck is off its road, and both end in the same offer. A yes
 * goes through a black screen to LiftOntoRoad, which sets the truck down at the nearest allowed
 * point; a no is remembered by place, to keep the offer from coming back at once.
 */
#include "game/session/RoadRescue.h"

#include "engine/scene/SplineContainer.h"
#include "game/session/NextStop.h"
#include "game/truck/PlayerCar.h"
#include "game/ui/Turn.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(RoadRescue) {
    BASE(Component);
    FIELD(Road);
    FIELD(Course);
    FIELD(Bubble);
    OPERATION(HelpStuck);
    OPERATION(HelpAstray);
}

void RoadRescue::HelpStuck() {
    if (!Road || IsOn(Road))
        Bubble->SetActive(true);
    else
        OfferLift();
}

void RoadRescue::HelpAstray() {
    if (Road && !IsOn(Road) && !IsOn(Course))
        OfferLift();
}

void RoadRescue::OfferLift() {
    constexpr float k_SameSpot = 40; // m
    // The declined place starts at infinity, so the first offer passes.
    if (Turn::IsRoadFree() && Distance(GetObject().Position(), m_DeclinedAt) > k_SameSpot)
        PopupManager::ShowChoice("POPUP_STUCK",
                                 {{"POPUP_STUCK_RESCUE", PopupButtonSlot::A}, {"POPUP_STUCK_STAY", PopupButtonSlot::B}},
                                 {this, &RoadRescue::OnAnswered});
}

bool RoadRescue::IsOn(Ref<SplineContainer> road) const {
    constexpr float k_HalfWidth = 4; // m
    const Vec3 here = GetObject().Position();
    // A missing spline counts as not being on it, which lets HelpAstray work without a Course.
    return road && Distance(road->Point(road->NearestT(here)), here) < k_HalfWidth;
}

void RoadRescue::OnAnswered(int choice) {
    if (choice == 0)
        UIManager::BehindBlack({this, &RoadRescue::LiftOntoRoad});
    else
        m_DeclinedAt = GetObject().Position();
}

void RoadRescue::LiftOntoRoad() {
    constexpr float k_BarrierMetres = 10; // at either end of the road
    const float here = Road->NearestT(GetObject().Position());
    // A truck nearest to metre 3 is put at metre 10, clear of the barrier.
    const float place = Clamp(here, Road->Advance(0, k_BarrierMetres), Road->Advance(1, -k_BarrierMetres));
    NextStop::PutTruck(Road->Point(place), LookRotation(Road->Tangent(place)));
}

} // namespace game
