// The platform's game services: sign-in, saved games in its cloud, and achievements. Answers come on the main thread,
// in a later frame; a network being what it is, one may also come twice or never.
#pragma once

#include "engine/core/Describe.h"

#include <functional>

namespace engine {

enum class SignInStatus { Success, InternalError, Canceled };
DESCRIBE_ENUM(SignInStatus, Success, InternalError, Canceled)

class GameServices {
public:
    template <class Result>
    using Answer = std::function<void(Result)>;

    // An opened saved game.
    struct SavedGame {
        std::string name;
        int64_t version = 0;
    };

    // Null unless the run has been given some.
    static GameServices* Get() { return s_Installed.get(); }
    static void Install(std::unique_ptr<GameServices> services) { s_Installed = std::move(services); }

    virtual ~GameServices() = default;
    virtual void Activate() = 0;
    virtual void SignIn(bool isManual, Answer<SignInStatus> answer) = 0;
    virtual std::string PlayerId() const = 0;

    // These answer none or false on failure. A saved game that doesn't exist opens, and reads as empty.
    virtual void Open(const std::string& name, Answer<std::optional<SavedGame>> answer) = 0;
    virtual void Read(const SavedGame& game, Answer<std::optional<std::string>> answer) = 0;
    // Of two commits that start from the same version, the one with the longer played time is kept.
    virtual void Commit(const SavedGame& game, std::string bytes, double playedSeconds, Answer<bool> answer) = 0;
    virtual void Unlock(const std::string& achievementId, Answer<bool> answer) = 0;

    // For the application, once a frame and while none run.
    virtual void DeliverAnswers(double secondsPassed) = 0;

private:
    static inline std::unique_ptr<GameServices> s_Installed;
};

} // namespace engine
