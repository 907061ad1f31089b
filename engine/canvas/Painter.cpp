/*
 * Collects a picture as vertices, indices and batches, one batch for each run of the same texture,
 * and hands them to the overlay. Record runs the paint function, whose drawing calls look up or
 * add pictures in the atlas and end in AddFan, which applies the open cuts. MoveTo sets the place
 * and tint for the calls after it. AddTo then passes on what was recorded last.
 */
#include "engine/canvas/Painter.h"

#include "engine/canvas/Font.h"
#include "engine/canvas/Sprite.h"

namespace engine {

namespace {
constexpr int k_SizeSteps = 4;         // glyph sizes for each pixel of size
constexpr int k_ShiftSteps = 3;        // places of a glyph within a pixel, which keep small text evenly spaced
constexpr int k_LargestPicture = 1000; // pixels; what is larger is stretched
} // namespace

void Painter::Record(float pixelsPerUnit, const std::function<void(Painter&)>& paint) {
    m_PixelsPerUnit = pixelsPerUnit;
    const auto repaint = [&] {
        m_Vertices.clear();
        m_Indices.clear();
        m_Batches.clear();
        paint(*this);
    };
    // Taking the present count into account keeps a picture that truly needs more pages from being
    // painted twice every time. With 8 usual pages, a ninth leads to one clearing; if ten are
    // still needed after it, ten are allowed next time.
    const size_t mostPages = std::max(m_Atlas.PageCount(), m_UsualPages);
    repaint();
    if (m_Atlas.PageCount() > mostPages) {
        // The batches point to pages and the vertices hold places on them, so all must be recorded
        // again after this.
        m_Atlas.Clear();
        repaint();
    }
}

void Painter::AddTo(Overlay& overlay) const {
    // Stands in as the batch after the last one, since a batch ends where the next begins.
    const Batch end{nullptr, m_Vertices.size(), m_Indices.size()};
    for (size_t i = 0; i < m_Batches.size(); ++i) {
        const Batch &batch = m_Batches[i], &next = i + 1 < m_Batches.size() ? m_Batches[i + 1] : end;
        overlay.Add(Vertices().subspan(batch.firstVertex, next.firstVertex - batch.firstVertex),
                    Indices().subspan(batch.firstIndex, next.firstIndex - batch.firstIndex), batch.texture);
    }
}

// The corners become pixels at once, so a later MoveTo doesn't shift a cut that is already open.
void Painter::BeginCut(std::span<const Vec2> outline, bool isHole) {
    m_Cutter.Push(isHole);
    for (const Vec2& corner : outline)
        m_Cutter.AddCorner(ToPixels(corner));
}

void Painter::MoveTo(const Mat3& toPixels, Color tint, bool isMirrored) {
    m_ToPixels = toPixels;
    m_Tint = tint;
    m_IsMirrored = isMirrored;
    // Only an unturned place at the canvas's own scale snaps; in another, rounding would make
    // things jump as they turn or grow.
    m_Snaps = Near(Vec2(toPixels[0]), Vec2(m_PixelsPerUnit, 0)) && Near(Vec2(toPixels[1]), Vec2(0, m_PixelsPerUnit));
}

void Painter::Fill(const Rect& area, Color color) {
    // Both corners take the same uv, so plain areas draw from the first page and can share a batch
    // with the pictures on it.
    AddQuad({Snapped(area.min), Snapped(area.max)}, {m_Atlas.SolidUv(), m_Atlas.SolidUv()}, color);
}

void Painter::FillTriangle(Vec2 a, Vec2 b, Vec2 c, Color color) {
    const Vec2 uv = m_Atlas.SolidUv();
    AddFan(std::array{VertexAt(a, uv, color), VertexAt(b, uv, color), VertexAt(c, uv, color)});
}

void Painter::DrawSprite(const Sprite& sprite, Vec2 middle, float height, Color color) {
    if (const Vec2 half(height * sprite.Aspect() / 2, height / 2);
        TryDrawPhoto(sprite, {middle - half, middle + half}, color))
        return;
    const int pixelHeight = std::max(1, RoundToInt(height * m_PixelsPerUnit));
    if (const Atlas::Entry* entry = EntryFor(sprite, pixelHeight)) {
        // The stored picture may be lower than asked for: one of 1000 pixels for a height of 1500
        // is enlarged by 1.5.
        const Vec2 size = entry->pixels.Size() * (pixelHeight / entry->pixels.Size().y) / m_PixelsPerUnit;
        const Vec2 corner = Snapped(middle - size / 2.0f);
        AddQuad({corner, corner + size}, entry->uv, color, entry->page);
    }
}

void Painter::DrawStretched(const Sprite& sprite, const Rect& area, Color color) {
    if (TryDrawPhoto(sprite, area, color))
        return;
    // The height alone picks the stored picture; the quad stretches its width.
    if (const Atlas::Entry* entry = EntryFor(sprite, std::max(1, RoundToInt(area.Size().y * m_PixelsPerUnit))))
        AddQuad({Snapped(area.min), Snapped(area.max)}, entry->uv, color, entry->page);
}

void Painter::DrawTexture(const Texture& texture, const Rect& area, Color color, const Rect& uv) {
    AddQuad({Snapped(area.min), Snapped(area.max)}, uv, color, &texture);
}

void Painter::DrawSliced(const Sprite& sprite, const Rect& area, float cornerSize, Color color) {
    const int cornerPixels = std::max(1, FloorToInt(cornerSize * m_PixelsPerUnit));
    // Twice the corner in height, so each quarter of the sprite fills a corner pixel for pixel.
    const Atlas::Entry* entry = EntryFor(sprite, 2 * cornerPixels);
    if (!entry)
        return;
    const Rect outer{Snapped(area.min), Snapped(area.max)};
    const Vec2 corner = glm::min(Vec2(cornerPixels / m_PixelsPerUnit), outer.Size() / 2.0f);
    const Vec2 cuts[] = {outer.min, outer.min + corner, outer.max - corner, outer.max};
    // The two middle values are equal, so the strips between the corners repeat the sprite's
    // middle line.
    const Vec2 uvs[] = {entry->uv.min, entry->uv.At(Vec2(0.5f)), entry->uv.At(Vec2(0.5f)), entry->uv.max};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            AddQuad({{cuts[x].x, cuts[y].y}, {cuts[x + 1].x, cuts[y + 1].y}},
                    {{uvs[x].x, uvs[y].y}, {uvs[x + 1].x, uvs[y + 1].y}}, color, entry->page);
}

// The font must have a face, which is used unchecked when the glyph isn't in the atlas yet.
void Painter::DrawGlyph(Font& font, FontFace::Glyph glyph, Vec2 pen, float size, Color color) {
    const float pixelsPerEm = std::min(size * m_PixelsPerUnit, float(k_LargestPicture));
    const float unitsPerPixel = size / pixelsPerEm;
    const Vec2 origin = Snapped(pen);
    // At 12.3 pixels the size is stored as 49 quarters, so 12.25. A pen 0.3 pixels right of its
    // whole pixel gives round(0.9) = 1, a shift of a third. Without snapping the origin is the pen
    // and the shift 0.
    const Atlas::Key key{font.Identity(), glyph, std::max(1, RoundToInt(pixelsPerEm * k_SizeSteps)),
                         RoundToInt((pen.x - origin.x) * m_PixelsPerUnit * k_ShiftSteps)};
    const Atlas::Entry* entry = m_Atlas.Find(key);
    if (!entry)
        entry =
            m_Atlas.Add(key, font.Face()->Draw(glyph, float(key.size) / k_SizeSteps, float(key.shift) / k_ShiftSteps));
    // A space has an entry without width and needs no quad.
    if (entry && entry->pixels.Size().x > 0)
        AddQuad({origin + entry->pixels.min * unitsPerPixel, origin + entry->pixels.max * unitsPerPixel}, entry->uv,
                color, entry->page);
}

bool Painter::TryDrawPhoto(const Sprite& sprite, const Rect& area, Color color) {
    // Measured with the current place, so a sprite that is scaled up asks for its real height on
    // the screen.
    const Texture* texture = sprite.OwnTexture(area.Size().y * Length(Vec2(m_ToPixels[1])));
    if (texture)
        DrawTexture(*texture, area, color);
    return texture;
}

const Atlas::Entry* Painter::EntryFor(const Sprite& sprite, int pixelHeight) {
    // Keeps a wide sprite within a page: at an aspect of 4, a page of 2048 pixels allows a height
    // of 512.
    const int highest = std::min(k_LargestPicture, FloorToInt(m_Atlas.PageSide() / std::max(sprite.Aspect(), 1.0f)));
    // The version is part of the key, so a changed sprite gets a new picture instead of the stored
    // one.
    const Atlas::Key key{sprite.Identity(), sprite.Version(), std::min(pixelHeight, highest), 0};
    const Atlas::Entry* entry = m_Atlas.Find(key);
    return entry ? entry : m_Atlas.Add(key, sprite.Draw(key.size));
}

Vec2 Painter::Snapped(Vec2 point) const {
    const Vec2 pixel = ToPixels(point);
    // The step to the whole pixel is turned back into units: from 10.3 to 10 at 1.5 pixels per
    // unit is -0.2.
    return m_Snaps ? point + (glm::round(pixel) - pixel) / m_PixelsPerUnit : point;
}

void Painter::AddQuad(const Rect& area, const Rect& uv, Color color, const Texture* texture) {
    const auto corner = [&](Vec2 share) { return VertexAt(area.At(share), uv.At(share), color); };
    AddFan(std::array{corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})}, texture);
}

void Painter::AddFan(std::span<const OverlayVertex> corners, const Texture* texture) {
    if (!texture)
        texture = &FirstPage();
    // Only the last batch can be continued, because joining an earlier one would change what
    // covers what.
    if (m_Batches.empty() || m_Batches.back().texture != texture)
        m_Batches.push_back({texture, m_Vertices.size(), m_Indices.size()});
    // Indices count from the first vertex of their batch, not of the whole picture.
    const auto nextIndex = [&] { return uint32_t(m_Vertices.size() - m_Batches.back().firstVertex); };
    const uint32_t first = nextIndex();
    if (m_Cutter.IsIdle()) {
        m_Vertices.insert(m_Vertices.end(), corners.begin(), corners.end());
        // Four corners give 0 1 2 and 0 2 3, sharing two vertices.
        for (uint32_t i = 2; i < corners.size(); ++i)
            m_Indices.insert(m_Indices.end(), {first, first + i - 1, first + i});
        return;
    }
    for (size_t i = 2; i < corners.size(); ++i)
        m_Cutter.Cut({corners[0], corners[i - 1], corners[i]}, m_Vertices);
    // The cutter gives each triangle three vertices of its own, so the indices simply count on.
    for (uint32_t index = first; index < nextIndex(); ++index)
        m_Indices.push_back(index);
}

} // namespace engine
