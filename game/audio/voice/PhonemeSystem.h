// The voice of the talks. Not built yet: it says nothing, and hands the whole text over at once.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/voice/PhonemeSettings.h"

namespace game {

class PhonemeSystem : public Component {
    DESCRIBED(PhonemeSystem)

    // The next piece of the text, tags included; its length in code points; seconds for each of them, or -1.
    using WordCallback =
        std::function<void(const std::string& chunk, int chunkLength, float letterTime, bool isReaction)>;

    void SetPhonemes() {} // after assigning Settings
    void PlaceSourcesAtCar() {}
    void SayDialogue(std::string_view text, WordCallback onWordReadFromPhonemes, float dialogueSpeed,
                     bool forcePhonemesOnUnknownCharacters);
    bool IsSentenceInProgress() const { return bool(m_DialogueSequence); }
    bool CheckIfSequenceComplete() const { return !m_DialogueSequence; }
    void StopDialogue();
    void StopAudioSources() {}
    Ref<SoundSource> FirstPhonemeSource() const { return nullptr; }

    Ref<PhonemeSettings> Settings;
    Ref<Tween> m_DialogueSequence;
};

} // namespace game
