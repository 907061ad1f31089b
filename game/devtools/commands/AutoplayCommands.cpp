// The console's commands that record and replay sessions.
#include "engine/console/Console.h"
#include "engine/console/ConsoleWindow.h"
#include "engine/platform/FileNames.h"
#include "game/session/replay/AutoplayBundle.h"
#include "game/session/replay/AutoplayPaths.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/session/replay/SessionRecorder.h"

namespace game::Autoplay {

namespace {

// The console closes only once Play has reported success, so after a failure it stays open.
void PlayFrom(const std::string& sessionId, int startFragment, bool cascade) {
    if (SessionPlayer::Play(sessionId, startFragment, cascade) && ConsoleWindow::IsVisible())
        ConsoleWindow::Hide();
}

} // namespace

CONSOLE_COMMAND("AP.Record", "SESSION", "Start recording a session under a specific name.") {
    // Logs the name that Start gives back, not the typed one; an empty result logs nothing here.
    if (const auto name = SessionRecorder::Start(line.Text(0)))
        Log::Info("[REC] Recording started: {}", *name);
}

// Shares its name with the command above and differs in taking a fragment number as well.
CONSOLE_COMMAND("AP.Record", "SESSION FRAGMENT",
                "Re-record a single fragment of an existing session. Args: sessionName, fragmentNumber.") {
    if (const auto name = SessionRecorder::ReRecord(line.Text(0), line.Integer(1)))
        Log::Info("[REC] Re-recording fragment #{0} of: {1}", line.Integer(1), *name);
}

CONSOLE_COMMAND("AP.Stop", "", "Stop the current recording or playback session.") {
    // Both are stopped without asking which one is running, and the line below is logged in either
    // case.
    SessionRecorder::Stop();
    SessionPlayer::Stop();
    Log::Info("[AUTOPLAY] Stopped.");
}

CONSOLE_COMMAND("AP.List", "", "List the sessions recorded in the data folder, and those shipped with the game.") {
    std::string text = Format("[AUTOPLAY] Sessions in {}:", AutoplayPaths::SessionsRoot());
    for (const Path& folder : FoldersIn(AutoplayPaths::SessionsRoot()))
        text += Format("\n {}", folder.filename());
    // Until the manifest is ready the heading says so, since the list under it may still be short.
    text +=
        AutoplayBundle::IsReady() ? "\nBundled in ShippedData:" : "\nBundled in ShippedData (manifest still loading):";
    // Numbers start at 1 and count the bundled sessions only; the folders above are listed by
    // name.
    for (int number = 0; const auto& session : AutoplayBundle::Sessions())
        text += Format("\n {0}: {1}", ++number, session.id);
    Log::Info(text);
}

CONSOLE_COMMAND("AP.Play", "SESSION",
                "Play back a session as ground-truth, cascading through all fragments. Arg: sessionId.") {
    // The same as AP.PlayFrom with fragment 1 and cascade 1.
    PlayFrom(line.Text(0), 1, true);
}

CONSOLE_COMMAND("AP.PlayFrom", "SESSION FRAGMENT CASCADE",
                "Play back from a specific fragment. Args: sessionId, startFragment (1-based), cascade (0/1).") {
    // Any number but 0 turns the cascade on.
    PlayFrom(line.Text(0), line.Integer(1), line.Integer(2) != 0);
}

} // namespace game::Autoplay
