/*
 * Copies its texture, scaling, axis and colour into the global shader properties in every frame,
 * so a changed field shows without a further call. SetForScene picks the dark or the light texture
 * and publishes it at once. Disabling leaves an empty texture and a clear colour behind.
 */
#include "game/rendering/presets/SetGlobalForWorldTex.h"

#include "engine/render/ShaderGlobals.h"
#include "engine/render/Texture.h"

namespace game {

DESCRIBE(SetGlobalForWorldTex) {
    BASE(Component);
    FIELD(WorldTexture);
    FIELD(WorldTextureScaling);
    FIELD(WorldTextureAxis);
    FIELD(WorldTextureColor);
    FIELD(TextureForDark);
    FIELD(TextureForLight);
    STATE(m_CachedWorldTex);
    OPERATION(SetForScene);
}

void SetGlobalForWorldTex::SetForScene(bool isDark) {
    WorldTexture = isDark ? TextureForDark : TextureForLight;
    // The alpha marks a dark scene with 1 and a light one with 0. CarRevealPortal reads it to tell
    // them apart.
    WorldTextureColor = Color(1, 1, 1, isDark ? 1 : 0);
    Publish();
}

// The next scene may have no clouds of its own.
void SetGlobalForWorldTex::OnDisable() {
    ShaderGlobals::Properties().Set("_WorldTexture", Ref<Texture>());
    ShaderGlobals::Properties().Set("_WorldTextureColor", k_White.WithAlpha(0));
}

void SetGlobalForWorldTex::Publish() {
    m_CachedWorldTex = WorldTexture;
    PropertyBlock& globals = ShaderGlobals::Properties();
    globals.Set("_WorldTexture", WorldTexture);
    globals.Set("_WorldTextureScaling", WorldTextureScaling);
    globals.Set("_WorldTextureAxis", WorldTextureAxis);
    globals.Set("_WorldTextureColor", WorldTextureColor);
}

} // namespace game
