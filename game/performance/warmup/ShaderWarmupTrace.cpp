// The controller's trace mode.
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Rendering.h"
#include "game/foundation/saving/SaveSlot.h"
#include "game/performance/warmup/PsoBuilder.h"
#include "game/performance/warmup/PsoTraceDiff.h"
#include "game/performance/warmup/ShaderWarmupController.h"

namespace game::Core {

// Zero and negative values all mean Warmup, so -1 is stored as 0. The choice is saved and logged
// even when no controller exists or the PSO API is absent; only starting or stopping a trace needs
// both.
void ShaderWarmupController::SetPsoMode(int value) {
    s_Mode = value > 0 ? PsoMode::Trace : PsoMode::Warmup;
    Prefs::SetInt(PsoModeKey, int(PsoMode(s_Mode)));
    SaveSlot::SavePrefs();
    LogMode();
    if (!s_Instance || !PsoBuilder::PsoApi())
        return;
    if (s_Mode == PsoMode::Trace)
        s_Instance->StartTrace();
    else
        s_Instance->StopTrace("mode " + ToText(s_Mode), true);
}

// The graphics API is part of the name, so traces made under different APIs don't mix.
Path ShaderWarmupController::TracePath() {
    return Folders::SavedData() / Format("pso_{}.graphicsstate", Rendering::Gpu().api);
}

void ShaderWarmupController::LogMode() {
    Log::Info("PSO mode {} (api {}, pso {}, trace file {})", s_Mode, Rendering::Gpu().api,
              PsoBuilder::PsoApi() ? "True" : "False", TracePath());
}

void ShaderWarmupController::OnApplicationPause(bool paused) {
    if (s_Instance != this || !PsoBuilder::PsoApi())
        return;
    if (paused)
        StopTrace("pause", true);
    else if (s_Mode == PsoMode::Trace)
        StartTrace();
}

void ShaderWarmupController::OnApplicationQuit() {
    StopTrace("quit", true);
}

// Traces add up over runs, in one file.
void ShaderWarmupController::StartTrace() {
    // SetPsoMode and a resume can both arrive here while a trace is running.
    if (m_Tracing)
        return;
    // The collection survives StopTrace, so a restart adds to what is in memory and the file is
    // read just once. Loading comes before tracing so that the next save holds the old states
    // together with the new.
    if (!m_Trace) {
        m_Trace = PsoBuilder::NewCollection();
        m_Trace->Load(TracePath());
    }
    m_Tracing = m_Trace->BeginTrace();
    Log::Info("PSO trace {}: {} variants, {} states already in {}", m_Tracing ? "started" : "FAILED to start",
              m_Trace->Variants().size(), m_Trace->StateCount(), TracePath());
}

void ShaderWarmupController::StopTrace(const std::string& reason, bool diff) {
    // Clearing the flag in the test makes a quit after a pause do nothing. It also guarantees that
    // m_Trace exists below, since only StartTrace sets the flag.
    if (!std::exchange(m_Tracing, false))
        return;
    m_Trace->EndTrace();
    Log::Info("PSO trace stopped ({}): {} variants, {} states, {} {}", reason, m_Trace->Variants().size(),
              m_Trace->StateCount(), m_Trace->Save(TracePath()) ? "saved to" : "NOT saved to", TracePath());
    // The trace has been through Save by now, so a failing comparison costs only its report.
    try {
        if (diff)
            DiffTrace();
    } catch (const std::exception& error) {
        Log::Warning("PSO trace diff failed: {}", error.what());
    }
}

void ShaderWarmupController::DiffTrace() {
    if (!m_Variants)
        return;
    const PsoTraceDiff diff(*m_Trace, *m_Variants, *m_Targets);
    Log::Info(diff.Summary());
    if (!diff.Details().empty())
        LogChunked("PSO trace diff details:\n" + diff.Details());
}

} // namespace game::Core
