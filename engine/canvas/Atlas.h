// One texture that holds every glyph and sprite at the very size at which it is shown, packed in shelves.
#pragma once

#include "engine/canvas/Coverage.h"
#include "engine/canvas/Rect.h"
#include "engine/render/Texture.h"

#include <map>

namespace engine {

class Atlas {
public:
    struct Key {
        EntityId source; // a font or a sprite
        unsigned glyph = 0;
        int size = 0;
        int shift = 0;
        auto operator<=>(const Key&) const = default;
    };
    struct Entry {
        Rect pixels; // from the shape's origin
        Rect uv;
    };

    explicit Atlas(int size);

    const Entry* Find(const Key& key) const;
    // Null when there is no room left.
    const Entry* Add(const Key& key, const Coverage& picture);
    void Clear();

    // A point that is fully covered.
    Vec2 SolidUv() const;
    Texture& GetTexture() { return m_Texture; }

private:
    Texture m_Texture;
    std::map<Key, Entry> m_Entries;
    Vec2i m_NextFree{0};
    int m_ShelfHeight = 0;
};

} // namespace engine
