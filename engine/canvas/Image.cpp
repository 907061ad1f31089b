/*
 * Paints an image by choosing one way to draw its whole rectangle and limiting that with cuts. The
 * fill is the outer cut, and each triangle of the mesh is a further cut within it, so they end in
 * reverse order. The picture is therefore never distorted by a fill or a mesh, only trimmed.
 */
#include "engine/canvas/Image.h"

#include "engine/canvas/Painter.h"

namespace engine {

DESCRIBE(Image) {
    BASE(Graphic);
    FIELD(sprite);
    FIELD(texture);
    FIELD(fit);
    FIELD(cornerSize);
    FIELD(turnsWhenMirrored);
    FIELD(mesh);
    FIELD(fill);
    FIELD(fillAmount);
    FIELD(fillReversed);
    FIELD(fillStartAngle);
    FIELD(fillArc);
}

void Image::Paint(Painter& painter, const Rect& area) {
    // Written as !(fillAmount > 0), the test also catches a NaN.
    if (area.Size().x <= 0 || area.Size().y <= 0 || color.a <= 0 || (fill != ImageFill::None && !(fillAmount > 0)))
        return;
    if (turnsWhenMirrored && painter.IsMirrored())
        painter.TurnAbout(area.Center().x);
    if (fill != ImageFill::None)
        BeginFill(painter, area);
    if (mesh.empty())
        PaintWhole(painter, area);
    // Corners left over after the last full three are ignored, so a mesh of one or two draws
    // nothing.
    for (size_t i = 0; i + 2 < mesh.size(); i += 3) {
        painter.BeginCut(std::array{area.At(mesh[i]), area.At(mesh[i + 1]), area.At(mesh[i + 2])});
        PaintWhole(painter, area);
        painter.EndCut();
    }
    if (fill != ImageFill::None)
        painter.EndCut();
}

void Image::BeginFill(Painter& painter, const Rect& area) const {
    const float amount = Clamp01(fillAmount);
    if (fill != ImageFill::Radial) {
        const int axis = fill == ImageFill::Vertical;
        // Mirroring reverses a horizontal fill, and a reversed one then runs the usual way again.
        const bool isReversed = fillReversed != (axis == 0 && painter.IsMirrored());
        Rect shown{Vec2(-0.5f), Vec2(1.5f)}; // wider than the image, whose edges lie on whole pixels
        // An amount of 0.3 shows shares up to 0.3, or from 0.7 when reversed. A full one keeps the
        // wide cut.
        if (amount < 1)
            (isReversed ? shown.min : shown.max)[axis] = isReversed ? 1 - amount : amount;
        painter.BeginCut(Rect{area.At(shown.min), area.At(shown.max)}.Corners());
        return;
    }
    // An outline must be convex, so of more than half a turn the rest is cut out.
    const float arc = std::min(amount * fillArc, 360.0f);
    // An arc of 270 becomes a hole of 90 the other way round. A full 360 gives a sweep of 0, and
    // thus a flat hole that removes nothing.
    const float sweep = (arc > 180 ? arc - 360 : arc) * (fillReversed ? -1 : 1);
    const auto rim = [&](float share) {
        const float angle = (fillStartAngle + sweep * share) * k_DegreesToRadians;
        // The radius is the full diagonal. Rim points are at most 90 degrees apart, so even the
        // middle of their chord, at 0.7 of the radius, lies outside the image.
        return area.Center() + Length(area.Size()) * Vec2(std::sin(angle), std::cos(angle));
    };
    painter.BeginCut(std::array{area.Center(), rim(0), rim(0.5f), rim(1)}, arc > 180);
}

void Image::PaintWhole(Painter& painter, const Rect& area) const {
    const Vec2 size = area.Size();
    if (texture)
        painter.DrawTexture(*texture, area, color);
    else if (!sprite)
        painter.Fill(area, color);
    else if (cornerSize > 0)
        painter.DrawSliced(*sprite, area, std::min({cornerSize, size.x / 2, size.y / 2}), color);
    else if (fit == ImageFit::Stretch)
        painter.DrawStretched(*sprite, area, color);
    else if (fit == ImageFit::Tile)
        PaintTiles(painter, area);
    else
        painter.DrawSprite(*sprite, area.Center(), std::min(size.y, size.x / sprite->Aspect()), color);
}

void Image::PaintTiles(Painter& painter, const Rect& area) const {
    // The lower limit of one unit keeps the number of tiles bounded. An area of 100 x 20 with an
    // aspect of 1.5 takes tiles at 0, 30, 60 and 90.
    const float width = std::max(1.0f, area.Size().y * sprite->Aspect());
    // Trims the last tile at the side; the extra unit above and below spares edges that were moved
    // to whole pixels.
    painter.BeginCut(area.Grown({.top = 1, .bottom = 1}).Corners());
    for (float left = area.min.x; left < area.max.x; left += width)
        painter.DrawStretched(*sprite, {{left, area.min.y}, {left + width, area.max.y}}, color);
    painter.EndCut();
}

} // namespace engine
