// One bubble: a plate with a text.
#pragma once

#include "game/Game.h"

namespace engine {
class Image;
class Rectangle;
class Text;
} // namespace engine

namespace game {

class TutorialController final : public Component {
    DESCRIBED(TutorialController)

    void SetData(std::string_view textId);
    Ref<Rectangle> ContentRect() const;

private:
    Ref<Text> m_Text;
    Ref<Image> m_BackImage;
};

} // namespace game
