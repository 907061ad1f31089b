// The assets of the built-in bundle and of the current scene's bundle, loaded on first use.
//
// A file below content/data holds any number of assets by name; "like" starts from another one's fields:
//   { "Gravel": {"type": "SurfacePreset", "drag": 0.1},  "WetGravel": {"like": "Gravel", "drag": 0.2} }
// Assets of different classes may share a name.
#pragma once

#include "engine/scene/Asset.h"

namespace engine {

class Bundle;

class Assets {
public:
    // None if there is no such asset of that class.
    template <class T>
    static Ref<T> Load(std::string_view name) {
        return static_cast<T*>(Find(name, [](Entity* it) { return dynamic_cast<T*>(it) != nullptr; }));
    }
    // In the order of their files, and as listed there.
    template <class T>
    static std::vector<Ref<T>> LoadAll() {
        std::vector<Ref<T>> assets;
        for (Asset* asset : FindAll(T::StaticType()))
            assets.push_back(static_cast<T*>(asset));
        return assets;
    }
    static Asset* Find(std::string_view name, bool (*accepts)(Entity*));

    // The bundle must stay open until it is unmounted, which frees its assets.
    static void Mount(Bundle& bundle);
    static void Unmount(const Bundle& bundle);
    // For tests: one more file, such as "data/Test.json" or "templates/Test.json". It goes before those of bundles.
    static void AddFile(const std::string& path, std::string bytes);
    static void Clear();

private:
    struct Entry;
    static std::vector<Asset*> FindAll(const TypeInfo& type);
    static void Index(const std::string& path, Bundle* bundle, std::string bytes);
    static Asset* LoadEntry(Entry& entry);
    static const TypeInfo* TypeOf(Entry& entry);
    static Entry* ModelOf(Entry& entry);

    static std::vector<std::unique_ptr<Entry>> s_Entries;
    static std::unordered_map<std::string, std::vector<Entry*>> s_EntriesByName;
};

} // namespace engine
