// The commands that change the scene and take pictures of it.
#include "engine/console/Console.h"
#include "engine/core/Log.h"
#include "engine/render/Rendering.h"
#include "engine/scene/Scenes.h"

namespace engine {

CONSOLE_COMMAND("scene", "NAME", "Loads a scene, and waits until it stands.") {
    // Asked first, so that a mistyped name fails at once and lists the names that would do.
    if (!Scenes::CanLoad(line.Text(0)))
        throw CommandError("The scenes are: " + Join(Scenes::AllNames(), ", "));
    // The load starts once, as the lambda is made; from then on the lambda just asks whether it is
    // done.
    line.HoldUntil([loading = Scenes::Load(line.Text(0))] { return loading.IsDone(); });
}

CONSOLE_COMMAND("picture", "FILE", "Saves what the player would see now, as a PNG file in the output folder.") {
    const std::optional<Path> file = Console::OutputFile(line.Text(0));
    if (!file)
        return;
    Rendering::SavePicture(*file);
    Log::Info("Saved {}", *file);
}

} // namespace engine
