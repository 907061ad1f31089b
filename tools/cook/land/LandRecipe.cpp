/*
 * Turns the lines of a land's text into a LandRecipe, and answers what the recipe says at a given
 * z. The constructor passes the lines in order to a LandReader, which fills the recipe directly
 * and keeps named pavings and floras to itself until a later row asks for them; a name must
 * therefore be defined above its use. It then checks that nothing indispensable is absent. The
 * lookups rely on that check and on rows that ascend in z, which is up to the text.
 */
#include "tools/cook/land/LandRecipe.h"

namespace engine {

namespace {

// The position of a name is the value of its LandRecipe::Habit, so list and enum must keep the
// same order.
constexpr std::array<std::string_view, 10> k_HabitNames{"tree", "grass", "crop", "flower", "rock",
                                                        "bush", "reed",  "lone", "drift",  "cling"};

// What the land is painted and built with, whatever its text says.
constexpr std::array k_NeededColors{"course", "sand", "mud", "crop", "shallows", "water", "foam"};
constexpr std::array k_NeededModels{"fence", "deck", "trestle", "strut"};

// The last row that begins at or before z, or the first.
template <typename Row, typename Start>
const Row& RowAt(const std::vector<Row>& rows, float z, Start start) {
    // The search starts at the second row, so stepping back by one always lands on a row. With
    // rows at 0, 100 and 200, z 150 and z 100 both give the row at 100, and z -5 gives the row at
    // 0. There must be at least one row, and they must be sorted.
    return *(std::ranges::upper_bound(rows.begin() + 1, rows.end(), z, {}, start) - 1);
}

// Reads two numbers, starting at the given word. A stretch of no length is refused as well, so
// those who divide by its length need not check.
Stretch StretchOf(const RecipeLine& row, size_t first = 0) {
    const Stretch stretch{row.Number(first), row.Number(first + 1)};
    if (stretch.Length() <= 0)
        row.Fail("\"" + row.Word(first) + " " + row.Word(first + 1) + "\" ends before it begins");
    return stretch;
}

// A text gives z first.
Vec2 PlaceOf(const RecipeLine& row, size_t first) {
    // The result has x first: "120 -4" becomes {-4, 120}.
    return {row.Number(first + 1), row.Number(first)};
}

float Positive(const RecipeLine& row, size_t index) {
    if (row.Number(index) <= 0)
        row.Fail("\"" + row.Word(index) + "\" must be above 0");
    return row.Number(index);
}

// Lives only while the recipe is being constructed, and writes straight into it.
class LandReader {
public:
    LandReader(LandRecipe& land, const ModelBook& models) : m_Land(land), m_Models(models) {}

    // A colour or a polyline takes the line as a whole; other keys are read row by row. Each
    // reader returns false for a key that it does not know, which passes the row on to the next,
    // so a key must belong to one reader only.
    void Read(const RecipeLine& line) {
        const std::string& key = line.Keyword();
        if (key == "colour")
            m_Land.palette.Read(line);
        else if (Polyline* polyline = PolylineNamed(key, line))
            *polyline = Polyline(line);
        else
            for (const RecipeLine& row : line.Rows())
                if (!ReadFrame(key, row) && !ReadRelief(key, row) && !ReadCover(key, row) && !ReadDressing(key, row) &&
                    !ReadPlaces(key, row))
                    line.Fail("a land has no \"" + key + "\"");
    }

private:
    // Returns where in the recipe the line is to be stored, or null if the key is not that of a
    // polyline. For the course and the railway that place exists only after their own row.
    Polyline* PolylineNamed(const std::string& key, const RecipeLine& line) {
        if (key == "plan" || key == "profile")
            return key == "plan" ? &m_Land.plan : &m_Land.profile;
        if (key == "cplan" || key == "cprofile")
            return key == "cplan" ? &CourseFor(line).plan : &CourseFor(line).profile;
        if (key == "rplan") {
            if (!m_Land.railway)
                line.Fail("\"railway\" must come first");
            // The track's model is demanded only here, since a land without rails can do without
            // it.
            m_Models.Require("track", line);
            return &m_Land.railway->plan;
        }
        return key == "cbank" ? &CourseFor(line).bank : nullptr;
    }

    // Here as in the other readers, keys for a single value overwrite it, so the last row counts,
    // while keys for lists add to them. Cell sizes are raised to at least 1, which keeps LandCook
    // from dividing by 0. In "scene" and "backdrop" the fourth word is optional, and the first
    // stands in for it.
    bool ReadFrame(const std::string& key, const RecipeLine& row) {
        if (key == "seed")
            m_Land.seed = int(row.Number(0));
        else if (key == "cells")
            m_Land.groundCell = glm::max(Vec2(row.Number(0), row.Number(1)), 1.0f);
        else if (key == "water")
            m_Land.waterLevel = row.Number(0);
        else if (key == "bounds")
            m_Land.bounds = StretchOf(row);
        else if (key == "scene" || key == "backdrop")
            m_Land.cutouts.push_back(
                {row.Word(0), StretchOf(row, 1), key == "backdrop", row.Word(row.Size() > 3 ? 3 : 0)});
        else if (key == "map")
            m_Land.map = {row.Word(0), StretchOf(row, 1), StretchOf(row, 3), Positive(row, 5), Positive(row, 6)};
        else if (key == "mood")
            m_Land.moods.push_back({row.Number(0), row.Number(1), row.Number(2), row.Number(3), row.Word(4),
                                    row.Number(5), row.Number(6)});
        else
            return false;
        return true;
    }

    bool ReadRelief(const std::string& key, const RecipeLine& row) {
        // The numbers fill the members in the order of their declaration. Reordering a struct
        // would shift its values without an error, as most of them are plain floats.
        if (key == "land")
            m_Land.sections.push_back({row.Number(0), Positive(row, 1), row.Number(2), row.Number(3), Positive(row, 4),
                                       row.Number(5), row.Number(6), row.Number(7), Positive(row, 8)});
        else if (key == "mud")
            m_Land.pits.push_back({row.Number(0), Positive(row, 1), row.Number(2)});
        else if (key == "creek")
            m_Land.creeks.push_back(
                {row.Number(0), Positive(row, 1), row.Number(2), row.Number(3), row.Number(4), row.Number(5) != 0});
        else if (key == "deck")
            m_Land.decks.push_back(StretchOf(row));
        else if (key == "sag")
            m_Land.sag = {StretchOf(row), Positive(row, 2)};
        else if (key == "shake")
            m_Land.shakes.push_back({StretchOf(row), row.Number(2), Positive(row, 3)});
        else if (key == "yard")
            m_Land.yards.push_back({StretchOf(row), StretchOf(row, 2)});
        else if (key == "course")
            m_Land.course = {.stretch = StretchOf(row), .halfWidth = row.Number(2)};
        else if (key == "cshake")
            CourseFor(row).shake = {StretchOf(row), row.Number(2), Positive(row, 3)};
        else if (key == "cfence")
            CourseFor(row).fences.push_back(StretchOf(row));
        else if (key == "cpool")
            std::tie(CourseFor(row).pool, CourseFor(row).poolLevel) = std::pair(StretchOf(row), row.Number(2));
        else
            return false;
        return true;
    }

    // A "paving" or "flora" row only defines something by name; "surface" and "region" put it on
    // the land from some z on. A paving is copied at that moment, so defining the name anew
    // changes later rows only.
    bool ReadCover(const std::string& key, const RecipeLine& row) {
        if (key == "paving")
            m_Pavings[row.Word(0)] = {row.Number(1), row.Number(2), Color(row, 3), row.Word(4),
                                      row.Size() > 5 && row.Word(5) == "tracks"};
        else if (key == "surface")
            m_Land.pavings.emplace_back(row.Number(0), Known(m_Pavings, row, 1));
        else if (key == "plant")
            m_Land.plants.push_back(ReadPlant(row));
        else if (key == "flora")
            m_Floras[row.Word(0)] = ReadFlora(row);
        else if (key == "region")
            m_Land.regions.push_back(
                {row.Number(0), Known(m_Floras, row, 1), Color(row, 2), Color(row, 3), Color(row, 4), row.Word(5)});
        else
            return false;
        return true;
    }

    bool ReadDressing(const std::string& key, const RecipeLine& row) {
        // The eighth word may be left out and is then stored as empty.
        if (key == "patch") {
            m_Land.patches.push_back({StretchOf(row), StretchOf(row, 2), row.Number(4), Color(row, 5), Color(row, 6),
                                      row.Size() > 7 ? row.Word(7) : ""});
        } else if (key == "path") {
            // Two places are required, and further ones follow as pairs of z and x.
            LandRecipe::Footpath path{Positive(row, 0), Color(row, 1), {PlaceOf(row, 2), PlaceOf(row, 4)}};
            for (size_t i = 6; i < row.Size(); i += 2)
                path.places.push_back(PlaceOf(row, i));
            m_Land.footpaths.push_back(std::move(path));
        } else if (key == "row") {
            std::vector<std::string> models{Model(row, 6)};
            for (size_t i = 7; i < row.Size(); ++i)
                models.push_back(Model(row, i));
            // Such a row would have no direction.
            if (PlaceOf(row, 0) == PlaceOf(row, 2))
                row.Fail("a row ends where it begins");
            for (int i = 0; i < int(Positive(row, 4)); ++i) {
                // Copies of the row lie side by side along x: three rows 1.5 apart are shifted by
                // 0, 1.5 and 3.
                const Vec2 aside(float(i) * row.Number(5), 0);
                m_Land.rows.push_back({models, PlaceOf(row, 0) + aside, PlaceOf(row, 2) + aside});
            }
        } else if (key == "strata") {
            // One paint is required, and any number may follow.
            LandRecipe::Strata strata{StretchOf(row), Positive(row, 2), row.Number(3), {Color(row, 4)}};
            for (size_t i = 5; i < row.Size(); ++i)
                strata.paints.push_back(Color(row, i));
            m_Land.strata.push_back(std::move(strata));
        } else {
            return false;
        }
        return true;
    }

    bool ReadPlaces(const std::string& key, const RecipeLine& row) {
        // A "-" stands for a point without a model. A "prop" is the reverse, a model without a
        // name, and so gets no object from LandCook::Places. Both may leave out their last two
        // numbers, which are then 0 and 1.
        if (key == "point")
            m_Land.points.push_back({row.Number(0), row.Number(1), row.Word(2) == "-" ? "" : Model(row, 2), row.Word(3),
                                     row.NumberOr(4, 0), row.NumberOr(5, 1)});
        else if (key == "prop")
            m_Land.points.push_back(
                {row.Number(0), row.Number(1), Model(row, 2), "", row.NumberOr(3, 0), row.NumberOr(4, 1)});
        else if (key == "zone")
            m_Land.zones.push_back({StretchOf(row), row.Word(2), row.Word(3)});
        else if (key == "fence")
            m_Land.fences.push_back(StretchOf(row));
        else if (key == "railway")
            m_Land.railway = {.stretch = StretchOf(row)};
        else if (key == "footing")
            m_Land.footings[Model(row, 0)] = row.Number(1);
        else if (key == "fitting")
            m_Land.fittings[Model(row, 0)] = row.Word(1);
        else if (key == "living")
            m_Land.living[Model(row, 0)] = row.Word(1);
        else if (key == "whole")
            m_Land.whole.insert(Model(row, 0));
        else if (key == "soft")
            m_Land.soft.insert(Model(row, 0));
        else if (key == "floating")
            m_Land.floating.push_back(Model(row, 0));
        else
            return false;
        return true;
    }

    LandRecipe::Plant ReadPlant(const RecipeLine& row) const {
        const auto habit = std::ranges::find(k_HabitNames, row.Word(1));
        if (habit == k_HabitNames.end())
            row.Fail("there is no habit \"" + row.Word(1) + "\"");
        // The index in the list becomes the enum's value: "crop" is third and gives 2.
        LandRecipe::Plant plant{row.Word(0),      static_cast<LandRecipe::Habit>(habit - k_HabitNames.begin()),
                                Positive(row, 2), row.Number(3),
                                Positive(row, 4), {Model(row, 5)}};
        for (size_t i = 6; i < row.Size(); ++i)
            plant.models.push_back(Model(row, i));
        return plant;
    }

    // After the flora's own name come pairs of a plant and a number. The plants must have been
    // read already. If one is named twice, its last number counts.
    LandRecipe::Flora ReadFlora(const RecipeLine& row) const {
        LandRecipe::Flora flora;
        for (size_t i = 1; i < row.Size(); i += 2) {
            if (std::ranges::count(m_Land.plants, row.Word(i), &LandRecipe::Plant::name) == 0)
                row.Fail("there is no plant \"" + row.Word(i) + "\"");
            flora[row.Word(i)] = row.Number(i + 1);
        }
        return flora;
    }

    // Fail must not return, for the next line reads the optional unchecked. A "course" row
    // replaces the course as a whole, so everything that details it has to come after it.
    LandRecipe::Course& CourseFor(const RecipeLine& line) {
        if (!m_Land.course)
            line.Fail("\"course\" must come first");
        return *m_Land.course;
    }

    // Resolved at once, against the palette as it stands at this row.
    Paint Color(const RecipeLine& row, size_t index) const { return m_Land.palette.Resolve(row.Word(index), row); }

    // Checks the name against the book while the row is at hand for the message. The result refers
    // to the row's word, so callers store a copy.
    const std::string& Model(const RecipeLine& row, size_t index) const {
        m_Models.Require(row.Word(index), row);
        return row.Word(index);
    }

    template <typename T>
    static const T& Known(const std::map<std::string, T>& known, const RecipeLine& row, size_t index) {
        const auto entry = known.find(row.Word(index));
        if (entry == known.end())
            row.Fail("\"" + row.Word(index) + "\" is not known yet");
        return entry->second;
    }

    LandRecipe& m_Land;
    const ModelBook& m_Models;
    std::map<std::string, LandRecipe::Paving> m_Pavings;
    std::map<std::string, LandRecipe::Flora> m_Floras;
};

} // namespace

// The palette starts with the book's colours, to which the text's own lines are then applied. The
// reader may fill the recipe from here, as its members have been constructed by now.
LandRecipe::LandRecipe(const std::vector<RecipeLine>& lines, const ModelBook& models) : palette(models.Colors()) {
    if (lines.empty())
        throw RecipeError("a land's text is empty");
    LandReader reader(*this, models);
    for (const RecipeLine& line : lines)
        reader.Read(line);

    // What is absent has no line of its own, so it is reported at the last one.
    const RecipeLine& last = lines.back();
    if (sections.empty() || pavings.empty() || regions.empty())
        last.Fail("a land needs \"land\", \"surface\" and \"region\"");
    // Called for its check alone; the result is not needed.
    for (const char* color : k_NeededColors)
        palette.Resolve(color, last);
    for (const char* model : k_NeededModels)
        models.Require(model, last);
}

// Blends the two rows around z member by member. With half widths of 3 at z 100 and 5 at z 200, z
// 150 gives 4. From the last row on, its values hold unchanged.
LandRecipe::Section LandRecipe::SectionAt(float z) const {
    const Section& a = RowAt(sections, z, &Section::z);
    if (&a == &sections.back())
        return a;
    // The next row in the vector, which exists because the last one has returned above.
    const Section& b = *(&a + 1);
    // From the first row on, z lies at or after a and before b. The divisor is therefore above 0,
    // even where two rows share a z, as RowAt then picks the later one.
    const float t = SmoothStep((z - a.z) / (b.z - a.z));
    Section section;
    // A new member of Section has to be listed here, or it is never blended. The result's z is not
    // set.
    for (float Section::* member : {&Section::halfWidth, &Section::farFlat, &Section::farSlope, &Section::farHeight,
                                    &Section::bumpiness, &Section::shore, &Section::nearWall, &Section::cutting})
        section.*member = a.*member + (b.*member - a.*member) * t;
    return section;
}

// Changes abruptly at a row's z, without the blending of SectionAt.
const LandRecipe::Paving& LandRecipe::PavingAt(float z) const {
    return RowAt(pavings, z, &std::pair<float, Paving>::first).second;
}

const LandRecipe::Region& LandRecipe::RegionAt(float z) const {
    return RowAt(regions, z, &Region::z);
}

// A model without a "footing" row gives 0. Otherwise the value grows with the point: 0.5 at size 2
// gives 1.
float LandRecipe::FootingOf(const Point& point) const {
    const auto footing = footings.find(point.model);
    return footing == footings.end() ? 0 : footing->second * point.size;
}

} // namespace engine
