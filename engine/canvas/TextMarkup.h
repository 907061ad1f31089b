// Reads the tags of a text:
//   <br>   <sprite=NAME>   <size=48> or <size=80%> ... </size>   <color=#f0623e> ... </color>   <alpha=#80>
// An alpha holds until the next one. Whatever else stands in angle brackets is shown as it is written.
#pragma once

#include "engine/canvas/Sprite.h"
#include "engine/maths/Color.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// A letter or an inline sprite, with what the tags before it say.
struct MarkedLetter {
    static constexpr char32_t k_Sprite = 0xFFFC;

    char32_t codePoint = 0;
    Ref<Sprite> sprite;
    float relativeSize = 1.0f;
    float fixedSize = 0.0f; // canvas units; 0 follows the size of the text
    std::optional<Color> color;
    float alpha = 1.0f;
};

// Replaces the letters, in the memory that they have.
void ReadMarkup(std::string_view text, std::vector<MarkedLetter>& letters);

} // namespace engine
