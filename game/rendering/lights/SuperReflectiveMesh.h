// Adds the colour of every FarHighlight that reaches its object to one material of the object's renderer.
#pragma once

#include "game/Game.h"

namespace engine {
class Drawable;
class Material;
} // namespace engine

namespace game {

class SuperReflectiveMesh final : public Component {
    DESCRIBED(SuperReflectiveMesh)

    void UpdateMaterialProp();

    int MaterialIndexForReflections = 0;
    float Intensity = 1;
    Vec4 MaxAddedColor{10};

private:
    void OnCreate() override;
    void OnFirstFrame() override { UpdateMaterialProp(); }
    void OnFrame() override { UpdateMaterialProp(); }

    Ref<Drawable> m_Renderer;
    Ref<Material> m_OriginalMaterial;
};

} // namespace game
