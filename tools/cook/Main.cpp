// The content build. It knows nothing of the game's code, so a change there doesn't run it again.
//
//   cook STEP CONTENT COOKED       turns recipes into files: COOKED/shared/** and COOKED/scenes/SCENE/**
//   cook pack CONTENT COOKED DATA  packs those of all steps, and the authored files, into bundles
//   cook pack-samples COOKED DATA  packs COOKED/*/samples/**, which are large and seldom change, into theirs
#include "engine/content/bundles/Catalogue.h"
#include "engine/core/Log.h"
#include "tools/cook/Cookbook.h"
#include "tools/cook/synth/Synthesiser.h"
#include "tools/cook/text/TextTables.h"

#include <functional>

using namespace engine;

namespace {

// Each step is also listed in cmake/Content.cmake, with the files that it reads.
const std::map<std::string, std::function<void(const Path& content, const Path& cooked)>> k_Steps = {
    {"models", Cookbook::CookModels},
    {"photos", Cookbook::CookPhotos},
    {"maps", Cookbook::CookMaps},
    {"lands", Cookbook::CookLands},
    {"texts", CookTexts},
    {"sounds", synth::CookSounds},
    {"music", synth::CookMusic},
};

using Files = std::map<std::string, std::string>;

void AddFiles(Files& files, const Path& folder, const Path& base) {
    for (const Path& file : FilesBelow(folder))
        files[file.lexically_relative(base)] = ReadFile(file).value();
}

void Pack(const Path& content, const Path& cooked, const Path& data) {
    const auto addCooked = [&](Files& files, const Path& folder) {
        for (const auto& [step, run] : k_Steps)
            AddFiles(files, cooked / step / folder, cooked / step / folder);
    };
    Files builtIn;
    AddFiles(builtIn, content / "data", content);
    AddFiles(builtIn, content / "templates", content);
    addCooked(builtIn, "shared");

    for (const Path& bundle : FilesBelow(Catalogue::SceneFolder(data)))
        if (!std::filesystem::exists(content / "scenes" / bundle.stem() += ".json"))
            std::filesystem::remove(bundle);
    for (const Path& scene : FilesBelow(content / "scenes")) {
        Files files{{scene.lexically_relative(content), ReadFile(scene).value()}};
        addCooked(files, "scenes" / scene.stem());
        ReplaceFileSafely(Catalogue::SceneFolder(data) / scene.stem() += Catalogue::k_Extension, Bundle::Pack(files));
    }
    // Last, for the build takes it as the sign of success. A game that is running goes on with the file it has open.
    ReplaceFileSafely(Catalogue::BuiltInFile(data), Bundle::Pack(builtIn));
}

void PackSamples(const Path& cooked, const Path& data) {
    Files samples;
    for (const auto& [step, run] : k_Steps)
        AddFiles(samples, cooked / step / "samples", cooked / step / "samples");
    ReplaceFileSafely(Catalogue::SoundsFile(data), Bundle::Pack(samples));
}

} // namespace

int main(int argc, char** argv) try {
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    if (arguments.size() == 4 && arguments[0] == "pack") {
        Pack(arguments[1], arguments[2], arguments[3]);
    } else if (arguments.size() == 3 && arguments[0] == "pack-samples") {
        PackSamples(arguments[1], arguments[2]);
    } else if (arguments.size() == 3 && k_Steps.contains(arguments[0])) {
        std::filesystem::remove_all(arguments[2]);
        k_Steps.at(arguments[0])(arguments[1], arguments[2]);
    } else {
        throw std::runtime_error(
            "usage: cook STEP CONTENT COOKED | pack CONTENT COOKED DATA | pack-samples COOKED DATA");
    }
    return 0;
} catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
}
