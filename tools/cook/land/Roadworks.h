// What is built along a land's road and bends with it: fences, bridges, rails, rows of crops, and the walls around it.
#pragma once

#include "tools/cook/land/GroundMesh.h"
#include "tools/cook/land/Yielding.h"

namespace engine {

class Roadworks {
public:
    static constexpr Stretch k_ReachableSides{-54, 62};
    static constexpr float k_RailHeight = 0.1f; // of their top above the ground

    Roadworks(const Relief& relief, const GroundMesh& ground, ModelShelf& shelf);

    std::vector<Yielding> Fences(Stretch stretch);
    // These three hold drawn and solid faces.
    Shape Bridges(Stretch stretch);
    Shape Boundary(Stretch stretch); // on dry land, just inside the unseen walls
    Shape Rows(Stretch stretch);
    std::vector<Planted> SoftRows(Stretch stretch); // those of models that lie down
    Shape Rails(Stretch stretch);                   // only seen
    // What wheels roll on: smooth, whatever the planks look like.
    Shape BridgeFloors() const;
    Shape Walls() const; // unseen, and too high to jump

private:
    // A row's model, where it lies: the line gives side and z for metres from its middle.
    struct Piece {
        const ModelShelf::Model& model;
        std::function<Vec2(float)> line;
        Vec2 right;
    };
    std::vector<Piece> PiecesOfRows(Stretch stretch, bool areSoft);
    static bool GoesOn(const Piece& piece, float sign, std::span<const Piece> pieces);
    float HeightAt(Vec2 place) const;
    Yielding Fence(int piece, const std::function<float(float)>& sideAt); // the side for a z
    float DeckHalfWidth(float z) const;
    void AddTrestle(Shape& bridge, float z);

    const Relief& m_Relief;
    const LandRecipe& m_Land;
    const GroundMesh& m_Ground;
    ModelShelf& m_Shelf;
};

} // namespace engine
