/*
 * Keeps saved games and achievements as files and queues the answers to requests by a clock of its
 * own. Requests go through Serve, which does the work at once and files the answer under the time
 * it is due. DeliverAnswers moves the clock on and calls what has come due, so no answer runs
 * inside its own request.
 */
#include "engine/platform/FolderGameServices.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace engine {

FolderGameServices::Stored FolderGameServices::Load(const std::string& name) const {
    std::error_code missing;
    if (const auto size = std::filesystem::file_size(m_Folder / name, missing); !missing && size > k_LargestFile)
        throw std::system_error(EFBIG, std::generic_category(), name);
    const std::string file = ReadFileIfPresent(m_Folder / name).value_or("");
    const size_t lineEnd = file.find('\n');
    const auto words = SplitWords(std::string_view(file).substr(0, lineEnd));
    // A file without a first line of two words is taken whole as the bytes, at version 0. "3
    // 12.5", a line break and "abc" give version 3, 12.5 seconds and "abc".
    if (lineEnd == std::string::npos || words.size() != 2)
        return {.bytes = file};
    return {ParseInteger(words[0]).value_or(0), ParseNumber(words[1]).value_or(0), file.substr(lineEnd + 1)};
}

void FolderGameServices::Store(const std::string& name, const Stored& game) const {
    ReplaceFileSafely(m_Folder / name, Format("{} {}\n{}", game.version, game.playedSeconds, game.bytes));
}

template <class Result, class Work>
void FolderGameServices::Serve(Request request, Answer<Result> answer, Result failure, const Work& work) {
    const Fate fate = script ? script(request) : Fate{};
    // The failure stands as the result until the work succeeds, so a scripted failure and a
    // std::system_error both answer with it.
    Result result = std::move(failure);
    try {
        if (!fate.fails)
            result = work();
    } catch (const std::system_error& error) {
        Log::Warning("The folder of the game services failed: {}", error.what());
    }
    for (const double delay : fate.answers)
        m_Answers.emplace(m_Now + delay, [answer, result] { answer(result); });
}

void FolderGameServices::SignIn(bool isManual, Answer<SignInStatus> answer) {
    Serve(Request::SignIn, answer, SignInStatus::InternalError, [] { return SignInStatus::Success; });
}

void FolderGameServices::Open(const std::string& name, Answer<std::optional<SavedGame>> answer) {
    Serve(Request::Open, answer, {}, [&] { return SavedGame{name, Load(name).version}; });
}

void FolderGameServices::Read(const SavedGame& game, Answer<std::optional<std::string>> answer) {
    Serve(Request::Read, answer, {}, [&] { return Load(game.name).bytes; });
}

void FolderGameServices::Commit(const SavedGame& game, std::string bytes, double playedSeconds, Answer<bool> answer) {
    Serve(Request::Commit, answer, false, [&] {
        const Stored present = Load(game.name);
        // If two games start from version 4, the first commit makes it 5. The second no longer
        // matches and is stored only with a longer played time, yet it is answered with true as
        // well.
        if (present.version == game.version || playedSeconds > present.playedSeconds)
            Store(game.name, {int64_t(uint64_t(present.version) + 1), playedSeconds, bytes});
        return true;
    });
}

void FolderGameServices::Unlock(const std::string& achievementId, Answer<bool> answer) {
    Serve(Request::Unlock, answer, false, [&] {
        WriteFile(AchievementFile(achievementId), "");
        return true;
    });
}

void FolderGameServices::DeliverAnswers(double secondsPassed) {
    m_Now += secondsPassed;
    // The entry is taken out before its answer runs, as the answer may make a new request and so
    // add to the queue.
    while (!m_Answers.empty() && Clock::HasCome(m_Answers.begin()->first, m_Now))
        m_Answers.extract(m_Answers.begin()).mapped()();
}

} // namespace engine
