// Tells one material of the renderer beside it where a point lies on the screen, for a pattern that is laid out in
// pixels and yet goes with the object.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
} // namespace engine

namespace game {

class ScreenTexSetter final : public Component {
    DESCRIBED(ScreenTexSetter)

    void UpdateShader();

    Ref<Object> ScreenCenter;
    Vec2 CenterOffset{0};
    int MaterialIndex = 0;

private:
    void OnFirstFrame() override { UpdateShader(); }
    void OnLateFrame() override { UpdateShader(); }

    Ref<Drawable> m_Renderer;
};

} // namespace game
