// The furthest save of the story, from which the explore slot is made. None is kept yet.
#pragma once

namespace game {

class StoryPeakSave {
public:
    static void CaptureStoredSave() {}
};

} // namespace game
