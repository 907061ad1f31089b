// The furthest save of the story, from which the explore slot is made. Not built yet: none is kept.
#pragma once

namespace game {

class StoryPeakSave {
public:
    static void CaptureStoredSave() {}
};

} // namespace game
