/*
 * Loads a scripted state from a file in the saved data and answers from it. The script is static,
 * so a new one reaches a provider that is already open.
 */
#include "engine/render/scaling/ScriptedProvider.h"

#include "engine/platform/Folders.h"

namespace engine {

DESCRIBE(PerformanceScript) {
    FIELD(warningLevel);
    FIELD(action);
}

namespace {

Path ScriptFile() {
    return Folders::SavedData() / "performance.json";
}

} // namespace

std::unique_ptr<ScriptedProvider> ScriptedProvider::Open() try {
    const std::optional<PerformanceScript> script = ReadRecord<PerformanceScript>(ReadFile(ScriptFile()).value_or(""));
    s_Script = script.value_or(PerformanceScript{});
    return script ? std::make_unique<ScriptedProvider>() : nullptr;
} catch (const JsonError&) {
    // Text that is not valid JSON counts as no provider, and s_Script stays as it was.
    return nullptr;
}

void ScriptedProvider::Script(const PerformanceScript& script) {
    s_Script = script;
    WriteFile(ScriptFile(), WriteRecord(script));
}

} // namespace engine
