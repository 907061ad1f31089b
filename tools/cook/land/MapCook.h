// Draws a land's map from its recipe: coarse facets of ground and water, the road, and woods and buildings that stand
// up as in a picture book. World +z runs to the right and +x down.
#pragma once

#include "engine/content/PhotoData.h"
#include "tools/cook/land/ModelShelf.h"
#include "tools/cook/land/Relief.h"

namespace engine {

class MapCook {
public:
    // The recipe must have a map, and outlast this.
    MapCook(const LandRecipe& recipe, const ModelBook& models);

    PhotoData Map();
    // What lies over the map until the player has been there.
    PhotoData Fog() const;

private:
    bool IsDetailed() const; // so large that it shows every prop
    // The sheet counts in metres as the map stretches them, from its middle: x right, y up, and z into the paper.
    Vec3 OnSheet(Vec3 world, float depth = 0) const;
    Vec3 InWorld(Vec3 onSheet) const; // on the ground
    Shape Facets(float step) const;
    PhotoData Photograph(const Shape& sheet, float pixelsPerUnit) const;

    Shape Ground() const;
    Paint GroundPaint(const Face& facet, float dice) const;
    Shape Ways() const;
    Shape Ribbon(Stretch stretch, const std::function<float(float)>& sideAt, float width, float depth,
                 const std::function<Paint(float)>& paintAt) const;
    void AddBuildings(Shape& sheet);
    void AddTrees(Shape& sheet);
    // Unless something stands there already.
    void Stand(Shape& sheet, const ModelShelf::Model& model, Vec3 world, float yaw, float size);

    const LandRecipe& m_Land;
    const LandRecipe::Map& m_Map;
    Relief m_Relief;
    ModelShelf m_Shelf;
    Vec2 m_Size;
    std::vector<std::pair<Vec2, float>> m_Taken; // places and radii on the sheet
};

} // namespace engine
