/*
 * Splits a planted model into objects that can be knocked over one by one. The boxes around its
 * solid parts decide how many there are; then the faces go to the nearest box, and each part is
 * moved to its own foot and given its place in the world. Hull later measures the solid faces of
 * such a part.
 */
#include "tools/cook/land/Yielding.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

Bounds BoundsOf(const Face& face) {
    Bounds bounds;
    for (const Vec3& corner : face.corners)
        bounds.Include(corner);
    return bounds;
}

// Of the solid parts, where faces that touch are one.
std::vector<Bounds> HullsOf(const Shape& solid) {
    // A face may bridge several earlier hulls: they are taken out and merged into its own, which
    // grows while the list is searched.
    std::vector<Bounds> hulls;
    for (const Face& face : solid.faces) {
        Bounds hull = BoundsOf(face);
        std::erase_if(hulls, [&](const Bounds& other) {
            const bool isOne = other.Overlaps(hull);
            if (isOne)
                hull.Include(other);
            return isOne;
        });
        hulls.push_back(hull);
    }
    return hulls;
}

} // namespace

std::vector<Yielding> Yielding::PartsOf(const Planted& planted) {
    const ModelShelf::Model& model = *planted.model;
    const std::vector<Bounds> hulls = HullsOf(model.solid);
    std::vector<Yielding> parts(hulls.size());
    // Height plays no part, so a face high up a post still goes to that post.
    const auto nearestTo = [&](const Vec3& point) {
        return std::ranges::min_element(
                   hulls, {},
                   [&](const Bounds& hull) { return Distance(hull.Center() * Vec3(1, 0, 1), point * Vec3(1, 0, 1)); }) -
               hulls.begin();
    };
    const auto addAll = [&](const Shape& shape) {
        for (const Face& face : shape.faces)
            parts[size_t(nearestTo(face.Center()))].shape.Add(face);
    };
    addAll(model.drawn);
    // The drawn faces came from model.drawn, so only the unseen solid ones are added here.
    std::ranges::for_each(model.solid.faces, [&](const Face& face) {
        if (!face.drawn)
            parts[size_t(nearestTo(face.Center()))].shape.Add(face);
    });
    for (size_t i = 0; i < parts.size(); ++i) {
        Yielding& part = parts[i];
        const Vec3 foot = hulls[i].Center() * Vec3(1, 0, 1);
        // The shape moves back by its foot and the position forward by it, so the part stays where
        // it stood in the model.
        part.shape.Move([&](Vec3 corner) { return corner - foot; });
        part.model = model.recipe;
        // A lone part keeps the model's name; two parts of "gate" become "gate_part0" and
        // "gate_part1".
        part.mesh = parts.size() == 1 ? model.name : Format("{}_part{}", model.name, i);
        part.position = planted.ToWorld(foot);
        part.rotation =
            AngleAxis(std::atan2(planted.instance.sinYaw, planted.instance.cosYaw) * k_RadiansToDegrees, k_Up);
        part.scale = planted.instance.scale;
    }
    return parts;
}

// In the part's own space, before its scale, rotation and position.
Bounds Yielding::Hull() const {
    Bounds hull;
    for (const Face& face : shape.faces)
        if (face.IsSolid())
            hull.Include(BoundsOf(face));
    return hull;
}

} // namespace engine
