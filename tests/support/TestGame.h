// The whole game, headless, in this process, with a data folder of its own. One at a time.
#pragma once

#include "engine/Application.h"
#include "engine/scene/World.h"
#include "game/Game.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace test {

using namespace game;

class TestGame {
public:
    // Without a first scene the world is empty, but all assets and templates are there.
    explicit TestGame(std::string firstScene = {}, Profile profile = Profile::Desktop);

    // Quits and starts again with the same data and options.
    void Restart();
    void Stop() { m_Application.reset(); }

    void Frames(int count = 1);
    void Seconds(float seconds);
    // False if the condition isn't met in time.
    bool RunUntil(const std::function<bool()>& condition, float mostSeconds = 10);

    // Replaces the scene at once by one with these objects, given as the JSON list of a scene file.
    void LoadScene(std::string_view objects, const std::string& name = "Test");
    // Adds one object, given as in a template file.
    Ref<Object> Spawn(std::string_view object, Ref<Object> parent = {});
    // Assets as in a data file.
    void AddAssets(std::string_view assets);

    LogWatch log;
    TemporaryFolder data;
    Options options;

private:
    std::optional<Application> m_Application;
    int m_AddedFiles = 0;
};

} // namespace test
