// Hands all shaders a texture of shadows that is laid over the world. SurfaceShaders.h says how it is read.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Texture;
}

namespace game {

class SetGlobalForWorldTex final : public Component {
    DESCRIBED(SetGlobalForWorldTex)

    void SetForScene(bool isDark);

    Ref<Texture> WorldTexture;
    Vec4 WorldTextureScaling{0.3f, 0.3f, 0, 1}, WorldTextureAxis{0, 0, 1, 0};
    Color WorldTextureColor{1, 1, 1, 0};
    Ref<Texture> TextureForDark, TextureForLight;

private:
    void OnFrame() override { Publish(); }
    void OnDisable() override;
    void Publish();

    Ref<Texture> m_CachedWorldTex; // the one published last
};

} // namespace game
