/*
 * Turns recipe text into painted triangles. Read sorts the lines into colours and named recipes;
 * BuildRecipe then makes a shape of each line and joins them. On a line, Modifiers takes its keys
 * first and the block maker takes its own, and a key left over on a block is an error. A "use"
 * line goes back into BuildRecipe with a repainted palette, so recipes nest. Names are looked up
 * only while building, so a recipe may use one that was read later.
 */
#include "tools/cook/models/ModelBook.h"

#include "tools/cook/models/Blocks.h"
#include "tools/cook/models/Modifiers.h"

namespace engine {

namespace {

// Counts how deep uses are nested: a recipe at depth 12 may hold blocks, but no further "use".
constexpr int k_DeepestUse = 12;
constexpr int k_MostSides = 64;
constexpr float k_UsualJitter = 0.05f; // painted slots stay even

Vec3 TakeSize(BlockLine& line) {
    const Vec3 size = line.TakeVec3("size").value_or(Vec3(0));
    if (std::min({size.x, size.y, size.z}) <= 0)
        line.Source().Fail("a " + line.Source().Keyword() + " needs a size above 0");
    return size;
}

Shape MakeSlab(BlockLine& line) {
    std::vector<blocks::SlabCorner> outline;
    for (const std::vector<float>& point : line.Points(3, 2, 4))
        outline.push_back({{point[0], point[1]}, point.size() > 2 ? point[2] : 0, point.size() > 3 ? point[3] : 1});
    const float width = line.TakeNumber("w", 1), radius = line.TakeNumber("r", 0);
    return blocks::Slab(outline, width, radius, line.TakeCount("steps", 0, 0, 8));
}

Shape MakeLathe(BlockLine& line) {
    std::vector<Vec2> profile;
    for (const std::vector<float>& point : line.Points(2, 2, 2))
        profile.emplace_back(point[0], point[1]);
    return blocks::Lathe(profile, {line.TakeCount("n", 8, 3, k_MostSides), line.TakeVec2("zig").value_or(Vec2(0)),
                                   line.TakeNumber("square", 1)});
}

Shape MakeTube(BlockLine& line) {
    std::vector<Vec3> path;
    for (const std::vector<float>& point : line.Points(2, 3, 3))
        path.emplace_back(point[0], point[1], point[2]);
    const std::vector<float> radii = line.TakeNumbers("r", 1, 2);
    if (radii.empty())
        line.Source().Fail("a tube needs a radius");
    // With a single number, front and back are the same one, so both radii are equal.
    return blocks::Tube(
        path, {line.TakeCount("n", 6, 3, k_MostSides), radii.front(), radii.back(), line.TakeNumber("bend", 0)});
}

Shape MakeBlock(BlockLine& line, int seed) {
    const std::string& block = line.Source().Keyword();
    if (block == "box")
        return blocks::Box(TakeSize(line), line.TakeNumber("r", 0));
    if (block == "slab")
        return MakeSlab(line);
    if (block == "lathe")
        return MakeLathe(line);
    if (block == "tube")
        return MakeTube(line);
    if (block == "blob")
        return blocks::Blob(TakeSize(line), line.TakeCount("fine", 1, 0, 4));
    if (block == "tuft")
        return blocks::Tuft(TakeSize(line), line.TakeCount("n", 4, 1, k_MostSides), seed);
    if (block == "blades")
        return blocks::Blades(TakeSize(line), line.TakeCount("n", 4, 1, k_MostSides), line.TakeNumber("ear", 0), seed);
    line.Source().Fail("there is no block \"" + block + "\"");
}

} // namespace

void ModelBook::Read(const std::vector<RecipeLine>& lines) {
    std::vector<RecipeLine>* recipe = nullptr;
    for (const RecipeLine& line : lines) {
        if (line.Keyword() == "colour") {
            m_Colors.Read(line);
        } else if (line.Keyword() == "=") {
            // The map's nodes stay where they are as it grows, so `recipe` stays valid until the
            // next "=". A colour line in between doesn't close the recipe.
            const auto [entry, isNew] = m_Recipes.try_emplace(line.Word(1));
            if (!isNew)
                line.Fail("there is a recipe \"" + line.Word(1) + "\" already");
            recipe = &entry->second;
        } else if (recipe) {
            recipe->push_back(line);
        } else {
            line.Fail("a block before the first \"= name\"");
        }
    }
}

std::vector<std::string> ModelBook::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, lines] : m_Recipes)
        names.push_back(name);
    return names;
}

void ModelBook::Require(std::string_view name, const RecipeLine& asker) const {
    if (!m_Recipes.contains(name))
        asker.Fail("there is no recipe \"" + std::string(name) + "\"");
}

// The name has to exist already; Require is there to check it beforehand.
Shape ModelBook::Build(const std::string& name, const Palette& palette, int seed) const {
    return BuildRecipe(name, palette, seed, 0);
}

Shape ModelBook::BuildRecipe(const std::string& name, const Palette& palette, int seed, int depth) const {
    Shape model;
    // Gives each line a seed of its own, the same on every run. With seed 0 the lines get 1, 2, 3;
    // a "use" on the second line hands on 2, so the lines inside start at 2 * 31 + 1 = 63. The
    // remainder keeps the numbers small however deep the uses go.
    int lineSeed = seed * 31 % 100003;
    for (const RecipeLine& line : m_Recipes.at(name))
        model.Add(BuildLine(line, palette, ++lineSeed, depth));
    return model;
}

Shape ModelBook::BuildLine(const RecipeLine& source, const Palette& palette, int seed, int depth) const {
    BlockLine line(source);
    // Has to come before TakeRest: what is still on the line then is taken for a colour of a "use"
    // or an unknown key of a block.
    const Modifiers modifiers(line);
    if (source.Keyword() == "use") {
        Require(source.Word(1), source);
        if (depth == k_DeepestUse)
            source.Fail("the recipe \"" + source.Word(1) + "\" uses itself");
        Palette repainted = palette;
        for (const auto& [name, value] : line.TakeRest()) {
            palette.Resolve(name, source); // a misspelt modifier must not pass for a new colour
            // Looks the value up in the old palette, not the repainted one, so one line can swap
            // two colours: body gets the old roof and roof the old body.
            repainted.Set(name, palette.Resolve(value, source));
        }
        // The faces inside had their jitter from their own lines, so the usual one is 0 here.
        return modifiers.Apply(BuildRecipe(source.Word(1), repainted, seed, depth + 1), 0, seed);
    }

    Shape block = MakeBlock(line, seed);
    if (const auto rest = line.TakeRest(); !rest.empty())
        source.Fail("a " + source.Keyword() + " has no \"" + rest.begin()->first + "\"");
    const Paint paint = palette.Resolve(source.Word(1), source);
    for (Face& face : block.faces)
        face.paint = paint;
    return modifiers.Apply(std::move(block), paint.slot == ColorSlot::None ? k_UsualJitter : 0, seed);
}

} // namespace engine
