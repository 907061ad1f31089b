// Takes its object out of a scene that was continued from a certain world save point, or a later one.
#pragma once

#include "game/Game.h"

namespace game {

class DisableForLoadedGame final : public Component {
    DESCRIBED(DisableForLoadedGame)

    int DisableSinceSaveIndex = 0;

private:
    void OnFirstFrame() override;
};

} // namespace game
