// A list of objects, for whoever wants to switch them together. It does nothing by itself.
#pragma once

#include "game/Game.h"

namespace game {

class CustomObjectsGroup final : public Component {
    DESCRIBED(CustomObjectsGroup)

    std::string DeveloperNote;
    std::vector<Ref<Object>> Objects;
};

} // namespace game
