/*
 * Plays short scenes in a real window by pushing SDL events and running frames, and checks the
 * choice of swap interval without one. The scenes change things that belong to the whole process,
 * such as environment variables, the quitting state and the playsByItself hook, so each is a plain
 * function that its test hands to ExpectToPassAlone.
 */
#include "engine/platform/Window.h"

#include "engine/platform/Screen.h"
#include "tests/support/OwnProcess.h"
#include "tests/support/WindowedGame.h"

#include <thread>

namespace test {
namespace {

void PushWindowEvent(Uint8 kind) {
    PushEvent({.window = {.type = SDL_WINDOWEVENT, .event = kind}});
}

// Comes back to the window after a moment.
struct Player : Component {
    void OnApplicationPause(bool paused) override {
        pauses.push_back(paused);
        // The game's loop stands still during a pause, so the event that ends it has to come from
        // another thread. The thread captures nothing and may outlive the component.
        if (paused)
            std::thread([] {
                std::this_thread::sleep_for(std::chrono::milliseconds(200));
                PushWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
            }).detach();
    }
    std::vector<bool> pauses;
};

// Both events are queued before the next frame. Code that only asked whether the key is down at
// that time would miss the tap.
void TapKey(SDL_Scancode key) {
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP})
        PushEvent({.key = {.type = type, .keysym = {.scancode = key}}});
}

void PlayInAWindow() {
    WindowedGame game;
    const auto player = Object::Create("Player")->Add<Player>();
    game.Spawn(R"({"components": {"Camera": {}}})");
    const float start = Clock::UnscaledTime();
    PushWindowEvent(SDL_WINDOWEVENT_FOCUS_LOST);
    // The frame takes in the loss of focus, waits about 200 ms for its return and then goes on, so
    // one call yields both notices.
    game.Frames();
    EXPECT_THAT(player->pauses, testing::ElementsAre(true, false));
    EXPECT_LE(Clock::UnscaledTime() - start, Clock::k_LongestFrame) << "no time passes in a pause";

    Application::playsByItself = [] { return true; };
    PushWindowEvent(SDL_WINDOWEVENT_FOCUS_LOST);
    game.Frames(3);
    // Still the two notices from before: a game that plays by itself does not pause.
    EXPECT_EQ(player->pauses.size(), 2u);

    PushEvent({.type = SDL_QUIT});
    game.Frames();
    EXPECT_TRUE(Application::IsQuitting());
}

void TypeIntoTheConsole() {
    WindowedGame game;
    TapKey(SDL_SCANCODE_GRAVE);
    game.Frames(4);
    PushEvent({.text = {.type = SDL_TEXTINPUT, .text = "quitt"}});
    for (const SDL_Scancode key : {SDL_SCANCODE_BACKSPACE, SDL_SCANCODE_RETURN}) {
        // A frame runs before each tap, so the text is in before Backspace makes "quit" of it, and
        // that is done before Return sends it.
        game.Frames();
        TapKey(key);
    }
    game.Frames();
    EXPECT_TRUE(Application::IsQuitting());
}

void OpenOnASmallDesktop() {
    WindowedGame game;
    const DisplayMode desktop = Screen::CurrentMode();
    // This asks for twice the desktop's width at 16:9. On a desktop 1280 wide, 2560 x 1440 has to
    // shrink to 1280 x 720, keeping its shape.
    game.options.screenWidth = 16 * desktop.width / 8;
    game.options.screenHeight = 9 * desktop.width / 8;
    game.Restart();
    EXPECT_EQ(Screen::Width(), desktop.width);
    EXPECT_EQ(Screen::Height(), 9 * desktop.width / 16);

    // A size given by the user is taken as it is, even where the desktop is smaller.
    game.options.Amend(std::array{"--size", "1600x900"});
    game.Restart();
    EXPECT_EQ(Screen::Width(), 1600);
    SDL_SetWindowSize(Window::Handle(), 800, 600);
    game.Frames();
    EXPECT_EQ(Screen::Width(), 800);
}

void OpenWithoutADisplay() {
    // Without these variables SDL finds neither a chosen driver nor a display server.
    for (const char* variable : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"})
        unsetenv(variable);
    EXPECT_THAT([] { Window::Open("", true); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("no display")));
}

TEST(Window, DrawsFramesAndHandsOnPauseAndQuit) {
    ExpectToPassAlone(PlayInAWindow);
}

TEST(Window, TheConsoleHearsKeysThatAreTappedWithinOneFrame) {
    ExpectToPassAlone(TypeIntoTheConsole);
}

TEST(Window, FitsTheDesktopUnlessASizeIsGiven) {
    ExpectToPassAlone(OpenOnASmallDesktop);
}

TEST(Window, RefusesToRunUnseen) {
    ExpectToPassAlone(OpenWithoutADisplay);
}

TEST(Screen, NeverShowsMoreFramesThanTheTarget) {
    TestGame game;
    // At 60 refreshes a second the interval is 60 / target rounded up and at least 1: 59 gives 2,
    // since 1 would show 60 frames, and 24 gives 3, which is 20 frames. The -1 sets no limit.
    for (const auto& [target, refreshes] : {std::pair{-1, 1}, {1000, 1}, {60, 1}, {59, 2}, {30, 2}, {24, 3}}) {
        Screen::SetTargetFrameRate(target);
        EXPECT_EQ(Screen::SwapInterval(), refreshes) << target;
    }
}

} // namespace
} // namespace test
