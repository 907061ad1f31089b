// The photos that the interface shows of models. The language is described in content/recipes/README.md.
#pragma once

#include "tools/cook/models/ModelBook.h"
#include "tools/cook/photos/Photographer.h"

namespace engine {

// Everything here throws a RecipeError that names file and line.
class PhotoBook {
public:
    PhotoBook(ModelBook models, const std::vector<RecipeLine>& lines);

    std::vector<std::string> Names() const;
    PhotoData Take(const std::string& name) const;

private:
    void ChangeShot(const RecipeLine& source, Shot& shot) const;

    ModelBook m_Models; // with a recipe for each photo
    std::map<std::string, std::pair<Shot, RecipeLine>> m_Shots;
};

} // namespace engine
