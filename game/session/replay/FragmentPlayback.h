// Plays one fragment in its scene. Every physics step takes one recorded step, so the run can't drift; input follows
// that progress, and real time only where the recording has no steps, as in a menu.
#pragma once

#include "game/session/replay/PackageMatcher.h"
#include "game/session/replay/format/FrameStream.h"

namespace game::Autoplay {

class FragmentPlayback {
public:
    explicit FragmentPlayback(FrameStream& frames);

    // Once in every frame, and after every physics step.
    void ApplyDueInputFrames();
    void ApplyPhysicsStep();

    std::optional<SceneEndReason> EndReason() const { return m_EndReason; } // none while it plays
    int MappedPackageCount() const { return m_Packages.MappedCount(); }

private:
    // Input whose next physics frame lies no further ahead is part of driving, and doesn't wait for real time.
    static constexpr float PauseRunThresholdSeconds = 0.25f;
    static constexpr float k_LongestStall = 10; // unscaled seconds

    float ReplayTime() const { return m_ResyncTime + (Clock::RealTime() - m_ResyncRealtime); }
    bool IsInputNext();
    void EndIfStalled();
    void ApplyInputFrame();
    void ApplyPhysicsFrame(ReplayFrame frame);
    void StompPackages(const ReplayFrame& frame) const;
    void ProcessEvents(const ReplayFrame& frame);

    FrameStream& m_Frames;
    PackageMatcher m_Packages;
    float m_ResyncTime = 0, m_ResyncRealtime = Clock::RealTime(); // the recording's and ours, at the last step
    float m_StalledSeconds = 0;                                   // for which the next recorded step has waited
    std::optional<ReplayFrame> m_LastPhysics;
    std::optional<SceneEndReason> m_EndReason;
};

} // namespace game::Autoplay
