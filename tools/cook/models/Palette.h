// The named colours of recipes.
#pragma once

#include "engine/content/MeshData.h"
#include "tools/cook/models/RecipeLine.h"

#include <map>

namespace engine {

struct Paint {
    Vec3 color{1}; // linear
    float shade = 1;
    ColorSlot slot = ColorSlot::None;

    Paint Shaded(float factor) const { return {color, shade * factor, slot}; }
    Paint MixedWith(const Paint& other, float share) const {
        return {glm::mix(color * shade, other.color * other.shade, share)};
    }
};

class Palette {
public:
    // Takes a line "colour NAME VALUE NAME VALUE ...". A name that is a colour slot's stands for that slot.
    void Read(const RecipeLine& line);
    void Set(const std::string& name, Paint paint);

    // For a name that is known to be there.
    const Paint& operator[](const std::string& name) const { return m_Paints.at(name); }
    // A name or six hex digits, perhaps followed by "*k" for k times as bright. Fails in the name of `line`.
    Paint Resolve(std::string_view text, const RecipeLine& line) const;

private:
    std::map<std::string, Paint, std::less<>> m_Paints;
};

} // namespace engine
