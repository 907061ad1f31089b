// Turns what graphics draw into triangles over one atlas. Glyphs and sprites are rasterised for the pixels that they
// cover and set on whole pixels, so they are as sharp on a small screen as on a large one.
#pragma once

#include "engine/canvas/Atlas.h"
#include "engine/canvas/FontFace.h"
#include "engine/render/Overlay.h"

namespace engine {

class Font;
class Sprite;

class Painter {
public:
    explicit Painter(int atlasSize) : m_Atlas(atlasSize) {}

    // Replaces the triangles by those that `paint` draws. If the atlas runs full, it is emptied and `paint` runs again.
    void Record(float pixelsPerUnit, const std::function<void(Painter&)>& paint);
    std::span<const OverlayVertex> Vertices() const { return m_Vertices; }
    std::span<const uint32_t> Indices() const { return m_Indices; }
    Texture& AtlasTexture() { return m_Atlas.GetTexture(); }

    // Sets the space and the opacity of what is drawn next.
    void MoveTo(const Mat3& toPixels, float opacity);

    void Fill(const Rect& area, Color color);
    void FillTriangle(Vec2 a, Vec2 b, Vec2 c, Color color);
    void DrawSprite(const Sprite& sprite, Vec2 middle, float height, Color color);
    void DrawSliced(const Sprite& sprite, const Rect& area, float cornerSize, Color color);
    void DrawGlyph(Font& font, FontFace::Glyph glyph, Vec2 pen, float size, Color color);

private:
    const Atlas::Entry* EntryFor(const Sprite& sprite, int pixelHeight);
    const Atlas::Entry* Store(const Atlas::Key& key, const Coverage& picture);
    Vec2 ToPixels(Vec2 point) const { return m_ToPixels * Vec3(point, 1); }
    // The nearest point that falls on the corner of a pixel.
    Vec2 Snapped(Vec2 point) const;
    void AddQuad(const Rect& area, const Rect& uv, Color color);
    void AddVertex(Vec2 point, Vec2 uv, Color color);

    Atlas m_Atlas;
    bool m_AtlasRanFull = false;
    std::vector<OverlayVertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
    float m_PixelsPerUnit = 1;
    Mat3 m_ToPixels{1.0f};
    float m_Opacity = 1;
    bool m_Snaps = true; // not while scaled or turned, where it would only make things jitter
};

} // namespace engine
