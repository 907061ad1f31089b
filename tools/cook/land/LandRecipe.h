// A land as its recipe text describes it: one road along z and what lies beside it. Metres; `side` is the distance from
// the road's middle, above 0 towards the camera. The text's rows are explained in content/recipes/README.md.
#pragma once

#include "tools/cook/land/Polyline.h"
#include "tools/cook/models/ModelBook.h"

namespace engine {

struct Stretch {
    float from = 0, to = 0;

    bool Holds(float value) const { return value >= from && value <= to; }
    float Middle() const { return (from + to) / 2; }
    float Length() const { return to - from; }
};

struct LandRecipe {
    // The land's cross-section; it is eased from one to the next.
    struct Section {
        float z = 0, halfWidth = 0;
        float farFlat = 0, farSlope = 0, farHeight = 0; // a slope below 0 makes a lake
        float bumpiness = 0;
        float shore = 0, nearWall = 0;
        float cutting = 0; // over this width the road's bed turns into the land
    };
    struct Pit {
        float z = 0, halfLength = 0, depth = 0;
    };
    struct Creek {
        float z = 0, halfWidth = 0, depth = 0, skew = 0, waterDepth = 0;
        bool bridged = false;
    };
    struct Shake {
        Stretch stretch;
        float height = 0, waveLength = 1;
    };
    // A bridge that gives under the truck, by so much in its middle.
    struct Sag {
        Stretch stretch;
        float depth = 0;
    };
    struct Yard {
        Stretch stretch, sides;
    };
    // A side track. Its plan is a side, its profile and its pool's level are heights above the road.
    struct Course {
        Stretch stretch, pool;
        float halfWidth = 0, poolLevel = 0;
        Polyline plan, profile, bank;
        Shake shake;
        std::vector<Stretch> fences; // on both sides
    };
    // It lies on the ground as that is. Its plan is a side.
    struct Railway {
        Stretch stretch;
        Polyline plan;
    };
    struct Paving {
        float roughness = 0;
        float mottling = 0; // how much its faces differ in brightness
        Paint paint;
        std::string surface; // what wheels find there
        bool tracks = false; // two ruts and a strip of grass
    };
    enum class Habit { Tree, Grass, Crop, Flower, Rock, Bush, Reed, Lone, Drift, Cling };
    struct Plant {
        std::string name;
        Habit habit = Habit::Lone;
        float spacing = 1, margin = 0, size = 1; // one try in each square of `spacing`, `margin` clear of the road
        std::vector<std::string> models;
    };
    using Flora = std::map<std::string, float>; // how many of each plant stand on 100 m²
    struct Region {
        float z = 0;
        Flora flora;
        Paint first, second, cliff;
        std::string surface;
    };
    // Bare ground: a field, a yard, a quarry's floor.
    struct Patch {
        Stretch stretch, sides;
        float ragged = 0; // by how much its edge wanders
        Paint first, second;
        std::string surface; // empty: the region's
    };
    struct Footpath {
        float width = 0;
        Paint paint;
        std::vector<Vec2> places; // side and z; the corners between the ends are rounded
    };
    // Models of 3 m, picked by chance and laid end to end on the ground.
    struct Row {
        std::vector<std::string> models;
        Vec2 from, to; // side and z
    };
    // The layers of the cliffs along a stretch.
    struct Strata {
        Stretch stretch;
        float thickness = 1, dip = 0; // the dip is their rise for each metre of z
        std::vector<Paint> paints;    // from below, and over again
    };
    struct Mood {
        float z = 0, fogStart = 0, fogEnd = 0, fogMost = 0;
        std::string fogColor;
        float sunIntensity = 0, skyIntensity = 0;
    };
    // A model that faces the road, a named place, or both.
    struct Point {
        float z = 0, side = 0;
        std::string model, name;
        float turn = 0, size = 1;
    };
    // A template that is stretched over a part of the road.
    struct Zone {
        Stretch stretch;
        std::string templateName, name;
    };
    // A part of the land that is cooked for a scene; a backdrop is only looked at.
    struct Cutout {
        std::string scene;
        Stretch stretch;
        bool backdrop = false;
        std::string name; // its template is NAME/Land
    };

    // What the land's map shows, and by how much it stretches z and x.
    struct Map {
        std::string name;
        Stretch stretch, xs;
        float along = 1, across = 1;
    };

    // Throws a RecipeError. Colours, pavings, plants and floras must stand before the rows that name them.
    LandRecipe(const std::vector<RecipeLine>& lines, const ModelBook& models);

    Section SectionAt(float z) const;
    const Paving& PavingAt(float z) const;
    const Region& RegionAt(float z) const;
    float FootingOf(const Point& point) const;

    int seed = 0;
    std::optional<Vec2> groundCell; // metres across and along; a draw carries every lamp that touches its cell
    float waterLevel = 0;
    Stretch bounds; // walls keep vehicles in here
    std::vector<Cutout> cutouts;
    Palette palette;

    Polyline plan, profile;
    std::vector<Section> sections;
    std::vector<std::pair<float, Paving>> pavings;
    std::vector<Shake> shakes;
    std::vector<Pit> pits;
    std::vector<Creek> creeks;
    std::vector<Stretch> decks, fences;
    std::optional<Sag> sag;
    std::vector<Yard> yards;
    std::optional<Course> course;
    std::optional<Railway> railway;
    std::optional<Map> map;

    std::vector<Plant> plants;
    std::vector<Region> regions;
    std::vector<Patch> patches;
    std::vector<Footpath> footpaths;
    std::vector<Row> rows;
    std::vector<Strata> strata;
    std::vector<Mood> moods;
    std::vector<Point> points;
    std::vector<Zone> zones;
    std::map<std::string, float> footings;       // by model: the radius of level, clear ground that it needs
    std::set<std::string> whole;                 // models that the view through to the truck doesn't cut
    std::set<std::string> soft;                  // models that lie down under a truck
    std::vector<std::string> floating;           // models that lie on the water
    std::map<std::string, std::string> living;   // by model: a template that shows it in its place, near the road
    std::map<std::string, std::string> fittings; // by model: a template that goes wherever a point shows it
};

} // namespace engine
