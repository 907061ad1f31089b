// What a run must achieve for the basic result or for the medal. The mission log judges it.
#pragma once

#include "game/Game.h"

namespace game {

enum class MedalType { Basic, NoRepack, NoSkill, Boss, Distance, Time, PerfectCargo };
DESCRIBE_ENUM(MedalType, Basic, NoRepack, NoSkill, Boss, Distance, Time, PerfectCargo)

struct MissionGoal {
    DESCRIBED(MissionGoal)
    bool IsDefault() const { return Type == MedalType::Basic; }
    bool RequirePerfectDriving() const { return Type == MedalType::PerfectCargo; }
    bool RequireNoRepacking() const { return Type == MedalType::NoRepack; }
    bool RequireBossEncounter() const { return Type == MedalType::Boss; }

    // Perfect cargo is judged by the percentage alone, so such a goal must ask for all of it.
    void ValidateAuthored();

    MedalType Type = MedalType::Basic;
    int RequireCargoPercent = 0; // 0: no demand
    int TimeLimit = -1;          // seconds
    int DistanceLimit = -1;      // metres
};

} // namespace game
