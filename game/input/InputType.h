// The input contexts. One is live at a time, and only its actions answer.
#pragma once

#include "game/Game.h"

namespace game {

enum class InputType { None, Gameplay, Packing, Menu, Dialogue, Garage, Popup, BrightnessSetup };
DESCRIBE_ENUM(InputType, None, Gameplay, Packing, Menu, Dialogue, Garage, Popup, BrightnessSetup)

} // namespace game
