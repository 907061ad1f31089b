#include "game/foundation/SelfDestruct.h"

#include "engine/sound/SoundSource.h"

namespace game {

DESCRIBE(SelfDestruct) {
    BASE(Component);
    FIELD(TimeToDestroy);
    FIELD(UseRealtime);
}

void SelfDestruct::OnFrame() {
    TimeToDestroy -= UseRealtime ? Clock::FrameTime() : Clock::UnscaledFrameTime();
    if (TimeToDestroy < 0 &&
        std::ranges::none_of(GetObject().FindAllInChildren<SoundSource>(), &SoundSource::IsPlaying))
        GetObject().Destroy();
}

} // namespace game
