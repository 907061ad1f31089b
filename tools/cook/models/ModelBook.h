// Model recipes by name, and the colours they come with. The language is described in content/recipes/README.md.
#pragma once

#include "tools/cook/models/Palette.h"
#include "tools/cook/models/Shape.h"

namespace engine {

class ModelBook {
public:
    // Everything here throws a RecipeError that names file and line.
    void Read(const std::vector<RecipeLine>& lines);

    const Palette& Colors() const { return m_Colors; }
    std::vector<std::string> Names() const;
    // Fails in the name of `asker` if there is no such recipe.
    void Require(std::string_view name, const RecipeLine& asker) const;

    // Roughness and the variation of colours follow the seed.
    Shape Build(const std::string& name, const Palette& palette, int seed) const;

private:
    Shape BuildRecipe(const std::string& name, const Palette& palette, int seed, int depth) const;
    Shape BuildLine(const RecipeLine& source, const Palette& palette, int seed, int depth) const;

    Palette m_Colors;
    std::map<std::string, std::vector<RecipeLine>, std::less<>> m_Recipes;
};

} // namespace engine
