// Stands in for a phone's system where the saved data hold "performance.json", and tells what that file says.
#pragma once

#include "engine/render/scaling/PerformanceProvider.h"

namespace engine {

struct PerformanceScript {
    DESCRIBED(PerformanceScript)

    WarningLevel warningLevel = WarningLevel::NoWarning;
    PerformanceAction action = PerformanceAction::Stale;
};

class ScriptedProvider final : public PerformanceProvider {
public:
    // None without the file.
    static std::unique_ptr<ScriptedProvider> Open();
    // Writes the file; one that is open goes by it at once.
    static void Script(const PerformanceScript& script);

    bool SupportsWarningLevel() const override { return true; }
    bool SupportsTemperatureLevel() const override { return true; }
    ThermalMetrics Thermal() const override {
        return {s_Script.warningLevel, 0.5f + 0.25f * float(s_Script.warningLevel)};
    }
    PerformanceAction Action() const override { return s_Script.action; }

private:
    static inline PerformanceScript s_Script;
};

} // namespace engine
