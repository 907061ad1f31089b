// The actions that are recorded and replayed: each with its control on the replay device, and a button with its bit.
#pragma once

#include "game/session/replay/format/ReplayFrame.h"

namespace engine {
class ActionMap;
class InputAction;
} // namespace engine

namespace game::Autoplay {

struct ReplayedAction {
    static std::span<const ReplayedAction> All();
    // These two answer null while the scene has no actions.
    static ActionMap* MapOf(InputMapId map);
    InputAction* Find() const;

    InputMapId map;
    std::string_view action, control;
    std::optional<int> bit;
};

} // namespace game::Autoplay
