// Offers whoever is stuck beside the road a way back onto it. On the road, in mud say, a bubble tells what else helps.
#pragma once

#include "game/Game.h"

namespace engine {
class SplineContainer;
}

namespace game {

class RoadRescue final : public Component {
    DESCRIBED(RoadRescue)

    void HelpStuck();
    void HelpAstray(); // only off the skill course, where one may well practise for long

    Ref<SplineContainer> Road, Course; // a valley may do without the latter
    Ref<Object> Bubble;

private:
    void OfferLift();
    bool IsOn(Ref<SplineContainer> road) const;
    void OnAnswered(int choice);
    void LiftOntoRoad();

    Vec3 m_DeclinedAt{k_Infinity};
};

} // namespace game
