// Plays the story without its screens: it takes a point's offer as a player would who says yes to everything.
// On the title it reaches the points of every scene; elsewhere those of the current one.
#pragma once

#include "game/cargo/CargoController.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/points/MissionContext.h"

namespace game {

class StoryWalker {
    DESCRIBED(StoryWalker)

    // "point: offer, point: offer". Lore is in brackets, since what was just heard stays on offer until the next scene.
    static std::string Offers();
    static std::string OffersWithoutLore();

    // Both throw when the point offers nothing, or the game would refuse the offer.
    static void Take(const std::string& pointId) { Take(pointId, true); }
    static void TakeWithoutSaving(const std::string& pointId) { Take(pointId, false); }
    static std::string RefusalOf(const MissionContext& mission); // empty when there is none

    static Ref<MissionKeeper> LastMission(); // whose step was taken last
    // Sets the hit points of the running mission's packages that can be damaged.
    static void DamageCargo(int health);

private:
    static std::vector<std::string> ScenesInReach();
    static std::string ListOffers(bool withLore);
    static void Take(const std::string& pointId, bool saves);

    static inline PerRun<std::string> s_LastMissionId;
};

} // namespace game
