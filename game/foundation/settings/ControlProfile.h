// Which controls fingers drive with. The numbers are stored with the player's settings.
#pragma once

namespace game::Core {

enum class ControlProfile { Buttons = 0, StickAndButtons = 1, CombinedStick = 3 };

} // namespace game::Core
