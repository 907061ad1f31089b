// Recording what is heard.
#include "engine/console/Console.h"
#include "engine/content/SoundFileWriter.h"
#include "engine/core/Log.h"
#include "engine/sound/SoundDiary.h"

namespace engine {

namespace {

class RecordedFile {
public:
    explicit RecordedFile(const std::filesystem::path& file)
        : m_File(file), m_Writer(file, k_MixRate, int(k_MixChannels)) {}
    // The destructor logs the summary and writes the list, so a copy would do both twice.
    RecordedFile(const RecordedFile&) = delete;
    ~RecordedFile() {
        Log::Info("{}: {}", m_File.filename().string(), m_Diary.Summary());
        m_Diary.WriteStarts(std::filesystem::path(m_File).replace_extension(".txt"));
    }

    void GoOn() {
        // Samples and starts are taken in the same call, so the diary gets the starts along with
        // the stretch of sound they belong to.
        const std::vector<float> samples = m_Recording.Take();
        m_Writer.Write(samples);
        m_Diary.Add(samples, m_Recording.TakeStarts());
    }

private:
    std::filesystem::path m_File;
    SoundFileWriter m_Writer;
    SoundRecording m_Recording;
    SoundDiary m_Diary;
};

} // namespace

CONSOLE_COMMAND(
    "sound", "FILE",
    "Records what is heard into a WAV file, until the next one or the end of the game. Its figures are logged, "
    "and a list of what began when lies beside it.") {
    // The recording is shared because a `RecordedFile` cannot be copied, while the lambda that
    // holds it then can. It never ends by itself: the file is finished when the last holder lets
    // go.
    if (const auto file = Console::OutputFile(line.Text(0)))
        line.KeepRunning([recorded = std::make_shared<RecordedFile>(*file)] {
            recorded->GoOn();
            return true;
        });
}

} // namespace engine
