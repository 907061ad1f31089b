// A game whose scene holds the input hub and nothing else.
#pragma once

#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "tests/support/TestGame.h"

namespace test {

class TestHub : public TestGame {
public:
    explicit TestHub(Profile profile = Profile::Desktop) : TestGame({}, profile) { LoadHub(); }

    void LoadHub() {
        LoadScene(R"([{"components": {"GameInitializer": {}, "GameInitializerLauncher": {}, "InputController": {}}}])");
        Frames();
    }

    // One control of a virtual device, in the next frame.
    static void Move(std::string_view path, float value) {
        const Control& control = ControlLayout::Get(path);
        Input::Queue({VirtualPlayer::Device(control.kind), &control}, {value, 0});
    }
};

} // namespace test
