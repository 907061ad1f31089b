// An icon, a plate, a picture, or with none of them a plain area of colour. A clear one only takes the pointer.
#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

namespace engine {

class Texture;

// How a sprite that is not sliced lies in the rectangle: as large as fits, pulled to its sides, or repeated in a row.
enum class ImageFit { Contain, Stretch, Tile };
DESCRIBE_ENUM(ImageFit, Contain, Stretch, Tile)
enum class ImageFill { None, Horizontal, Vertical, Radial };
DESCRIBE_ENUM(ImageFill, None, Horizontal, Vertical, Radial)

class Image : public Graphic {
    DESCRIBED(Image)

    Image() { isPointerTarget = true; }
    void Paint(Painter& painter, const Rect& area) override;

    Ref<Sprite> sprite;
    Ref<Texture> texture; // in place of a sprite, such as a camera's target; always stretched
    ImageFit fit = ImageFit::Contain;
    // Above 0 the sprite is sliced: its quarters become corners of this size, at most half of the shorter side, and
    // its middle lines are stretched between them.
    float cornerSize = 0;
    bool turnsWhenMirrored = false; // for a sprite that points the way of reading
    // Corners of triangles, three for each, in shares of the rectangle. If there are any, only these are drawn.
    std::vector<Vec2> mesh;

    // Shows only a share: from where one begins to read, from below or clockwise; reversed, the other way.
    ImageFill fill = ImageFill::None;
    float fillAmount = 1;
    bool fillReversed = false;
    float fillStartAngle = 0; // degrees clockwise from the top
    float fillArc = 360;      // degrees at the amount 1

private:
    void BeginFill(Painter& painter, const Rect& area) const;
    void PaintWhole(Painter& painter, const Rect& area) const;
    void PaintTiles(Painter& painter, const Rect& area) const;
};

} // namespace engine
