// Shows all tags of the glyph table in a text.
#pragma once

#include "game/Game.h"

namespace engine {
class Text;
} // namespace engine

namespace game {

class ScriptableTest final : public Component {
    DESCRIBED(ScriptableTest)

    Ref<Text> TextToControl;

private:
    void OnFrame() override;
};

} // namespace game
