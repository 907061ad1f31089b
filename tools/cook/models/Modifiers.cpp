/*
 * Reads the changes that a recipe line asks for and applies them to a shape. The constructor takes
 * its keys off the line; Apply bends, roughens and shades in the block's own space, then scales,
 * turns and places it, and makes the copies last. So a ramp follows the height from before the
 * turn, and all copies share one pattern of noise and shade.
 */
#include "tools/cook/models/Modifiers.h"

#include "engine/maths/Noise.h"

namespace engine {

namespace {

constexpr float k_Underside = -0.5f; // the y of a normal; the camera looks down too steeply for such a face

// Beyond `rule.y` on the axis, x shrinks by `rule.x` a metre. The faces are cut there, so that they fold, not warp.
void Narrow(Shape& shape, int axis, Vec2 rule) {
    // With rule (0.25, 1) on y, a corner at x 2, y 3 is 2 m beyond the cut, so its x becomes 2 *
    // (1 - 0.5) = 1. At the cut itself the factor is 1, so the two parts still meet.
    const Shape unchanged = shape.CutOff([&](Vec3 corner) { return corner[axis] - rule.y; });
    shape.Move(
        [&](Vec3 corner) { return Vec3(corner.x * (1 - rule.x * (corner[axis] - rule.y)), corner.y, corner.z); });
    shape.Add(unchanged);
}

Matter TakeMatter(BlockLine& line, std::string_view key) {
    const std::optional<std::string> name = line.TakeWord(key);
    if (!name)
        return Matter::None;
    const auto found = std::ranges::find(k_MatterNames, name->empty() ? "wood" : *name);
    if (found == k_MatterNames.end())
        line.Source().Fail("\"" + *name + "\" is nothing that a thing can be made of");
    // The place in the list is the enum's value, so k_MatterNames and Matter must keep the same
    // order.
    return Matter(found - k_MatterNames.begin());
}

} // namespace

Modifiers::Modifiers(BlockLine& line)
    : m_Lean(line.TakeVec2("lean")), m_Nose(line.TakeVec2("nose")), m_Taper(line.TakeVec2("taper")),
      m_Ramp(line.TakeVec2("ramp")), m_Roughness(line.TakeNumber("rough", 0)), m_Jitter(line.TakeNumber("jit", -1)),
      m_Scale(line.TakeVec3("scale").value_or(Vec3(1))), m_Turn(line.TakeVec3("turn").value_or(Vec3(0))),
      m_At(line.TakeVec3("at").value_or(Vec3(0))), m_Row(line.TakeNumbers("row", 4, 4)),
      m_Ring(line.TakeCount("ring", 1, 1, 360)), m_Mirrored(line.TakeFlag("mir")), m_Solid(TakeMatter(line, "solid")),
      m_Hull(TakeMatter(line, "hull")), m_Open(line.TakeFlag("open")) {}

Shape Modifiers::Apply(Shape shape, float usualJitter, int seed) const {
    Bend(shape);
    Roughen(shape, seed);
    Shade(shape, m_Jitter < 0 ? usualJitter : m_Jitter, seed);
    shape.Move([&](Vec3 corner) { return FromEuler(m_Turn) * (corner * m_Scale) + m_At; });
    // An odd number of negative scales mirrors the shape, which turns its faces inwards; two of
    // them only make a half turn.
    if (m_Scale.x * m_Scale.y * m_Scale.z < 0)
        shape.TurnInsideOut();
    // Comes after the turn, since that decides which faces look down.
    if (m_Open)
        shape.TakeIf([](const Face& face) { return Normalized(face.Cross()).y < k_Underside; });
    for (Face& face : shape.faces) {
        // None is the lowest value, so the matter that is given wins. If neither is, faces of a
        // used recipe keep theirs. A hull is solid but unseen.
        if (const Matter matter = std::max(m_Solid, m_Hull); matter != Matter::None)
            face.matter = matter;
        face.drawn = face.drawn && m_Hull == Matter::None;
    }
    return Repeat(std::move(shape));
}

void Modifiers::Bend(Shape& shape) const {
    if (m_Lean)
        Narrow(shape, 1, *m_Lean);
    if (m_Nose)
        Narrow(shape, 2, *m_Nose);
    // Widths go from 1 at y 0 to the taper at the top: with top 2 and taper 0.5, the factor at y 1
    // is 0.75. A shape with nothing above 0 has top 0 and is left alone, as that would divide by
    // 0.
    if (const float top = shape.Top(); m_Taper && top > 0)
        shape.Move(
            [&](Vec3 corner) { return corner * glm::mix(Vec3(1), Vec3(m_Taper->x, 1, m_Taper->y), corner.y / top); });
}

void Modifiers::Roughen(Shape& shape, int seed) const {
    if (m_Roughness == 0)
        return;
    shape.Move([&](Vec3 corner) {
        // Corners in one place move alike, so nothing tears. The odd scale keeps round numbers off the cells' borders.
        const Vec3i cell(glm::round(corner * 317.13f));
        const auto shift = [&](int axis) { return SignedDice(cell.x + 7919 * axis, cell.y, cell.z + 131 * seed); };
        return corner + m_Roughness * Vec3(shift(0), shift(1), shift(2));
    });
}

void Modifiers::Shade(Shape& shape, float jitter, int seed) const {
    if (shape.faces.empty())
        return;
    const auto height = [](const Face& face) { return face.Center().y; };
    const auto [lowest, highest] = std::ranges::minmax(shape.faces, {}, height);
    // Keeps a level shape from dividing by 0; its faces get the ramp's first number.
    const float span = std::max(height(highest) - height(lowest), 1e-6f);
    int index = 0;
    for (Face& face : shape.faces) {
        if (m_Ramp)
            face.paint.shade *= LerpUnclamped(m_Ramp->x, m_Ramp->y, (height(face) - height(lowest)) / span);
        face.paint.shade *= 1 + jitter * SignedDice(++index, 1, seed);
    }
}

Shape Modifiers::Repeat(Shape shape) const {
    const auto addCopies = [&](int count, const std::function<Vec3(Vec3, float)>& place) {
        const Shape original = shape;
        for (int i = 1; i < count; ++i) {
            Shape copy = original;
            copy.Move([&](Vec3 corner) { return place(corner, float(i)); });
            shape.Add(copy);
        }
    };
    if (!m_Row.empty())
        addCopies(int(m_Row[0]), [&](Vec3 corner, float i) { return corner + i * Vec3(m_Row[1], m_Row[2], m_Row[3]); });
    // Works on the result of the row, as the mirror does on both: a row of 3 in a ring of 4,
    // mirrored, makes 24 pieces. The count includes the original, so a ring of 4 adds turns of 90,
    // 180 and 270 degrees.
    addCopies(m_Ring, [&](Vec3 corner, float i) { return FromEuler(0, 360 * i / float(m_Ring), 0) * corner; });
    if (m_Mirrored) {
        Shape image = shape;
        image.Move([](Vec3 corner) { return corner * Vec3(-1, 1, 1); });
        image.TurnInsideOut();
        shape.Add(image);
    }
    return shape;
}

} // namespace engine
