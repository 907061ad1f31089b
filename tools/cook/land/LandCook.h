// Writes the files of a land for one scene: meshes, scatter, and the template "SCENE/Land" that sets them up.
// That template's parts, and the authored templates that it instances, are listed in content/recipes/README.md.
#pragma once

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "tools/cook/land/Land.h"

namespace engine {

class LandCook {
public:
    LandCook(const Land& land, const LandRecipe::Cutout& cutout, Path cooked);

    void Cook() const;

private:
    // With a template, the cells are instances of it and its renderer is a StillMeshRenderer.
    Json Cells(const std::string& name, const Shape& shape, Vec2 cellSize, const Json& renderer,
               const char* templateName = nullptr) const;
    Json Whitewater() const;
    Json Mirror() const;
    Json Works() const;
    Json SaggingDeck(Shape bridge) const;
    Json Scatter(const char* name, Json look) const;
    const char* ScatterOf(const Planted& planted) const; // its name
    Json Fluff() const;
    Json Living() const;
    bool IsLiving(const Planted& planted) const;
    Json Yields(const Yielding& thing, int number) const;
    Json Look(const std::string& recipe, const std::string& mesh) const;
    Json Moods() const;
    Json Places() const;
    Json Fittings() const;
    Json Floors() const;
    Json Obstacles() const;
    Json Liquids() const;
    Json Zones() const;
    Json Chunks() const;
    Json Route(const std::string& name, Stretch stretch, const std::function<Vec3(float)>& pointAt) const;

    // All return the asset's name.
    std::string WriteMesh(const std::string& name, const Shape& shape) const;
    std::string WriteMesh(const std::string& name, MeshData mesh) const;
    std::string WriteAsset(const char* kind, const std::string& name, const char* extension,
                           std::string_view bytes) const;

    const Land& m_Land;
    const LandRecipe& m_Recipe;
    const Relief& m_Relief;
    const LandRecipe::Cutout& m_Cutout;
    Path m_Cooked;
};

} // namespace engine
