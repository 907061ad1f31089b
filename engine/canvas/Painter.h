// Turns what graphics draw into triangles over an atlas. Glyphs and sprites are rasterised for the pixels that they
// cover and set on whole pixels, so they are as sharp on a small screen as on a large one.
#pragma once

#include "engine/canvas/Atlas.h"
#include "engine/canvas/Cutter.h"
#include "engine/canvas/FontFace.h"
#include "engine/render/Overlay.h"

namespace engine {

class Font;
class Sprite;

class Painter {
public:
    explicit Painter(int pageSide, size_t usualPages = 1) : m_Atlas(pageSide), m_UsualPages(usualPages) {}

    // Replaces the triangles by those that `paint` draws. If the atlas needs more pages than usual, for it also holds
    // what was shown long ago, it is emptied and `paint` runs again. Then it has as many as it takes.
    void Record(float pixelsPerUnit, const std::function<void(Painter&)>& paint);
    std::span<const OverlayVertex> Vertices() const { return m_Vertices; }
    std::span<const uint32_t> Indices() const { return m_Indices; }
    Texture& FirstPage() { return m_Atlas.FirstPage(); }
    void AddTo(Overlay& overlay) const;

    // Sets the space of what is drawn next, and what its colours are multiplied by.
    void MoveTo(const Mat3& toPixels, Color tint = k_White, bool isMirrored = false);
    // The graphic that is drawn lies where left and right are swapped.
    bool IsMirrored() const { return m_IsMirrored; }
    // Swaps left and right about this x for what is drawn next.
    void TurnAbout(float x) { MoveTo(m_ToPixels * Mat3(-1, 0, 0, 0, 1, 0, 2 * x, 0, 1), m_Tint); }
    // Until the matching end, only what lies within the convex outline is drawn, or only what lies outside it.
    void BeginCut(std::span<const Vec2> outline, bool isHole = false);
    void EndCut() { m_Cutter.Pop(); }

    void Fill(const Rect& area, Color color);
    void FillTriangle(Vec2 a, Vec2 b, Vec2 c, Color color);
    void DrawSprite(const Sprite& sprite, Vec2 middle, float height, Color color);
    void DrawStretched(const Sprite& sprite, const Rect& area, Color color);
    void DrawTexture(const Texture& texture, const Rect& area, Color color, const Rect& uv = {Vec2(0), Vec2(1)});
    void DrawSliced(const Sprite& sprite, const Rect& area, float cornerSize, Color color);
    void DrawGlyph(Font& font, FontFace::Glyph glyph, Vec2 pen, float size, Color color);

private:
    // Triangles with one texture. Their indices count from its first vertex.
    struct Batch {
        const Texture* texture;
        size_t firstVertex, firstIndex;
    };

    bool TryDrawPhoto(const Sprite& sprite, const Rect& area, Color color);
    const Atlas::Entry* EntryFor(const Sprite& sprite, int pixelHeight);
    Vec2 ToPixels(Vec2 point) const { return m_ToPixels * Vec3(point, 1); }
    // The nearest point that falls on the corner of a pixel.
    Vec2 Snapped(Vec2 point) const;
    OverlayVertex VertexAt(Vec2 point, Vec2 uv, Color color) const { return {ToPixels(point), uv, color * m_Tint}; }
    // Without a texture, from the atlas' first page.
    void AddQuad(const Rect& area, const Rect& uv, Color color, const Texture* texture = nullptr);
    void AddFan(std::span<const OverlayVertex> corners, const Texture* texture = nullptr);

    Atlas m_Atlas;
    size_t m_UsualPages;
    std::vector<OverlayVertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
    std::vector<Batch> m_Batches;
    Cutter m_Cutter;
    float m_PixelsPerUnit = 1;
    Mat3 m_ToPixels{1.0f};
    Color m_Tint;
    bool m_IsMirrored = false;
    bool m_Snaps = true; // not while scaled or turned, where it would only make things jitter
};

} // namespace engine
