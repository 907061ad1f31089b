// Couples a package to the truck's motion while it is enabled. Not built yet: no package has one.
#pragma once

#include "game/Game.h"

namespace game {

class AddForceFromCar final : public Component {};

} // namespace game
