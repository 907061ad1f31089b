/*
 * Fills in the options, starts the application from them and then moves it on frame by frame. Time
 * passes only through Frames, on which both Seconds and RunUntil are built. Content that a test
 * brings along is added under numbered file names.
 */
#include "tests/support/TestGame.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace test {

TestGame::TestGame(std::string firstScene, Profile profile) {
    options.headless = true;
    options.screenWidth = 640;
    options.screenHeight = 360;
    options.dataFolder = data.path;
    options.profile = profile;
    options.language = "en";
    options.headlessFrameLength = 1.0 / 60;
    options.firstScene = std::move(firstScene);
    Restart();
}

void TestGame::Restart() {
    m_Application.emplace(options);
}

void TestGame::Frames(int count) {
    for (int frame = 0; frame < count; ++frame)
        m_Application->Frame();
}

void TestGame::Seconds(float seconds) {
    // With frames of 1/60 s, 0.3 s make 18 frames.
    Frames(RoundToInt(float(seconds / *options.headlessFrameLength)));
}

bool TestGame::RunUntil(const std::function<bool()>& condition, float mostSeconds) {
    // The condition is tested before the clock, so one that is already met costs no frame, and one
    // met in the very last frame still counts.
    for (const float end = Clock::UnscaledTime() + mostSeconds; !condition(); Frames())
        if (Clock::UnscaledTime() >= end)
            return false;
    return true;
}

void TestGame::LoadScene(std::string_view objects, const std::string& name) {
    Scenes::AddScene(name, Format("{{\"children\": {}}}", objects));
    Scenes::Load(name);
    Scenes::CarryOutRequest();
}

Ref<Object> TestGame::Spawn(std::string_view object, Ref<Object> parent) {
    // The counter is shared with AddAssets and never goes back, so no later object reuses an
    // earlier template's name.
    const std::string name = Format("Test{}", ++m_AddedFiles);
    Assets::AddFile(Format("templates/{}.json", name), std::string(object));
    return Template::Find(name)->Copy(parent);
}

void TestGame::AddAssets(std::string_view assets) {
    Assets::AddFile(Format("data/Test{}.json", ++m_AddedFiles), std::string(assets));
}

} // namespace test
