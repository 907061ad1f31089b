// An icon, a plate's shape or the glyph of a button, authored as strokes (see SpriteRecipe.h). It has no colour and no
// size of its own.
#pragma once

#include "engine/canvas/Font.h"
#include "engine/canvas/SpriteRecipe.h"

namespace engine {

class Texture;

class Sprite : public Asset {
    DESCRIBED(Sprite)

    // Width over height.
    virtual float Aspect() const { return m_Recipe.Aspect(); }
    // Of a sprite that brings its own colours (see Photo), fit to be shown that high.
    virtual const Texture* OwnTexture(float pixelHeight) const { return nullptr; }
    Coverage Draw(int pixelHeight) const;
    // Changes whenever it has to be drawn anew, as the player's layout of keys does.
    unsigned Version() const;

private:
    void OnLoaded() override;

    std::string strokes;
    Ref<Font> font; // for lettering

    SpriteRecipe m_Recipe;
};

} // namespace engine
