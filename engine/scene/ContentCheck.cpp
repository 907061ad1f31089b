/*
 * Counts the errors logged while assets and scenes are loaded and validated. Run checks the assets
 * at hand first, then builds one scene after another, looks for assets that are new with it, and
 * walks its tree. The set of checked assets passes through these rounds, so none in it is
 * validated again.
 */
#include "engine/scene/ContentCheck.h"

#include "engine/content/bundles/Catalogue.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/World.h"

#include <set>

namespace engine {

namespace {

void CheckAssets(std::set<AnyRef>& checked) {
    std::set<std::pair<const TypeInfo*, std::string>> names;
    for (const auto& asset : Assets::LoadAll<Asset>()) {
        Validation validation{asset->Source()};
        const bool isNew = checked.insert(asset).second;
        // The names start anew in each round and take in old assets as well, but a clash is
        // reported only on a new one. Otherwise the same pair would count again with every scene.
        if (!names.emplace(asset->Type(), asset->Name()).second && isNew)
            validation.Error("there is another {} \"{}\"", asset->Type()->Name(), asset->Name());
        try {
            if (isNew)
                asset->Validate(validation);
        } catch (const std::exception& error) {
            validation.Error("{}", error.what());
        }
    }
}

} // namespace

int ContentCheck::Run() {
    std::atomic<int> errors = 0;
    // Counting what is logged also catches assets that fail to load, since Assets logs those
    // failures and goes on.
    const LogListener counter([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
    std::set<AnyRef> checked;
    CheckAssets(checked);
    for (const std::string& name : Catalogue::SceneNames()) {
        try {
            SceneFile file(name);
            const Ref<Object> scene = file.Build();
            CheckAssets(checked);
            CheckTree(*scene, name, file.Source());
            World::FreeAsleep(*scene);
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
    }
    return errors;
}

void ContentCheck::CheckTree(Object& root, const std::string& sceneName, const SourcePlace& place) {
    for (const auto& component : root.FindAllInChildren<Component>(Search::IncludeInactive)) {
        Validation validation{component->Source(), sceneName, &root};
        component->Guarded("Validate", [&] { component->Validate(validation); });
    }
    Validation validation{place, sceneName, &root};
    // A tree without a scene name is spared the rules about scenes; its components have been
    // validated all the same.
    if (!sceneName.empty())
        SceneChecked.Raise(validation);
}

} // namespace engine
