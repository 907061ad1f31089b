// The command that checks a screen in every language and shape.
#include "engine/console/Console.h"
#include "engine/platform/Screen.h"
#include "engine/render/Rendering.h"
#include "game/devtools/drivers/ShownTexts.h"
#include "game/foundation/settings/GameSetup.h"

namespace game {
namespace {

// One language at one screen size, and the spot on the sheet where its picture goes.
struct View {
    std::string_view language;
    Vec2i screen;
    Vec2i onSheet; // its lower left corner
};

// The shapes are those of 1280 x 720, 1024 x 768 and 2340 x 1080.
constexpr View k_Views[] = {{"en", {960, 540}, {0, 1080}}, {"de", {960, 540}, {960, 1080}},
                            {"ja", {960, 540}, {0, 540}},  {"ar", {960, 540}, {960, 540}},
                            {"de", {720, 540}, {0, 0}},    {"ar", {1170, 540}, {750, 0}}};
// Two pictures of 960 make the width of 1920, three rows of 540 the height of 1620. The bottom row
// holds 720 and 1170, which leaves a gap of 30 between them.
constexpr Vec2i k_SheetSize{1920, 1620};
constexpr int k_FramesToSettle = 4;

class Inspection {
public:
    explicit Inspection(std::optional<Path> file) : m_File(std::move(file)) {
        if (m_File)
            m_Sheet = {k_SheetSize.x, k_SheetSize.y, std::vector<Snapshot::Pixel>(k_SheetSize.x * k_SheetSize.y)};
    }

    // Once a frame, until it answers true.
    bool Advance() {
        // Work is done on every fourth call. Call 0 shows the first view, call 4 examines it and
        // shows the second, call 24 examines the sixth and puts the old state back, and call 28
        // finishes.
        const size_t next = m_Frames / k_FramesToSettle;
        if (m_Frames++ % k_FramesToSettle != 0)
            return false;
        if (next > std::size(k_Views))
            return Finish();
        // The view examined is the one shown four calls ago, so this must come before Show
        // replaces it.
        if (next > 0)
            Examine(k_Views[next - 1]);
        Show(next < std::size(k_Views) ? k_Views[next] : View{m_Language, m_Screen});
        return false;
    }

private:
    static void Show(const View& view) {
        Core::GameSetup::SetLanguageCode(std::string(view.language));
        Screen::SetSize(view.screen.x, view.screen.y);
    }

    void Examine(const View& view) {
        m_Faults += ShownTexts::Faults(view.language);
        if (!m_File)
            return;
        const Snapshot picture = Rendering::TakeSnapshot();
        // The smaller of both sizes counts, so a snapshot that doesn't match the view neither
        // reads nor writes past a row.
        for (int y = 0; y < std::min(picture.height, view.screen.y); ++y)
            std::copy_n(&picture.At(0, y), std::min(picture.width, view.screen.x),
                        &m_Sheet.pixels[(view.onSheet.y + y) * m_Sheet.width + view.onSheet.x]);
    }

    bool Finish() const {
        // Written before the faults are thrown, so that the picture is there to look at when the
        // check fails.
        if (m_File)
            WriteFile(*m_File, m_Sheet.ToPng());
        if (!m_Faults.empty())
            throw CommandError(m_Faults);
        return true;
    }

    std::optional<Path> m_File;
    // Read when the inspection is made, before the first Show changes the language and the size.
    std::string m_Language = Core::GameSetup::CopyCurrentSetup().value().SelectedLanguageCode;
    Vec2i m_Screen{Screen::Width(), Screen::Height()};
    size_t m_Frames = 0;
    Snapshot m_Sheet;
    std::string m_Faults;
};

} // namespace

CONSOLE_COMMAND("inspect", "FILE",
                "Shows the screen in all languages and three shapes, for half a second, and saves them as one picture. "
                "Fails if a text doesn't fit, is cut off or in the wrong order, or shows a key or a tag.") {
    line.HoldUntil(
        [inspection = Inspection(Console::OutputFile(line.Text(0)))]() mutable { return inspection.Advance(); });
}

} // namespace game
