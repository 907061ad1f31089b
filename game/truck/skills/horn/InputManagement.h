// Whether the player is sounding the horn: what skills, props, other vehicles and animals ask.
#pragma once

namespace game {

class InputManagement {
public:
    static bool IsHornActive();
};

} // namespace game
