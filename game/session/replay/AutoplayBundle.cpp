/*
 * Keeps the list of sessions shipped with the game, and copies or plays one on request. Bootstrap
 * makes one object that outlives scene changes and runs the routines. LoadManifest fills
 * m_Sessions and then sets m_Ready; Prepare and PlayBundled may be called earlier, since their
 * routines wait for that. Prepare reports the folder of the copied files, while PlayBundled passes
 * a session's id to SessionPlayer.
 */
#include "game/session/replay/AutoplayBundle.h"

#include "engine/platform/FileNames.h"
#include "game/progression/ContentManager.h"
#include "game/session/QuorinSceneManager.h"
#include "game/session/replay/AutoplayFragments.h"
#include "game/session/replay/AutoplayPaths.h"
#include "game/session/replay/SessionPlayer.h"

namespace game::Autoplay {

DESCRIBE(AutoplayBundle) {
    BASE(Component);
}

STARTUP_HOOK(BeforeFirstScene, AutoplayBundle::Bootstrap);

namespace {

using Session = AutoplayBundle::Session;

// Sessions stay in the order in which their ids first appear, and PlayBundled's numbers follow
// that order.
void Add(AutoplayBundle::Listing& listing, std::string_view sessionId, std::string_view fileName) {
    const auto known = std::ranges::find(listing, sessionId, &Session::id);
    (known != listing.end() ? *known : listing.emplace_back(Session{std::string(sessionId)}))
        .files.emplace_back(fileName);
}

std::optional<Path> Extract(const Session& session) {
    const Path source = AutoplayPaths::ShippedDataSessionDir(session.id);
    const Path folder = AutoplayPaths::ExtractedSessionDir(session.id);
    std::string atHand; // the file, for the complaint
    try {
        // The names are checked before remove_all and the first write, so a bad one leaves the
        // disk as it was.
        for (const std::string& file : session.files)
            if (atHand = file; !StaysInside(session.id) || !StaysInside(file))
                throw std::runtime_error("the name leads out of its folder");
        // Files of an earlier copy would otherwise stay among the new ones if the session no
        // longer lists them.
        std::filesystem::remove_all(folder);
        for (const std::string& file : session.files) {
            const std::optional<std::string> bytes = ReadFileIfPresent(source / (atHand = file));
            // One missing file fails the whole session, so the caller gets no folder rather than
            // one with a gap.
            if (!bytes)
                throw std::runtime_error("there is no such file");
            WriteFile(folder / file, *bytes);
        }
    } catch (const std::exception& error) {
        Log::Error("[AUTOPLAY] Failed to extract {}/{} from ShippedData: {}", session.id, atHand, error.what());
        return std::nullopt;
    }
    Log::Info("[AUTOPLAY] Extracted bundled session '{0}' ({1} fragment(s)) to {2}", session.id, session.files.size(),
              folder);
    return folder;
}

} // namespace

void AutoplayBundle::Bootstrap() {
    const Ref<Object> object = Object::Create("[AutoplayBundle]");
    object->KeepAcrossScenes();
    s_Instance = object->Add<AutoplayBundle>();
    s_Instance->StartRoutine(s_Instance->LoadManifest());
}

std::span<const Session> AutoplayBundle::Sessions() {
    return s_Instance ? s_Instance->m_Sessions : std::span<const Session>();
}

bool AutoplayBundle::HasSession(std::string_view sessionId) {
    return std::ranges::count(Sessions(), sessionId, &Session::id) > 0;
}

void AutoplayBundle::Prepare(const std::string& sessionId, OnReady onReady) {
    // Without an instance the answer comes within this call; otherwise it comes from the routine,
    // a frame later at the earliest.
    if (s_Instance)
        s_Instance->StartRoutine(s_Instance->PrepareRoutine(sessionId, onReady));
    else if (onReady)
        onReady(std::nullopt);
}

void AutoplayBundle::PlayBundled(int number) {
    if (s_Instance)
        s_Instance->StartRoutine(s_Instance->PlayBundledRoutine(number));
}

AutoplayBundle::Listing AutoplayBundle::ParseManifest(std::string_view text) {
    Listing listing;
    for (const std::string_view raw : Split(text, "\n")) {
        const std::string_view line = Trim(raw);
        // The first slash divides the line, so "a/b/c" is the file "b/c" of session "a". Blank
        // lines, "/b" and "a/" are skipped.
        if (const size_t slash = line.find('/'); slash != line.npos && slash > 0 && slash + 1 < line.size())
            Add(listing, line.substr(0, slash), line.substr(slash + 1));
    }
    return listing;
}

AutoplayBundle::Listing AutoplayBundle::ScanShippedData() {
    Listing listing;
    for (const Path& folder : FoldersIn(AutoplayPaths::ShippedDataRoot()))
        for (const Path& file : FilesIn(folder, AutoplayFragments::k_Extension))
            Add(listing, folder.filename().native(), file.filename().native());
    return listing;
}

Routine AutoplayBundle::LoadManifest() {
    co_await NextFrame{}; // the start doesn't wait for it
    m_Sessions = ParseManifest(ReadFile(AutoplayPaths::ShippedDataRoot() / ManifestFileName).value_or(""));
    // Set after the list is filled, and for a missing manifest too, or the routines that wait for
    // IsReady would never go on.
    m_Ready = true;
    std::string text = "[AUTOPLAY] Bundled sessions (adb: setprop debug.dunmoray.autoplay <number>):";
    for (int number = 0; const Session& session : m_Sessions)
        text += Format("\n {0}: {1} ({2} fragment(s))", ++number, session.id, session.files.size());
    if (!m_Sessions.empty())
        Log::Info(text);
}

// The id is taken by value, because the caller's string may be gone while the routine waits.
Routine AutoplayBundle::PrepareRoutine(std::string sessionId, OnReady onReady) {
    co_await NextFrame{};
    co_await Until{IsReady};
    const auto session = std::ranges::find(m_Sessions, sessionId, &Session::id);
    const std::optional<Path> folder = session == m_Sessions.end() ? std::nullopt : Extract(*session);
    if (onReady)
        onReady(folder);
}

Routine AutoplayBundle::PlayBundledRoutine(int number) {
    co_await Until{[] { return IsReady() && ContentManager::ActiveInstance() && !QuorinSceneManager::IsLeavingScene; }};
    if (m_Sessions.empty()) {
        Log::Warning("[AUTOPLAY] No bundled sessions in ShippedData; nothing to play.");
        co_return;
    }
    // With three sessions, number 1 picks index 0, 3 picks index 2, and 4 starts again at 0. The
    // list can't be empty here, which the remainder relies on.
    const std::string& id = m_Sessions[size_t(number - 1) % m_Sessions.size()].id;
    Log::Info("[AUTOPLAY] Playing bundled session #{0} -> '{1}'", number, id);
    SessionPlayer::Play(id, 1, true);
}

} // namespace game::Autoplay
