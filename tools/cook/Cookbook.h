// The model and land recipes of a content folder, and the steps of the content build that cook them.
#pragma once

#include "engine/core/Files.h"
#include "tools/cook/land/LandRecipe.h"

namespace engine {

// Everything here throws a RecipeError that names file and line.
class Cookbook {
public:
    explicit Cookbook(const Path& content);

    const ModelBook& Models() const { return m_Models; }
    std::vector<LandRecipe> ReadLands() const;

    // Every model becomes a built-in mesh of its name.
    static void CookModels(const Path& content, const Path& cooked);
    static void CookPhotos(const Path& content, const Path& cooked);
    static void CookMaps(const Path& content, const Path& cooked);
    static void CookLands(const Path& content, const Path& cooked);

private:
    Path m_Recipes;
    ModelBook m_Models;
};

} // namespace engine
