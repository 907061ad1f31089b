// The portrait of someone who talks, with their name, voice and colour. Each stage shows fresh copies of the templates.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Animator;
class Image;
} // namespace engine

namespace game {

class PhonemeSettings;

struct DialogueActorParams {
    std::string ActorId;
    bool IsMirrored = false;
    bool IsActive = false;
    bool IsKnown = false;
    std::string AnimatorTrigger;
};

class DialogueActorController final : public Component {
    DESCRIBED(DialogueActorController)

    // Of a copy. Who stood on that side with the same trigger before doesn't play it again.
    void Init(const DialogueActorParams& data, const std::string& lastActorId, const std::string& lastAnimatorTrigger);
    void RefreshActor();
    void ValidateVisuals(); // who doesn't speak is grey
    void SetEndedTrigger();

    const std::string& NameKey() const;
    std::string GetActorName() const;
    Color DialogueWindowColor() const { return m_DialogWindowColor; }

    void GatherAllSpriteRenderers(); // for authoring

    std::string ActorId;
    bool IsMirrored = false; // on the left
    bool IsActorKnown = false;
    bool IsActive = false; // speaks
    Ref<game::PhonemeSettings> PhonemeSettings;

private:
    Ref<Animator> m_Animator;
    std::vector<Ref<Image>> m_SpriteRenderers;
    std::string m_DefaultNameTranslationKey;
    std::string m_UnknownNameTranslationKey; // until they are introduced
    Color m_DialogWindowColor{1, 1, 1, 1};
};

} // namespace game
