// What the player has in front of them.
#pragma once

#include "game/Game.h"

namespace test {

// From Driving on, the truck answers.
// clang-format off
enum class Sight {
    Cover, Brightness, Title, Settings, Offer, Talk, Packing, ShakeTest, Summary, SystemPage, MissionsPage, Map,
    FindsPage, FastTravel, Exchange, Garage, Popup, Bubble, KillScreen, Ending, Driving, Prompt, Chase, Exploring
};
DESCRIBE_ENUM(Sight,
    Cover, Brightness, Title, Settings, Offer, Talk, Packing, ShakeTest, Summary, SystemPage, MissionsPage, Map,
    FindsPage, FastTravel, Exchange, Garage, Popup, Bubble, KillScreen, Ending, Driving, Prompt, Chase, Exploring)
// clang-format on

// The topmost one. Whatever lies between two screens is Cover.
Sight Look();

inline bool IsAtTheWheel(Sight sight) {
    return sight >= Sight::Driving;
}

inline bool IsHome(Sight sight) {
    return sight == Sight::Title || IsAtTheWheel(sight);
}

} // namespace test
