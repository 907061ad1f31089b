// One bubble: a plate with a text.
#pragma once

#include "game/Game.h"
#include "game/foundation/settings/Language.h"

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
    void OnFrame() override;

    Ref<Text> m_Text;
    Ref<Image> m_BackImage;

    std::string m_TextId;
    Language m_Language = Language::English; // of the text
};

} // namespace game
