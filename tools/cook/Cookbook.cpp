/*
 * Reads the recipes of a content folder and writes the cooked meshes, photos, maps and lands. Each
 * static step builds a Cookbook of its own, which parses all models first, because photos and
 * lands refer to them. A step thus depends on no other step having run, and a mistake in a model
 * recipe stops all four.
 */
#include "tools/cook/Cookbook.h"

#include "tools/cook/land/FluffCook.h"
#include "tools/cook/land/LandCook.h"
#include "tools/cook/land/MapCook.h"
#include "tools/cook/models/Coarsening.h"
#include "tools/cook/photos/PhotoBook.h"

namespace engine {

Cookbook::Cookbook(const Path& content) : m_Recipes(content / "recipes") {
    for (const Path& file : FilesBelow(m_Recipes / "models"))
        m_Models.Read(RecipeLine::ReadFile(file));
}

std::vector<LandRecipe> Cookbook::ReadLands() const {
    // The shared lines come before the land's own in each recipe, and every land gets a fresh copy
    // of them.
    const std::vector<RecipeLine> shared = RecipeLine::ReadFile(m_Recipes / "countryside.txt");
    std::vector<LandRecipe> lands;
    for (const Path& file : FilesBelow(m_Recipes / "lands")) {
        std::vector<RecipeLine> lines = shared;
        std::ranges::move(RecipeLine::ReadFile(file), std::back_inserter(lines));
        lands.emplace_back(lines, m_Models);
    }
    return lands;
}

void Cookbook::CookModels(const Path& content, const Path& cooked) {
    const Cookbook cookbook(content);
    const ModelBook& models = cookbook.Models();
    const auto write = [&](const std::string& name, MeshData mesh) {
        // The mesh is moved into WithCoarser, so the file holds the whole mesh together with its
        // coarser ones.
        WriteFile(cooked / "shared/meshes" / (name + ".mesh"), WithCoarser(std::move(mesh)).Write());
    };
    for (const std::string& name : models.Names())
        write(name, models.Build(name, models.Colors(), 0).Drawn().ToMesh());
    // For the benchmark, which draws it without a land.
    write("grassBlades", FluffCook::BladeMesh(models.Build("grass", models.Colors(), 0).Drawn()));
}

void Cookbook::CookPhotos(const Path& content, const Path& cooked) {
    const Cookbook cookbook(content);
    const PhotoBook photos(cookbook.Models(), RecipeLine::ReadFile(cookbook.m_Recipes / "photos.txt"));
    for (const std::string& name : photos.Names())
        WriteFile(cooked / "shared/photos" / (name + ".photo"), photos.Take(name).Write());
}

void Cookbook::CookMaps(const Path& content, const Path& cooked) {
    const Cookbook cookbook(content);
    for (const LandRecipe& recipe : cookbook.ReadLands()) {
        // A land without a map is skipped; the others get a map and a fog photo of the same name
        // in separate folders.
        if (!recipe.map)
            continue;
        MapCook cook(recipe, cookbook.Models());
        WriteFile(cooked / "shared/photos/Maps" / (recipe.map->name + ".photo"), cook.Map().Write());
        WriteFile(cooked / "shared/photos/Fog" / (recipe.map->name + ".photo"), cook.Fog().Write());
    }
}

void Cookbook::CookLands(const Path& content, const Path& cooked) {
    const Cookbook cookbook(content);
    // The land is built anew for each cutout, from that cutout's stretch alone, and a land without
    // cutouts writes nothing.
    for (const LandRecipe& recipe : cookbook.ReadLands())
        for (const LandRecipe::Cutout& cutout : recipe.cutouts)
            LandCook(Land(recipe, cookbook.Models(), cutout.stretch), cutout, cooked).Cook();
}

} // namespace engine
