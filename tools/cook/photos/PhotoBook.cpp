/*
 * Sorts lines into views and recipes, then builds a named model and takes its photo. A view holds
 * for the recipes after it until the next one. ModelBook reads the collected recipes at the end of
 * the constructor, so a view can name only colours that the book came with.
 */
#include "tools/cook/photos/PhotoBook.h"

#include "tools/cook/models/BlockLine.h"

namespace engine {

namespace {
constexpr float k_LargestSide = 2048;
}

PhotoBook::PhotoBook(ModelBook models, const std::vector<RecipeLine>& lines) : m_Models(std::move(models)) {
    Shot shot;
    std::vector<RecipeLine> recipes;
    for (const RecipeLine& line : lines) {
        if (line.Keyword() == "view") {
            if (line.Word(1) != "same")
                shot = {};
            ChangeShot(line, shot);
            continue;
        }
        recipes.push_back(line);
        if (line.Keyword() == "=") {
            // Only names with a "/" become photos; other recipes can still be used by them.
            if (line.Word(1).find('/') != std::string::npos)
                m_Shots[line.Word(1)] = {shot, line};
            // ModelBook takes just the name from a "=" line, so the rest is passed on as a line of
            // its own: "= props/crate use crate" adds "use crate".
            if (line.Size() > 2)
                recipes.push_back(line.From(2));
        }
    }
    m_Models.Read(recipes);
}

void PhotoBook::ChangeShot(const RecipeLine& source, Shot& shot) const {
    BlockLine line(source);
    const Vec2 size = line.TakeVec2("size").value_or(shot.size);
    if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > k_LargestSide)
        source.Fail("no photo has that size");
    shot.size = size;
    // Keys that are left out keep what the shot had, which is how "view same" changes only a part.
    shot.toEye = line.TakeVec3("eye").value_or(shot.toEye);
    shot.aim = line.TakeVec3("aim").value_or(shot.aim);
    shot.lens = line.TakeNumber("lens", shot.lens);
    shot.toSun = line.TakeVec3("sun").value_or(shot.toSun);
    for (const auto& [key, value] : line.TakeRest()) {
        if (key != "disc")
            source.Fail("a view has no \"" + key + "\"");
        const Paint ground = m_Models.Colors().Resolve(value, source);
        shot.ground = ground.color * ground.shade;
        // Half the shorter side: 256 by 128 gives 64.
        shot.cornerRadius = std::min(size.x, size.y) / 2;
    }
}

std::vector<std::string> PhotoBook::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, shot] : m_Shots)
        names.push_back(name);
    return names;
}

PhotoData PhotoBook::Take(const std::string& name) const {
    const auto& [shot, line] = m_Shots.at(name);
    // The fixed seed builds the same model each time. Drawn leaves out hulls, which are solid but
    // unseen.
    const Shape shape = m_Models.Build(name, m_Models.Colors(), 0).Drawn();
    if (shape.faces.empty())
        line.Fail("there is nothing to be seen of \"" + name + "\"");
    return TakePhoto(shape, shot);
}

} // namespace engine
