// Ultraviolet light around its object, in which hidden paint shows.
#pragma once

#include "game/Game.h"

namespace game {

class UVLightSphere final : public Component {
    DESCRIBED(UVLightSphere)

    void SetShaderValues() const;
    static void SetNullShaderValues();

    float InnerRadius = 4, OuterRadius = 10; // it fades between them

private:
    void OnFirstFrame() override { SetShaderValues(); }
    void OnLateFrame() override { SetShaderValues(); }
    void OnDisable() override { SetNullShaderValues(); }
};

} // namespace game
