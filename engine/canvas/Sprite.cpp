/*
 * Parses the strokes once when the asset is loaded, naming the asset's source if one is malformed,
 * and rasterises them at the height that is asked for.
 */
#include "engine/canvas/Sprite.h"

#include "engine/input/KeyLetters.h"

namespace engine {

DESCRIBE(Sprite) {
    BASE(Asset);
    FIELD(strokes);
    FIELD(font);
}

void Sprite::OnLoaded() {
    try {
        m_Recipe = SpriteRecipe(strokes);
    } catch (const std::invalid_argument& error) {
        throw JsonError(Source(), error.what());
    }
}

Coverage Sprite::Draw(int pixelHeight) const {
    // A font without a face is replaced, but no font stays none, and the recipe then leaves
    // lettering out.
    const Ref<Font> lettering = !font || font->Face() ? font : Font::FallbackFor('A');
    return m_Recipe.Draw(pixelHeight, lettering.Get());
}

unsigned Sprite::Version() const {
    return m_Recipe.NamesKeys() ? KeyLetters::Version() : 0;
}

} // namespace engine
