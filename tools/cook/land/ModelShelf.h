// The models of one land, built in its colours when first asked for.
#pragma once

#include "tools/cook/models/ModelBook.h"

namespace engine {

class ModelShelf {
public:
    struct Model {
        std::string recipe, name; // the latter with the variant
        Shape drawn, solid;
        float bottom = 0, top = 0, radius = 0, solidRadius = 0;
    };

    ModelShelf(const ModelBook& book, const Palette& palette) : m_Book(book), m_Palette(palette) {}

    // Variants of a recipe differ by their seed. The reference lasts as long as the shelf.
    const Model& Get(const std::string& recipe, int variant = 0);

private:
    const ModelBook& m_Book;
    const Palette& m_Palette;
    std::map<std::string, Model> m_Models;
};

} // namespace engine
