/*
 * Builds what is laid in pieces along a land: fences, bridges, rails, rows, the boundary, and the
 * plain floors and walls that go with them. Most methods take a straight piece from the shelf and
 * move each of its corners to the place on the road or ground that corresponds to it, so that the
 * piece bends with the land. Heights come from the relief where the road or the exact ground
 * counts, and from the ground mesh where a piece must sit on the finished triangles. Variants are
 * chosen by piece number or by seeded dice, so the same recipe gives the same land again.
 */
#include "tools/cook/land/Roadworks.h"

#include "engine/core/Text.h"
#include "engine/maths/Noise.h"
#include "tools/cook/models/Blocks.h"

namespace engine {

namespace {

// The sizes that the recipes "fence", "deck" and "trestle" are drawn for.
constexpr float k_FenceLength = 2.85f;
// Of the pieces 9 to 17, for example, 9 and 10 are left out, which opens a gap of 5.7 m.
constexpr int k_PiecesToGap = 9, k_PiecesInGap = 2;
constexpr float k_DeckLength = 3, k_DeckHalfWidth = 4;
constexpr float k_TrestleHeight = 4;
constexpr float k_PieceLength = 3; // of what is laid in rows

constexpr float k_FenceMargin = 2.1f, k_CourseFenceMargin = 1;
constexpr float k_DeckLift = 0.04f; // keeps the deck clear of the road's roughness where both overlap
constexpr float k_WallHeight = 14, k_WallPiece = 16;
constexpr float k_SteepestBoundary = 0.8f; // the cosine of 37 degrees
constexpr float k_BoundaryLength = 3, k_BoundaryInset = 0.8f;

Shape Whole(const ModelShelf::Model& model) {
    Shape shape = model.drawn;
    // The solid's drawn faces are skipped, since the drawn shape is taken to hold them already.
    std::ranges::copy_if(model.solid.faces, std::back_inserter(shape.faces),
                         [](const Face& face) { return !face.drawn; });
    return shape;
}

// The pieces of a wall hide each other's ends, in which whoever glances off it would catch.
void OpenEnd(Shape& piece, float sign) {
    constexpr float k_Inside = 1.4f; // of pieces that are 3 m long
    // This tests the piece's own coordinates, in which it ends at 1.5 m, so it must run before
    // Move. A drawn end stays visible and only loses its matter; one that isn't drawn is removed.
    std::erase_if(piece.faces, [&](Face& face) {
        const bool isEnd = face.IsSolid() && std::ranges::all_of(face.corners, [&](const Vec3& corner) {
                               return corner.z * sign > k_Inside;
                           });
        if (isEnd)
            face.matter = Matter::None;
        return isEnd && !face.drawn;
    });
}

} // namespace

Roadworks::Roadworks(const Relief& relief, const GroundMesh& ground, ModelShelf& shelf)
    : m_Relief(relief), m_Land(relief.Recipe()), m_Ground(ground), m_Shelf(shelf) {}

std::vector<Yielding> Roadworks::Fences(Stretch stretch) {
    std::vector<Yielding> fences;
    // Pieces are numbered from z = 0 and not from the stretch, so gaps and variants stay in place
    // whichever stretch is asked for.
    for (int piece = int(stretch.from / k_FenceLength) + 1;; ++piece) {
        const float middle = float(piece) * k_FenceLength;
        if (middle + k_FenceLength > stretch.to)
            return fences;
        const auto isHere = [&](Stretch fence) { return fence.Holds(middle); };
        const auto add = [&](const std::function<float(float)>& sideAt) {
            fences.push_back(Fence(piece, sideAt));
            // The name is given after the push, so the count starts at 1, and it is unique only
            // within one call.
            fences.back().mesh = Format("Fence_{}", fences.size());
        };
        // The gaps let a truck back that has broken through elsewhere, and has no run-up behind the fence.
        if (piece % k_PiecesToGap >= k_PiecesInGap && std::ranges::any_of(m_Land.fences, isHere))
            add([&](float z) { return m_Land.SectionAt(z).halfWidth + k_FenceMargin; });
        if (const auto& course = m_Land.course; course && std::ranges::any_of(course->fences, isHere))
            for (const float sign : {-1.0f, 1.0f})
                add([&](float z) { return course->plan.At(z) + sign * (course->halfWidth + k_CourseFenceMargin); });
    }
}

Yielding Roadworks::Fence(int piece, const std::function<float(float)>& sideAt) {
    // The foot sinks 4 cm into the ground, so that no light shows under it.
    const auto footAt = [&](float along) {
        const float z = float(piece) * k_FenceLength + along;
        return m_Relief.Ground(sideAt(z), z) - Vec3(0, 0.04f, 0);
    };
    Yielding fence;
    fence.model = "fence";
    fence.position = footAt(0);
    // The direction is that of the chord between the two ends, so the fence tilts with the slope
    // as well as turning with the road.
    fence.rotation = LookRotation(footAt(k_FenceLength / 2) - footAt(-k_FenceLength / 2));
    fence.shape = Whole(m_Shelf.Get("fence", int(Dice(piece, 0, m_Land.seed) * 3)));
    // Each corner is laid out in the world, upright over its own foot, and then taken back into
    // the fence's frame. Position and rotation thus put it exactly where it was laid, and
    // neighbours meet at their ends.
    fence.shape.Move([&](Vec3 corner) {
        return Inverse(fence.rotation) * (footAt(corner.z) + Vec3(corner.x, corner.y, 0) - fence.position);
    });
    return fence;
}

Shape Roadworks::Bridges(Stretch stretch) {
    Shape bridges;
    for (const Stretch& deck : m_Land.decks) {
        // The stretch that holds its middle builds the whole deck, even the part that reaches out
        // of the stretch.
        if (!stretch.Holds(deck.Middle()))
            continue;
        // The pieces are stretched or squeezed to fill the deck exactly: 20 m take 7 pieces of
        // 2.86 m.
        const int pieces = std::max(1, RoundToInt(deck.Length() / k_DeckLength));
        const float length = deck.Length() / float(pieces);
        for (int piece = 0; piece < pieces; ++piece) {
            const float start = deck.from + float(piece) * length;
            Shape planks = Whole(m_Shelf.Get("deck", piece % 3));
            OpenEnd(planks, -1); // the outermost too, for walls lead on to the railings
            OpenEnd(planks, 1);
            planks.Move([&](Vec3 corner) {
                // The drawn z from -1.5 to 1.5 becomes 0 to 1 of the piece's length, and x is
                // scaled to the road's width at that very z, so the edges of neighbouring pieces
                // coincide.
                const float z = start + (corner.z / k_DeckLength + 0.5f) * length;
                return m_Relief.Road(corner.x / k_DeckHalfWidth * DeckHalfWidth(z), z) +
                       Vec3(0, corner.y + k_DeckLift, 0);
            });
            bridges.Add(planks);
            // Every second piece has a trestle under its middle; a deck of a single piece has
            // none.
            if (piece % 2 == 1)
                AddTrestle(bridges, start + length / 2);
        }
    }
    return bridges;
}

Shape Roadworks::Rails(Stretch stretch) {
    constexpr float k_TrackLength = 3; // that the recipe "track" is drawn for
    Shape rails;
    const auto& railway = m_Land.railway;
    if (!railway || !stretch.Holds(railway->stretch.Middle()))
        return rails;
    // Track isn't stretched, so the last piece may run past the end: 10 m of railway take 4
    // pieces, or 12 m.
    const int pieces = CeilToInt(railway->stretch.Length() / k_TrackLength);
    for (int piece = 0; piece < pieces; ++piece) {
        Shape track = m_Shelf.Get("track", piece % 3).drawn;
        track.Move([&](Vec3 corner) {
            const float z = railway->stretch.from + (float(piece) + 0.5f) * k_TrackLength + corner.z;
            // The x of a corner is added without turning it, so in a bend the track is sheared and
            // its pieces still join.
            return m_Relief.Ground(railway->plan.At(z), z) + Vec3(corner.x, corner.y, 0);
        });
        rails.Add(track);
    }
    return rails;
}

// Rows are given as (side, z). Every piece is decided by its own middle, so a long row is shared
// out among stretches, and each piece is either soft or not.
std::vector<Roadworks::Piece> Roadworks::PiecesOfRows(Stretch stretch, bool areSoft) {
    std::vector<Piece> pieces;
    for (const LandRecipe::Row& row : m_Land.rows) {
        const Vec2 from = row.from, way = row.to - row.from;
        const int count = std::max(1, RoundToInt(glm::length(way) / k_PieceLength));
        for (int piece = 0; piece < count; ++piece) {
            // It captures by copy because the piece keeps it after this loop's variables are gone.
            // A row of 10 m has 3 pieces, and along from -1.5 to 1.5 covers one third of it.
            const auto line = [=](float along) {
                return from + way * ((float(piece) + 0.5f + along / k_PieceLength) / float(count));
            };
            // The dice depend on the row's start and the piece's number, not on the stretch.
            // Different purposes make the choice of recipe independent of that of the variant.
            const auto pick = [&](size_t choices, int purpose) {
                return size_t(Dice(piece, RoundToInt(from.x + from.y), m_Land.seed + purpose) * float(choices));
            };
            const std::string& recipe = row.models[pick(row.models.size(), 70)];
            // The vector to the right points to higher sides for a row that runs along +z. A row
            // needs two different ends, or it has no direction.
            if (stretch.Holds(line(0).y) && m_Land.soft.contains(recipe) == areSoft)
                pieces.push_back({m_Shelf.Get(recipe, int(pick(3, 71))), line, glm::normalize(Vec2(way.y, -way.x))});
        }
    }
    return pieces;
}

// The place is (side, z). Off the mesh the height is that of a default Spot.
float Roadworks::HeightAt(Vec2 place) const {
    return m_Ground.At(m_Relief.X(place.x, place.y), place.y).value_or(GroundMesh::Spot{}).height;
}

// Whether another one begins where this one ends, in about the same direction.
bool Roadworks::GoesOn(const Piece& piece, float sign, std::span<const Piece> pieces) {
    constexpr float k_Gap = 0.25f, k_Straight = 0.8f;
    const Vec2 end = piece.line(sign * k_PieceLength / 2);
    return std::ranges::any_of(pieces, [&](const Piece& next) {
        // The piece is told from the others by its address, so it must itself be an element of the
        // span. Pieces of other rows count too, as long as they turn by less than about 37
        // degrees.
        return &next != &piece && glm::distance(next.line(-sign * k_PieceLength / 2), end) < k_Gap &&
               glm::dot(next.right, piece.right) > k_Straight;
    });
}

Shape Roadworks::Rows(Stretch stretch) {
    Shape rows;
    const std::vector<Piece> pieces = PiecesOfRows(stretch, false);
    for (const Piece& piece : pieces) {
        Shape laid = Whole(piece.model);
        // Only ends that meet another piece are opened; the free ends of a row stay solid.
        for (const float sign : {-1.0f, 1.0f})
            if (GoesOn(piece, sign, pieces))
                OpenEnd(laid, sign);
        laid.Move([&](Vec3 corner) { // it follows the ground along the row, and stays level across it
            const Vec2 foot = piece.line(corner.z), place = foot + piece.right * corner.x;
            return Vec3(m_Relief.X(place.x, place.y), HeightAt(foot) + corner.y, place.y);
        });
        rows.Add(laid);
    }
    return rows;
}

std::vector<Planted> Roadworks::SoftRows(Stretch stretch) {
    std::vector<Planted> rows;
    for (const Piece& piece : PiecesOfRows(stretch, true)) {
        const Vec2 foot = piece.line(0), ahead = piece.line(1);
        // The direction is taken between two points in the world, since side and x differ where
        // the road runs aslant. The model is placed whole and isn't bent.
        const Vec2 way =
            glm::normalize(Vec2(m_Relief.X(ahead.x, ahead.y) - m_Relief.X(foot.x, foot.y), ahead.y - foot.y));
        rows.push_back({&piece.model, {{m_Relief.X(foot.x, foot.y), HeightAt(foot), foot.y}, 1, way.x, way.y, 1}});
    }
    return rows;
}

Shape Roadworks::Boundary(Stretch stretch) {
    Shape boundary;
    int pieces = 0;
    const auto addPiece = [&](float side, float z, bool isAcross) {
        const std::optional<GroundMesh::Spot> middle = m_Ground.At(m_Relief.X(side, z), z);
        // Rivers and cliffs are boundary enough.
        if (!stretch.Holds(z) || !middle || middle->upness < k_SteepestBoundary ||
            middle->height < m_Relief.WaterLevel(side, z) + 0.2f)
            return;
        // The number goes up only for pieces that are really built, so the variants still
        // alternate after a gap.
        Shape piece = m_Shelf.Get("boundary", ++pieces % 3).drawn;
        piece.Move([&](Vec3 corner) {
            // Across the land the piece is given a quarter turn, its length running along the
            // sides instead of z.
            const float cornerZ = z + (isAcross ? -corner.x : corner.z);
            const float x = m_Relief.X(side + (isAcross ? corner.z : corner.x), cornerZ);
            // A corner that hangs over the mesh's edge takes the height of the piece's middle.
            return Vec3(x, m_Ground.At(x, cornerZ).value_or(*middle).height + corner.y, cornerZ);
        });
        boundary.Add(piece);
    };
    const Stretch sides = k_ReachableSides, bounds = m_Land.bounds;
    for (float z = bounds.from + k_BoundaryLength / 2; z < bounds.to; z += k_BoundaryLength) {
        addPiece(sides.from + k_BoundaryInset, z, false);
        addPiece(sides.to - k_BoundaryInset, z, false);
    }
    for (float side = sides.from + k_BoundaryLength / 2; side < sides.to; side += k_BoundaryLength) {
        addPiece(side, bounds.from + k_BoundaryInset, true);
        addPiece(side, bounds.to - k_BoundaryInset, true);
    }
    return boundary;
}

Shape Roadworks::BridgeFloors() const {
    Shape floors;
    for (const Stretch& deck : m_Land.decks) {
        // A metre beyond either end the floor has dipped into the road, so that wheels meet no step.
        const auto edge = [&](float sign, float z) {
            return m_Relief.Road(sign * DeckHalfWidth(z), z) + Vec3(0, deck.Holds(z) ? k_DeckLift : -k_DeckLift, 0);
        };
        // For a deck from 100 on, the first strip climbs from 4 cm below the road at 99 to 4 cm
        // above it at 100.
        for (float z = deck.from - 1; z < deck.to + 1; ++z)
            floors.AddQuad(edge(-1, z), edge(-1, z + 1), edge(1, z + 1), edge(1, z));
    }
    return floors;
}

Shape Roadworks::Walls() const {
    Shape walls;
    const auto addWall = [&](Stretch sides, Stretch along) {
        Shape wall = blocks::Box({1, 1, 1}, 0);
        wall.Move([&](Vec3 corner) {
            // The box serves only as a template: the signs of its corners choose the ends, and
            // each corner stands on the ground at its own place, so the wall follows the land.
            const Vec3 foot =
                m_Relief.Ground(corner.x < 0 ? sides.from : sides.to, corner.z < 0 ? along.from : along.to);
            return foot + Vec3(0, (2 * corner.y - 1) * k_WallHeight, 0);
        });
        for (Face& face : wall.faces)
            face.matter = Matter::Stone; // as the boundary before them
        walls.Add(wall);
    };
    const Stretch sides = k_ReachableSides, bounds = m_Land.bounds;
    for (float z = bounds.from; z < bounds.to; z += k_WallPiece) {
        // The walls are 2 m thick and stand wholly outside the reachable sides, while the boundary
        // lies 0.8 m inside them.
        addWall({sides.from - 2, sides.from}, {z, z + k_WallPiece});
        addWall({sides.to, sides.to + 2}, {z, z + k_WallPiece});
    }
    for (float side = sides.from; side < sides.to; side += k_WallPiece) {
        addWall({side, side + k_WallPiece}, {bounds.from - 2, bounds.from});
        addWall({side, side + k_WallPiece}, {bounds.to, bounds.to + 2});
    }
    return walls;
}

// Planks, floors and trestles all use this width, so their edges line up. It lies within the
// verge, so the road's bank goes on to the deck's edge.
float Roadworks::DeckHalfWidth(float z) const {
    return m_Land.SectionAt(z).halfWidth + 0.5f;
}

// Storey under storey, down into the ground.
void Roadworks::AddTrestle(Shape& bridge, float z) {
    const Vec3 top = m_Relief.Road(0, z);
    // The lower of the two edges counts, so that on a slope both legs reach the ground.
    float floor = top.y;
    for (const float sign : {-1.0f, 1.0f})
        floor =
            std::min(floor, m_Ground.At(m_Relief.X(sign * DeckHalfWidth(z), z), z).value_or(GroundMesh::Spot{}).height);
    // With the road at 10 and the ground at 1, storeys start at depths 0, 4 and 8 and reach down
    // to -2. Where the ground isn't below the road there are none.
    for (float depth = 0; top.y - depth > floor; depth += k_TrestleHeight) {
        Shape storey = m_Shelf.Get("trestle").drawn;
        if (depth == 0)
            storey.Add(m_Shelf.Get("strut").drawn);
        storey.Move([&](Vec3 corner) {
            // The splay depends on the depth below the road and not on the storey, so the legs run
            // on in one line: 12 m down they stand 1.3 times as wide.
            const float below = depth - corner.y, splay = 1 + 0.025f * below;
            return m_Relief.Road(corner.x / k_DeckHalfWidth * DeckHalfWidth(z) * splay, z + corner.z) -
                   Vec3(0, below, 0);
        });
        bridge.Add(storey);
    }
}

} // namespace engine
