// The voice of the talks: it babbles any text in syllables, and tells the display when to show which word.
// A text is laid out on one tween, in real time, before it begins. Sentence.h tells the tags.
#pragma once

#include "engine/animation/Tween.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/voice/PhonemeSettings.h"

namespace game {

class Sentence;

class PhonemeSystem : public Component {
    DESCRIBED(PhonemeSystem)

    // The next piece of the text, without tags; its length in code points; seconds for each of them, or -1.
    using WordCallback =
        std::function<void(const std::string& chunk, int chunkLength, float letterTime, bool isReaction)>;

    void SetPhonemes(); // after assigning Settings; keys that the new voice lacks stay
    void PlaceSourcesAtCar();

    // Replaces whatever is being said.
    void SayDialogue(std::string_view text, WordCallback onWordReadFromPhonemes, float dialogueSpeed,
                     bool forcePhonemesOnUnknownCharacters);
    // Any one of them, after the delay and after what is being said.
    void SayRandomText(const std::vector<std::string>& texts, float delay);
    void StopDialogue();
    void SkipSentence() { StopDialogue(); }
    void StopAudioSources();

    bool IsSentenceInProgress() const { return bool(m_DialogueSequence); }
    bool CheckIfSequenceComplete() const { return !m_DialogueSequence; }
    float AverageDialogueElementDuration() const { return curTime / float(playbackElementsCount); }
    Ref<SoundSource> FirstPhonemeSource() const { return PhonemeSources.empty() ? nullptr : PhonemeSources.front(); }

    void OnCreate() override;

    Ref<PhonemeSettings> Settings;
    Event<const std::string&> DialogueAction; // the name of an event reaction, when its time comes
    Ref<Tween> m_DialogueSequence;

private:
    void BeginDialogue(WordCallback onWord, float dialogueSpeed);
    void SayEnqueuedText();
    void SaySentence(const Sentence& sentence, bool forcePhonemesOnUnknownCharacters);
    void SayWord(const Sentence& sentence, size_t index, const Curve& melody, bool forcePhonemesOnUnknownCharacters);
    void SetPitchShift(float tempo);
    float WindowFor(float tempo) const;
    void Reveal(std::u32string_view chunk, float letterTime, bool isReaction);

    void React(const std::string& name, std::u32string_view chunk);
    Ref<SoundClip> ChooseReactionClip(const std::string& name) const;
    void PlayReaction(Ref<SoundClip> clip);
    void PlayEvent(Ref<SoundClip> clip);
    void PlaySound(float time, Ref<SoundSource> source, Ref<SoundClip> clip, float volume, float pitch,
                   float clipStart);

    Ref<Object> phonemeSourcesRoot, phonemeSourceObject, eventSourceObject;
    Ref<SoundSource> PhonemeStaticSource;
    SoundBus dialogueMixer;
    float EventsVolume = 1;
    float pauseTime = 0;                   // s after every word; each sentence multiplies it by its tempo
    float defaultFFT = 768, maxFFT = 1695; // the pitch shifter's window at the usual tempo, and at the slowest

    std::vector<Ref<SoundSource>> PhonemeSources, EventSources;
    size_t m_NextPhonemeSourceIndex = 0, m_NextEventSourceIndex = 0;
    std::vector<PhonemeSettings::LetterSounds> m_LetterToSounds;
    Ref<Tween> m_EnqueuedSequence;
    std::string m_EnqueuedText;

    // Of the text that is laid out.
    WordCallback m_OnWord;
    float curTime = 0, m_LastTextChunkTime = 0;
    float defaultSpeechTempo = 1, baseSpeechTempo = 1, speechTempo = 1; // the caller's; times the voice's; now
    bool tempoChange = false;
    int playbackElementsCount = 0;
};

} // namespace game
