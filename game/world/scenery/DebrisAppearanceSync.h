// Gives the debris of a DestructableEnviro the texts and meshes of the whole thing.
#pragma once

#include "game/Game.h"

namespace engine {
class Mesh;
class MeshRenderer;
class Text;
} // namespace engine

namespace game {

class DebrisAppearanceSync final : public Component {
    DESCRIBED(DebrisAppearanceSync)

    // Without `Debris`, the target is found by `DebrisPath`: child indices from the shared debris down.
    struct TextLink {
        DESCRIBED(TextLink)
        Ref<Text> Source, Debris;
        std::vector<int> DebrisPath;
    };
    struct DebrisMesh {
        DESCRIBED(DebrisMesh)
        Ref<MeshRenderer> Debris;
        std::vector<int> DebrisPath;
        Ref<engine::Mesh> Mesh;
    };

    void Apply(const Object& debrisRoot) const;
    static void ApplyText(const Text& source, Text& debris);

    // Turns the links into paths, so that this debris can give way to a template.
    void PrepareForSharedDebris(const Object& debrisRoot);
    static std::vector<int> GetChildIndexPath(const Object& root, Ref<Component> target); // empty unless it is below

    std::vector<TextLink> Texts;
    std::vector<DebrisMesh> DebrisMeshes;
    bool m_UsesSharedDebris = false; // a copy of a template, which is the last child of the debris root
};

} // namespace game
