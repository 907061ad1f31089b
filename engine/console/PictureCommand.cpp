// The command that takes pictures.
#include "engine/console/Console.h"
#include "engine/core/Log.h"
#include "engine/render/Rendering.h"

namespace engine {

CONSOLE_COMMAND("picture", "FILE", "Saves what the player would see now, as a PNG file in the output folder.") {
    const std::optional<Path> file = Console::OutputFile(line.Text(0));
    if (!file)
        return;
    Rendering::SavePicture(*file);
    Log::Info("Saved {}", *file);
}

} // namespace engine
