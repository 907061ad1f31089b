#include "engine/canvas/Image.h"

#include "engine/canvas/Painter.h"

namespace engine {

DESCRIBE(Image) {
    BASE(Graphic);
    FIELD(sprite);
    FIELD(cornerSize);
}

void Image::Paint(Painter& painter, const Rect& area) {
    const Vec2 size = area.Size();
    if (size.x <= 0 || size.y <= 0)
        return;
    if (!sprite)
        painter.Fill(area, color);
    else if (cornerSize > 0)
        painter.DrawSliced(*sprite, area, std::min({cornerSize, size.x / 2, size.y / 2}), color);
    else
        painter.DrawSprite(*sprite, area.At(Vec2(0.5f)), std::min(size.y, size.x / sprite->Aspect()), color);
}

} // namespace engine
