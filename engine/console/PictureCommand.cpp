// The command that takes pictures.
#include "engine/console/Console.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/render/Rendering.h"

namespace engine {

// Lets a drive file check what the player would see.
struct Sight {
    DESCRIBED(Sight)

    // The mean over all pixels and colours, from 0 to 1.
    static float Brightness() {
        const Snapshot picture = Rendering::TakeSnapshot();
        double sum = 0;
        for (const Snapshot::Pixel& pixel : picture.pixels)
            sum += pixel[0] + pixel[1] + pixel[2];
        return float(sum / (3 * 255.0 * picture.pixels.size()));
    }
};

DESCRIBE(Sight) {
    OPERATION(Brightness);
}

CONSOLE_COMMAND("picture", "FILE", "Saves what the player would see now, as a PNG file in the output folder.") {
    const std::optional<Path> file = Console::OutputFile(line.Text(0));
    if (!file)
        return;
    Rendering::SavePicture(*file);
    Log::Info("Saved {}", *file);
}

} // namespace engine
