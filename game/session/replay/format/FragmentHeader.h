// What a fragment, the recording of one visit to a scene, begins with: the save and the packages at that moment.
#pragma once

#include "game/Game.h"

namespace game::Autoplay {

struct FragmentMeta {
    DESCRIBED(FragmentMeta)
    int formatVersion = 0;
    std::string gameVersion, buildGuid;
    float fixedDeltaTime = 0;
};

struct KeyValueEntry {
    DESCRIBED(KeyValueEntry)
    std::string key, value;
};

struct PackageDictEntry {
    DESCRIBED(PackageDictEntry)
    int i = 0; // the package's key in this fragment
    std::string packageId, source;
    int counterId = 0;
};

struct FragmentHeader {
    DESCRIBED(FragmentHeader)
    static constexpr int CurrentFormatVersion = 3;

    FragmentMeta meta; // version 0 has none
    std::vector<KeyValueEntry> prefs;
    std::vector<PackageDictEntry> packagesDict;
};

} // namespace game::Autoplay
