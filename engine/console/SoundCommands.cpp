// Recording what is heard.
#include "engine/console/Console.h"
#include "engine/content/SoundFileWriter.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundFormat.h"

namespace engine {

CONSOLE_COMMAND("sound", "FILE", "Records what is heard into a WAV file, until the next one or the end of the game.") {
    const auto file = Console::OutputFile(line.Text(0));
    if (!file)
        return;
    const auto writer = std::make_shared<SoundFileWriter>(*file, k_MixRate, int(k_MixChannels));
    line.KeepRunning([writer, recording = std::make_shared<SoundRecording>()] {
        writer->Write(recording->Take());
        return true;
    });
}

} // namespace engine
