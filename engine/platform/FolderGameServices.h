// Stands in for the game services with a folder, which several games can share. A request is carried out at once;
// a script decides what becomes of its answer.
#pragma once

#include "engine/core/Files.h"
#include "engine/platform/GameServices.h"

#include <map>

namespace engine {

class FolderGameServices final : public GameServices {
public:
    static constexpr size_t k_LargestFile = 16 << 20; // a larger one is not read
    enum class Request { SignIn, Open, Read, Commit, Unlock };
    struct Fate {
        bool fails = false;                  // and does nothing
        std::vector<double> answers = {0.1}; // after how many seconds; none is lost, two are doubled
    };
    // The file of a saved game: a line with the first two, then the bytes.
    struct Stored {
        int64_t version = 0;
        double playedSeconds = 0;
        std::string bytes;
    };

    explicit FolderGameServices(Path folder) : m_Folder(std::move(folder)) {}

    // Both throw when the folder fails them.
    Stored Load(const std::string& name) const;
    void Store(const std::string& name, const Stored& game) const;
    Path AchievementFile(const std::string& achievementId) const { return m_Folder / "achievements" / achievementId; }

    void Activate() override {}
    void SignIn(bool isManual, Answer<SignInStatus> answer) override;
    std::string PlayerId() const override { return m_Folder.filename(); }
    void Open(const std::string& name, Answer<std::optional<SavedGame>> answer) override;
    void Read(const SavedGame& game, Answer<std::optional<std::string>> answer) override;
    void Commit(const SavedGame& game, std::string bytes, double playedSeconds, Answer<bool> answer) override;
    void Unlock(const std::string& achievementId, Answer<bool> answer) override;
    void DeliverAnswers(double secondsPassed) override;

    std::function<Fate(Request)> script;

private:
    template <class Result, class Work>
    void Serve(Request request, Answer<Result> answer, Result failure, const Work& work);

    Path m_Folder;
    double m_Now = 0;
    std::multimap<double, std::function<void()>> m_Answers; // by when they are due
};

} // namespace engine
