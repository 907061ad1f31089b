// A component that writes down its callbacks, for the tests of the scene.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "tests/support/TestGame.h"

namespace test {

class Probe : public Component {
    DESCRIBED(Probe)

    // "a.create b.enable ..." since the last call.
    static std::string TakeCalls();

    int ExecutionOrder() const override { return order; }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstFrame() override { Note("first"); }
    void OnFrame() override { Note("frame"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void Note(const std::string& what);

    int order = 0;
    Ref<Probe> other;
    Ref<Asset> asset;
    WiredEvent<std::string> wired;
    std::map<std::string, std::function<void()>> on;
};

} // namespace test
