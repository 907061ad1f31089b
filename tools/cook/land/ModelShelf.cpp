/*
 * Builds and measures a model at the first request for its recipe and variant, and hands out that
 * same entry from then on.
 */
#include "tools/cook/land/ModelShelf.h"

namespace engine {

const ModelShelf::Model& ModelShelf::Get(const std::string& recipe, int variant) {
    // The key, such as `barn_1`, also becomes the model's name.
    const auto [entry, isNew] = m_Models.try_emplace(recipe + "_" + std::to_string(variant));
    if (isNew) {
        const Shape shape = m_Book.Build(recipe, m_Palette, variant), solid = shape.Solid();
        entry->second = {recipe,         entry->first, shape.Drawn(),  solid,
                         shape.Bottom(), shape.Top(),  shape.Radius(), solid.Radius()};
    }
    return entry->second;
}

} // namespace engine
