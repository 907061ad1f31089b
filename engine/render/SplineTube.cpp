/*
 * Builds a tube around a spline from segments + 1 rings of vertices, then joins neighbouring rings
 * with two triangles for each side.
 */
#include "engine/render/SplineTube.h"

#include "engine/render/Mesh.h"
#include "engine/scene/SplineContainer.h"

namespace engine {

DESCRIBE(SplineTube) {
    BASE(Drawable);
    FIELD(radius);
    FIELD(sides);
    FIELD(segments);
}

SplineTube::SplineTube() : m_Tube(std::make_unique<Mesh>()) {}
SplineTube::~SplineTube() = default;

void SplineTube::Rebuild() {
    m_Tube->Clear();
    // Stays so if the return below is taken, so an old tube doesn't linger.
    mesh = nullptr;
    const Ref<SplineContainer> container = Get<SplineContainer>();
    if (!container || container->Count() == 0 || container->Local().Knots().size() < 2)
        return;

    const Spline& spline = container->Local();
    for (int ring = 0; ring <= segments; ++ring) {
        const float t = float(ring) / float(segments);
        const Vec3 middle = spline.Point(t), along = spline.Tangent(t), up = spline.Up(t);
        for (int side = 0; side < sides; ++side) {
            // Turning the spline's up about its tangent gives a unit circle's direction, which
            // also serves as the normal.
            const Vec3 outward = AngleAxis(360.0f * float(side) / float(sides), along) * up;
            m_Tube->AddVertex(middle + outward * radius, outward, {});
        }
    }
    for (int corner = 0; corner < segments * sides; ++corner) {
        // The next corner of the same ring, where the last wraps to the first: with 5 sides,
        // corner 9 gives 9 - 4 + 0 = 5. Adding sides reaches the same corner one ring on.
        const int beside = corner - corner % sides + (corner + 1) % sides;
        m_Tube->AddTriangle(beside, beside + sides, corner);
        m_Tube->AddTriangle(beside + sides, corner + sides, corner);
    }
    mesh = m_Tube.get();
}

} // namespace engine
