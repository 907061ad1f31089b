// Turns its object about the upright, so that its -z side faces each camera that is about to draw it.
#pragma once

#include "game/Game.h"

namespace game {

class RotateToRenderingCamera final : public Component {
    DESCRIBED(RotateToRenderingCamera)

private:
    void OnCreate() override;
    void TurnTo(Camera& camera);
};

} // namespace game
