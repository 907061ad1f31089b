// Gives the image of its object another sprite in some languages. The one that it starts with is the English one.
#pragma once

#include "game/Game.h"
#include "game/foundation/settings/Language.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace game {

struct UITranslationImagePair {
    DESCRIBED(UITranslationImagePair)

    game::Language Language = game::Language::English;
    Ref<engine::Sprite> Sprite;
};

class UI_OverrideTranslationImage : public Component {
    DESCRIBED(UI_OverrideTranslationImage)

    Ref<Image> ImageComponent() const;
    Ref<Sprite> GetSprite(Language language) const;

private:
    void OnFirstFrame() override;
    void ApplyLanguage();

    std::vector<UITranslationImagePair> m_OverridenTranslations;

    Ref<Sprite> m_DefaultSprite;
};

} // namespace game
