// Puts a volume's bloom and chromatic aberration into their fast mode, if the quality level is low when it is created.
#pragma once

#include "game/Game.h"

namespace engine {
class PostVolume;
} // namespace engine

namespace game {

class RuntimePostProcessFastMode final : public Component {
    DESCRIBED(RuntimePostProcessFastMode)

    static constexpr int MaxQualityLevel = 3;

    void OnCreate() override;

    Ref<PostVolume> m_Volume; // none: the one beside it
};

} // namespace game
