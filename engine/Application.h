// One run of the game: starts the engine's services, runs frames, and leaves nothing behind when it goes.
#pragma once

#include "engine/platform/Options.h"

#include <chrono>

namespace engine {

class OpenedBundle;

class Application {
public:
    // One at a time. When it returns, the start-up hooks have run and the first scene stands.
    explicit Application(Options options);
    Application(const Application&) = delete;
    ~Application();

    void Frame();

    // The frame goes on to its end.
    static void Quit(int exitCode = 0);
    static bool IsQuitting();
    static int ExitCode();

    // For a component that is told of the end and must still hear from the game services. No frames run any more.
    static void AwaitAnswers(const std::function<bool()>& isDone, double mostSeconds);

    // Tell all components; a pause also flushes the preference store.
    static void SetPaused(bool paused);
    static void SetFocused(bool focused);
    // Whether nobody needs to look. Otherwise all stands still while the window isn't in front.
    static inline bool (*playsByItself)() = nullptr;

private:
    static bool MustPause();
    void Pause();
    void OpenWindow();
    void StartServices();
    void StopServices();
    void PhysicsStep();
    void LoadRequestedScene();
    double MeasureFrame();

    Options m_Options;
    std::unique_ptr<OpenedBundle> m_BuiltIn;
    std::chrono::steady_clock::time_point m_FrameStart = std::chrono::steady_clock::now();
    std::optional<int> m_ExitCode;
    uint64_t m_SceneSeed = 0;
};

} // namespace engine
