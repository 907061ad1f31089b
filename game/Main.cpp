#include "engine/platform/Application.h"
#include "engine/scene/ContentCheck.h"

#include <cstdio>

using namespace engine;

int main(int argc, char** argv) try {
    Options options = Options::Parse({argv + 1, argv + argc});
    options.windowTitle = "Far Valley Haulage";
    if (options.help) {
        std::fputs(Options::Help().c_str(), stdout);
        return 0;
    }
    Application application(options);
    if (options.checkContent)
        return ContentCheck::Run() > 0;
    while (!Application::IsQuitting())
        application.Frame();
    return Application::ExitCode();
} catch (const std::exception& error) {
    Log::Error(error.what());
    return 1;
}
