/*
 * Answers how two placed shapes touch, overlap or run into each other. Spheres and sweeps are
 * moved into a shape's own space and handled there in closed form. Everything else is broken into
 * convex pieces by AnyPiece, a mesh into its near triangles, and each pair of pieces goes to the
 * library's distance search in Separate. Touches stops at the first overlap, while Penetration and
 * Cast go through all pieces and keep the deepest or the earliest.
 */
#include "engine/physics/shapes/PlacedShape.h"

#include "engine/physics/shapes/NearTriangles.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

namespace engine::physics {
namespace {

// Only borrows its shape, so it must not outlive it; a triangle's shape lasts just for one call of
// the test. The transform is its own, which lets Advance move it.
struct Piece {
    const btConvexShape& shape;
    btTransform transform;
};

// The shape must be convex, as a mesh has no library shape to point to.
Piece PieceOf(const PlacedShape& convex) {
    return {*convex.shape.Convex(), ToBullet(convex.pose)};
}

std::optional<Separation> Separate(const Piece& first, const Piece& second) {
    btVoronoiSimplexSolver simplex;
    btGjkEpaPenetrationDepthSolver penetration;
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = first.transform;
    input.m_transformB = second.transform;
    btPointCollector result;
    // The simplex search finds the gap between separate shapes, and the penetration solver takes
    // over when they overlap and makes the distance negative.
    btGjkPairDetector(&first.shape, &second.shape, &simplex, &penetration).getClosestPoints(input, result, nullptr);
    if (!result.m_hasResult)
        return std::nullopt;
    return Separation{result.m_distance, FromBullet(result.m_normalOnBInWorld), FromBullet(result.m_pointInWorld)};
}

// Conservative advancement: no hit can lie before the plane that separates the two.
std::optional<Separation> Advance(Piece mover, const Vec3& direction, float distance, const Piece& obstacle) {
    constexpr float k_Arrived = 1e-3f;
    constexpr int k_MostRounds = 32;
    const btVector3 start = mover.transform.getOrigin();
    std::optional<Separation> gap = Separate(mover, obstacle);
    if (!gap || gap->distance <= 0.0f)
        return std::nullopt;
    float way = 0.0f;
    for (int round = 0; round < k_MostRounds; ++round) {
        // The part of each metre that closes the gap. With a gap of 1 and an approach of 0.5 the
        // mover can go 2 metres before it reaches the plane; near 0 or below, it slides past or
        // leaves.
        const float approach = -Dot(gap->normal, direction);
        if (approach < 1e-5f || way + gap->distance / approach > distance)
            return std::nullopt;
        way += gap->distance / approach;
        // Checked after the step, so the last millimetre is still counted in the way.
        if (gap->distance < k_Arrived)
            break;
        // Set from the start each time, so that rounding does not add up over the rounds.
        mover.transform.setOrigin(start + ToBullet(direction * way));
        const std::optional<Separation> next = Separate(mover, obstacle);
        if (!next)
            break;
        gap = next;
    }
    // The distance is now the way travelled, no longer the gap.
    return Separation{way, gap->normal, gap->point};
}

// Asks the test about each convex piece of the other shape that the first can reach, until it answers true.
template <class Test>
bool AnyPiece(const PlacedShape& convex, const Vec3& way, const PlacedShape& other, Test&& test) {
    if (other.shape.Convex())
        return test(PieceOf(other));
    // The triangles get no margin of their own, so the one passed here is that of the convex
    // shape.
    return AnyTriangleNear(convex, way, k_ShapeMargin, other, [&](const Triangle& triangle) {
        const BulletTriangle piece(triangle, other.pose);
        return test(Piece{piece.shape, piece.transform});
    });
}

// Whether the other's box, seen along the axes of this one's, overlaps it.
bool BoxesMeet(const PlacedShape& one, const PlacedShape& other) {
    // Tests only the axes of the first box, so callers ask both ways round. A false proves the
    // shapes apart, a true proves nothing.
    return one.shape.Extent().Overlaps(one.pose.ToLocal(other.pose).ToWorld(other.shape.Extent()));
}

bool HoldsPointOf(const PlacedShape& one, const PlacedShape& other) {
    return one.Touches(other.pose.ToWorld(other.shape.InnerPoint()), 0.0f);
}

} // namespace

bool PlacedShape::Meet(SphereSweep& sweep) const {
    // A pose has no scale, so lengths are the same in both spaces and the shortened distance can
    // be copied back. On a miss the caller's sweep stays as it was.
    SphereSweep local{pose.ToLocal(sweep.origin), pose.DirectionToLocal(sweep.direction), sweep.radius, sweep.distance};
    if (!shape.Meet(local))
        return false;
    sweep.distance = local.distance;
    sweep.normal = pose.rotation * local.normal;
    return true;
}

bool PlacedShape::Touches(const PlacedShape& other) const {
    if (shape.SphereRadius() > 0.0f)
        return other.Touches(pose.position, shape.SphereRadius());
    if (other.shape.SphereRadius() > 0.0f)
        return Touches(other.pose.position, other.shape.SphereRadius());
    // Swaps the two so that the convex one leads. Two meshes end here with false, which also keeps
    // the swap from repeating.
    if (!shape.Convex())
        return other.shape.Convex() && other.Touches(*this);
    if (other.shape.Convex()) {
        // A small thing well inside a large volume, or well beside it, is the common case.
        const bool larger = Length(shape.Extent().Size()) > Length(other.shape.Extent().Size());
        // The larger is asked for the smaller's inner point, as the reverse would seldom succeed.
        if (larger ? HoldsPointOf(*this, other) : HoldsPointOf(other, *this))
            return true;
        if (!BoxesMeet(*this, other) || !BoxesMeet(other, *this))
            return false;
    }
    return AnyPiece(*this, Vec3(0.0f), other, [&](const Piece& piece) {
        const std::optional<Separation> gap = Separate(PieceOf(*this), piece);
        return gap && gap->distance <= 0.0f;
    });
}

std::optional<Separation> PlacedShape::Penetration(const PlacedShape& other) const {
    std::optional<Separation> deepest;
    if (shape.Convex()) {
        AnyPiece(*this, Vec3(0.0f), other, [&](const Piece& piece) {
            const std::optional<Separation> gap = Separate(PieceOf(*this), piece);
            // Starts from 0, so a mere gap is never taken. Depths of -0.01, -0.03 and -0.02 leave
            // -0.03.
            if (gap && gap->distance < (deepest ? deepest->distance : 0.0f))
                deepest = gap;
            return false;
        });
    } else if (other.shape.Convex()) {
        // The answer comes back seen from the other side. Its point lies on this shape, so it is
        // moved along the normal by the negative distance onto the other, and the normal is turned
        // round.
        if (const std::optional<Separation> seen = other.Penetration(*this))
            deepest = {seen->distance, -seen->normal, seen->point + seen->normal * seen->distance};
    }
    return deepest;
}

std::optional<Separation> PlacedShape::Cast(const Vec3& direction, float distance, const PlacedShape& other) const {
    std::optional<Separation> first;
    AnyPiece(*this, direction * distance, other, [&](const Piece& piece) {
        // The nearest hit so far becomes the limit, so later pieces give up as soon as they cannot
        // come before it.
        if (const auto hit = Advance(PieceOf(*this), direction, first ? first->distance : distance, piece))
            first = hit;
        return false;
    });
    return first;
}

} // namespace engine::physics
