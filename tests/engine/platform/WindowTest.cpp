#include "engine/platform/Window.h"

#include "engine/platform/Screen.h"
#include "tests/support/OwnProcess.h"
#include "tests/support/WindowedGame.h"

#include <SDL2/SDL.h>

namespace test {
namespace {

struct Listener : Component {
    void OnApplicationPause(bool paused) override { pauses.push_back(paused); }
    std::vector<bool> pauses;
};

void PushWindowEvent(Uint8 kind) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = kind}};
    SDL_PushEvent(&event);
}

void TapKey(SDL_Scancode key) {
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
        SDL_Event event{.key = {.type = type, .keysym = {.scancode = key}}};
        SDL_PushEvent(&event);
    }
}

void PlayInAWindow() {
    WindowedGame game;
    const auto listener = Object::Create("Listener")->Add<Listener>();
    game.Spawn(R"({"components": {"Camera": {}}})");
    for (const Uint8 kind : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        PushWindowEvent(kind);
        game.Frames();
    }
    EXPECT_THAT(listener->pauses, testing::ElementsAre(true, false));

    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
    game.Frames();
    EXPECT_TRUE(Application::IsQuitting());
}

void TypeIntoTheConsole() {
    WindowedGame game;
    TapKey(SDL_SCANCODE_GRAVE);
    game.Frames(4);
    SDL_Event typed{.text = {.type = SDL_TEXTINPUT, .text = "quitt"}};
    SDL_PushEvent(&typed);
    for (const SDL_Scancode key : {SDL_SCANCODE_BACKSPACE, SDL_SCANCODE_RETURN}) {
        game.Frames();
        TapKey(key);
    }
    game.Frames();
    EXPECT_TRUE(Application::IsQuitting());
}

void OpenWithoutADisplay() {
    for (const char* variable : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"})
        unsetenv(variable);
    EXPECT_THAT([] { Window::Open(""); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("--headless")));
}

TEST(Window, DrawsFramesAndHandsOnPauseAndQuit) {
    ExpectToPassAlone(PlayInAWindow);
}

TEST(Window, TheConsoleHearsKeysThatAreTappedWithinOneFrame) {
    ExpectToPassAlone(TypeIntoTheConsole);
}

TEST(Window, RefusesToRunUnseen) {
    ExpectToPassAlone(OpenWithoutADisplay);
}

TEST(Screen, NeverShowsMoreFramesThanTheTarget) {
    TestGame game;
    for (const auto& [target, refreshes] : {std::pair{-1, 1}, {1000, 1}, {60, 1}, {59, 2}, {30, 2}, {24, 3}}) {
        Screen::SetTargetFrameRate(target);
        EXPECT_EQ(Screen::SwapInterval(), refreshes) << target;
    }
}

} // namespace
} // namespace test
