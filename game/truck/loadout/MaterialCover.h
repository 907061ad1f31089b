// Hides the materials of some renderers under one other material, and brings them back.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
class Material;
} // namespace engine

namespace game {

class MaterialCover {
public:
    // Takes note of these renderers and of what they wear now, in place of the ones before.
    void Remember(const std::vector<Ref<Drawable>>& renderers);
    void Cover(Ref<Material> cover) const;
    void Uncover() const;

private:
    struct Worn {
        Ref<Drawable> renderer;
        std::vector<Ref<Material>> materials;
    };
    std::vector<Worn> m_Worn;
};

} // namespace game
