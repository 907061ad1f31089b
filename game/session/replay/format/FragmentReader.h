// Reads a fragment of any version, frame by frame. It throws for one that is missing, cut off or damaged.
#pragma once

#include "engine/platform/BinaryFile.h"
#include "game/session/replay/format/FragmentHeader.h"
#include "game/session/replay/format/ReplayFrame.h"

namespace game::Autoplay {

class FragmentReader {
public:
    explicit FragmentReader(const Path& path);

    const Path& FilePath() const { return m_Path; }
    const FragmentHeader& Header() const { return m_Header; }
    int FormatVersion() const { return m_Header.meta.formatVersion; }
    bool HasRecordedTime() const { return FormatVersion() > 1; }

    std::optional<ReplayFrame> TryReadFrame(); // none at the end

private:
    static constexpr int DrivingRunMaxInputs = 20; // more of them between two steps are a pause

    float EstimateTime(FrameKind kind);

    Path m_Path;
    BinaryReader m_File;
    FragmentHeader m_Header;
    float m_LastTime = 0;

    // For versions without times.
    float m_Step, m_InputInterval, m_LastPhysicsTime = 0;
    int m_InputsSincePhysics = 0;
};

} // namespace game::Autoplay
