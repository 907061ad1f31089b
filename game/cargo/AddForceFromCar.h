// Couples a package to the truck's motion while it is enabled. No package has one yet.
#pragma once

#include "game/Game.h"

namespace game {

class AddForceFromCar final : public Component {};

} // namespace game
