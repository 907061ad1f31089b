/*
 * Runs the registered tests under GoogleMock, with the terminal log held at Warning unless VERBOSE
 * is non-empty.
 */
#include "engine/core/Log.h"
#include "engine/platform/Platform.h"

#include <gmock/gmock.h>

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    if (engine::Platform::Environment("VERBOSE").empty())
        engine::Log::SetTerminalLevel(engine::LogLevel::Warning);
    return RUN_ALL_TESTS();
}
