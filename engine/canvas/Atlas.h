// Textures that hold every glyph and sprite at the very size at which it is shown, packed in shelves. Large screens
// need more than one: these pages stay as small as every device can take, and a new one leaves the others as they are.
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
        const Texture* page;
    };

    explicit Atlas(int pageSide);

    const Entry* Find(const Key& key) const;
    // Null if it is larger than a page.
    const Entry* Add(const Key& key, const Coverage& picture);
    void Clear();

    int PageSide() const { return m_PageSide; }
    size_t PageCount() const { return m_Pages.size(); }
    Texture& FirstPage() { return *m_Pages.front(); }
    // A point of the first page that is fully covered.
    Vec2 SolidUv() const;

private:
    void AddPage();

    int m_PageSide;
    std::vector<std::unique_ptr<Texture>> m_Pages;
    std::map<Key, Entry> m_Entries;
    Vec2i m_NextFree{0}; // on the last page
    int m_ShelfHeight = 0;
};

} // namespace engine
