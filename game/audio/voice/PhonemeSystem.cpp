/*
 * Turns a text into timed sounds and word callbacks on one tween. BeginDialogue starts a fresh
 * tween and resets the clock, curTime; SaySentence then walks the words, and speech, reactions and
 * pauses are placed at curTime and move it on, so the whole text is laid out before it is heard.
 * What must change during playback, such as a source's clip or the pitch shifter, is put into
 * calls on the tween. When the tween completes, a text left by SayRandomText follows. Settings
 * must be assigned before a text is laid out.
 */
#include "game/audio/voice/PhonemeSystem.h"

#include "engine/core/Random.h"
#include "game/audio/AudioManager.h"
#include "game/audio/Listening.h"
#include "game/audio/voice/SpokenWord.h"

namespace game {

namespace {

// Keeps the voice's tempo above zero, since SaySentence divides the sentence pause by it.
constexpr float k_SlowestTempo = 0.01f;

// Hands the sources out in turn: three of them go 0, 1, 2, 0. Neighbouring syllables may overlap,
// as PhonemeOffset is negative by default, so the next one should not cut off the last. An empty
// list gives null.
Ref<SoundSource> TakeTurn(const std::vector<Ref<SoundSource>>& sources, size_t& next) {
    return sources.empty() ? nullptr : sources[std::exchange(next, (next + 1) % sources.size())];
}

Ref<SoundClip> PickNamed(const PhonemeSettings::ReactionSounds* entry, std::string_view part) {
    // A copy, because the filter below erases from it and the asset must keep its clips.
    SoundClips clips = entry ? entry->Sounds : SoundClips();
    std::erase_if(clips, [part](const Ref<SoundClip>& clip) { return !clip || !Contains(clip->Name(), part); });
    return PickRandom(clips);
}

} // namespace

DESCRIBE(PhonemeSystem) {
    BASE(Component);
    FIELD(Settings);
    FIELD(phonemeSourcesRoot);
    FIELD(phonemeSourceObject);
    FIELD(eventSourceObject);
    FIELD(PhonemeStaticSource);
    FIELD(dialogueMixer);
    FIELD(EventsVolume);
    FIELD(pauseTime);
    FIELD(defaultFFT);
    FIELD(maxFFT);
    OPERATION(SetPhonemes);
    OPERATION(SayRandomText);
    OPERATION(StopDialogue);
    OPERATION(SkipSentence);
    OPERATION(IsSentenceInProgress);
    OPERATION(AverageDialogueElementDuration);
}

void PhonemeSystem::OnCreate() {
    SetPhonemes();
    // If either object is missing, both source lists stay empty. Texts are then still timed and
    // shown, but no syllable sounds.
    if (!phonemeSourceObject || !eventSourceObject) {
        Log::Error("Phoneme System: there is no {} source object.", phonemeSourceObject ? "event" : "phoneme");
        return;
    }
    PhonemeSources = phonemeSourceObject->GetAll<SoundSource>();
    EventSources = eventSourceObject->GetAll<SoundSource>();
}

void PhonemeSystem::SetPhonemes() {
    if (!Settings)
        return;
    for (const PhonemeSettings::LetterSounds& key : Settings->LetterSettings) {
        // A known syllable is overwritten and a new one appended. These are copies, so a later
        // edit of LetterSettings reaches m_LetterToSounds only through another call.
        const auto known = std::ranges::find(m_LetterToSounds, key.Letter, &PhonemeSettings::LetterSounds::Letter);
        (known == m_LetterToSounds.end() ? m_LetterToSounds.emplace_back() : *known) = key;
    }
}

void PhonemeSystem::PlaceSourcesAtCar() {
    if (phonemeSourcesRoot)
        phonemeSourcesRoot->SetPosition(TruckPosition());
}

// Starting and stopping

void PhonemeSystem::SayDialogue(std::string_view text, WordCallback onWordReadFromPhonemes, float dialogueSpeed,
                                bool forcePhonemesOnUnknownCharacters) {
    // Called once, ahead of the loop, so that the sentences share one clock and follow one
    // another.
    BeginDialogue(std::move(onWordReadFromPhonemes), dialogueSpeed);
    for (std::u32string& sentence : Sentence::Split(ToCodePoints(text)))
        SaySentence({std::move(sentence), forcePhonemesOnUnknownCharacters}, forcePhonemesOnUnknownCharacters);
}

void PhonemeSystem::BeginDialogue(WordCallback onWord, float dialogueSpeed) {
    if (m_DialogueSequence)
        m_DialogueSequence->Kill();
    m_DialogueSequence = Tween::Start(*this, TweenClock::Unscaled).OnComplete([this] { SayEnqueuedText(); });
    m_OnWord = std::move(onWord);
    // Drops a text that was waiting for the previous talk to end. A delay still running in
    // m_EnqueuedSequence is not touched and can store its text later.
    m_EnqueuedText.clear();
    defaultSpeechTempo = dialogueSpeed;
    // A voice of 1.2 and a caller's speed of 0.5 give 0.6. defaultSpeechTempo keeps the caller's
    // 0.5 alone, for the shifter's window and for texts said afterwards.
    speechTempo = baseSpeechTempo = std::max(k_SlowestTempo, Settings->BaseSpeechTempo * dialogueSpeed);
    tempoChange = false;
    curTime = m_LastTextChunkTime = 0;
    playbackElementsCount = 0;
}

void PhonemeSystem::SayRandomText(const std::vector<std::string>& texts, float delay) {
    const std::string text = texts.empty() ? "" : texts[Random::Range(0, int(texts.size()))];
    // Returns before the Kill below, so an empty choice leaves an earlier waiting text in place.
    if (text.empty())
        return;
    if (m_EnqueuedSequence)
        m_EnqueuedSequence->Kill();
    m_EnqueuedSequence = Tween::Start(*this, TweenClock::Unscaled).Wait(delay).OnComplete([this, text] {
        m_EnqueuedText = text;
        // While a talk is running the text just waits in m_EnqueuedText, and the completion
        // handler set in BeginDialogue says it.
        if (!m_DialogueSequence)
            SayEnqueuedText();
    });
}

void PhonemeSystem::SayEnqueuedText() {
    if (m_EnqueuedText.empty())
        return;
    // Built first, because BeginDialogue empties m_EnqueuedText. The null callback means that such
    // a text is heard but not shown, at the speed of the last caller.
    const Sentence sentence(ToCodePoints(m_EnqueuedText), false);
    BeginDialogue(nullptr, defaultSpeechTempo);
    SaySentence(sentence, false);
}

void PhonemeSystem::StopDialogue() {
    if (!m_DialogueSequence)
        return;
    // Nothing further on the tween will start. Clips that sources are already playing are not
    // stopped here; StopAudioSources does that.
    m_DialogueSequence->Kill();
    m_EnqueuedText.clear();
    if (PhonemeStaticSource)
        PhonemeStaticSource->volume = 0;
}

void PhonemeSystem::StopAudioSources() {
    for (const auto* sources : {&PhonemeSources, &EventSources})
        for (const Ref<SoundSource>& source : *sources)
            source->Stop();
}

// Laying a text out

void PhonemeSystem::SaySentence(const Sentence& sentence, bool forcePhonemesOnUnknownCharacters) {
    const auto& graphs = Settings->sentencePitchGraphs;
    // Drawn once, so that all the words of a sentence share one melody.
    const PhonemeSettings::SentencePitchGraph melody =
        graphs.empty() ? PhonemeSettings::SentencePitchGraph() : graphs[Random::Range(0, int(graphs.size()))];
    pauseTime *= speechTempo;
    dialogueMixer.SetParameter("DialogueMixerPitch", Settings->BasePitchShift);
    dialogueMixer.SetParameter("DialogueFFT", WindowFor(defaultSpeechTempo));

    for (size_t i = 0; i < sentence.Words().size(); ++i) {
        const Sentence::Word& word = sentence.Words()[i];
        // A tag's tempo replaces the current one outright, without the voice's factor, and the
        // closing tag brings back baseSpeechTempo. tempoChange stays set in between, for
        // PlayReaction to read.
        if (word.tempo || word.endsTempo) {
            tempoChange = word.tempo.has_value();
            speechTempo = word.tempo.value_or(baseSpeechTempo);
            // After a tag the window is the one for tempo 1, unless the base tempo is below 1;
            // then the caller's speed chooses it.
            SetPitchShift(word.tempo.value_or(baseSpeechTempo < 1 ? defaultSpeechTempo : 1));
        }
        const std::optional<Sentence::Chunk> chunk = sentence.ChunkAt(i);
        if (!chunk)
            break;
        if (word.reaction)
            React(*word.reaction, chunk->text);
        else
            Reveal(chunk->text, -1, false);

        if (word.pause) {
            // A pause is in plain seconds, whatever the tempo. It counts as an element because
            // AverageDialogueElementDuration divides the whole of curTime by the count.
            curTime += *word.pause;
            ++playbackElementsCount;
        } else if (!word.OpensTag()) {
            SayWord(sentence, i, melody.sentencePitchGraph, forcePhonemesOnUnknownCharacters);
        }
        // The chunk was revealed as a whole, so the loop goes on after its last word.
        i = chunk->lastWord;
    }
    // A sentence without words has nothing to say, but its text must still be shown.
    if (sentence.Words().empty())
        Reveal(sentence.Text(), -1, false);
    // At tempo 0.5, a pause of 0.2 s lasts 0.4 s.
    curTime += Settings->SentencePause / speechTempo;
}

void PhonemeSystem::SayWord(const Sentence& sentence, size_t index, const Curve& melody,
                            bool forcePhonemesOnUnknownCharacters) {
    const bool isLastWord = index + 1 == sentence.Words().size();
    // SpokenWord works out times relative to the word's start; the loop below moves them to
    // curTime.
    const SpokenWord word(sentence.Words()[index],
                          {*Settings, m_LetterToSounds, speechTempo, pauseTime, melody.Evaluate(isLastWord ? 1 : 0),
                           isLastWord, forcePhonemesOnUnknownCharacters});
    for (const SpokenWord::Syllable& syllable : word.Syllables()) {
        const Ref<SoundSource> source = TakeTurn(PhonemeSources, m_NextPhonemeSourceIndex);
        // The duration is still added after the loop, so the text keeps its pace without sources.
        if (!source)
            break;
        const float start = curTime + syllable.start;
        PlaySound(start, source, syllable.clip, 0, syllable.pitch, syllable.clipStart);
        // Has no time of its own: it relies on PlaySound having just placed its call at start,
        // with the volume at 0. The master volume is read during layout, so a change affects texts
        // laid out later.
        m_DialogueSequence->To(source->volume, syllable.volume * AudioManager::MasterDialogueVolume, syllable.fadeIn);
        // The fade ends with the syllable: one that starts at 1 s and lasts 0.1 s, with a fade of
        // 0.002 s, fades from 1.098 to 1.1 s.
        m_DialogueSequence->At(start + syllable.duration - syllable.fadeOut).To(source->volume, 0, syllable.fadeOut);
    }
    curTime += word.Duration();
}

// Scheduled at curTime, so that the shifter changes when the words at the new tempo are heard and
// not while they are laid out.
void PhonemeSystem::SetPitchShift(float tempo) {
    m_DialogueSequence->At(curTime).Call([this, shift = Settings->BasePitchShift, window = WindowFor(tempo)] {
        dialogueMixer.SetParameter("DialogueMixerPitch", shift);
        dialogueMixer.SetParameter("DialogueFFT", window);
    });
}

float PhonemeSystem::WindowFor(float tempo) const {
    // Tempo 0.5 gives maxFFT and tempo 1 gives defaultFFT.
    return Lerp(maxFFT, defaultFFT, AudioManager::scale(0.5f, 1, 0, 1, tempo));
}

void PhonemeSystem::Reveal(std::u32string_view chunk, float letterTime, bool isReaction) {
    if (chunk.empty() || !m_OnWord)
        return;
    // Offsets may be negative and pull curTime back, so it is raised to the last reveal's time
    // here, which keeps the words in order. Sounds placed next start from the raised time too.
    curTime = m_LastTextChunkTime = std::max(curTime, m_LastTextChunkTime);
    // The bind copies the callback and the text, since the chunk is a view and m_OnWord may be
    // replaced. The length is in code points: "é" counts as 1, though it takes two bytes.
    m_DialogueSequence->At(curTime).Call(std::bind(m_OnWord, ToUtf8(chunk), int(chunk.size()), letterTime, isReaction));
}

// Reactions

void PhonemeSystem::React(const std::string& name, std::u32string_view chunk) {
    // "event" may stand anywhere in the name. The action is raised even if no clip is found below.
    const bool isEvent = Contains(name, "event");
    if (isEvent)
        m_DialogueSequence->At(curTime).Call([this, name] { DialogueAction.Raise(name); });
    const Ref<SoundClip> clip = ChooseReactionClip(name);
    // Spreads the letters over the clip: 1.2 s for 6 code points is 0.2 s each. It must come
    // before the clip is played, which moves curTime on.
    Reveal(chunk, clip && !chunk.empty() ? clip->Length() / float(chunk.size()) : -1, true);
    if (!clip)
        Log::Warning("Phoneme System: Reaction sound missing or reaction name not valid");
    else if (isEvent)
        PlayEvent(clip);
    else
        PlayReaction(clip);
}

// "3" is any clip of the fourth entry; "laugh_small" is one of the entry "laugh" that has this in its name.
Ref<SoundClip> PhonemeSystem::ChooseReactionClip(const std::string& name) const {
    // A number outside the list is not an error; it is looked up as a name instead.
    const std::optional<int64_t> number = ParseInteger(name);
    if (number && *number >= 0 && *number < std::ssize(Settings->ReactionSettings))
        return PickRandom(Settings->ReactionSettings[*number].Sounds);
    // The part before the first underscore names the entry. For "event_bell_far" that is "event",
    // and its clips must contain "bell_far"; other reactions are matched by their full name.
    if (const auto* entry = Settings->FindReaction(name.substr(0, name.find('_'))))
        return PickNamed(entry, name.starts_with("event_") ? name.substr(name.find('_') + 1) : name);
    // With no entry of its own, a reaction can still be a clip under "other" that has the whole
    // name in its own.
    return PickNamed(Settings->FindReaction("other"), name);
}

void PhonemeSystem::PlayReaction(Ref<SoundClip> clip) {
    // Outside a tempo tag a cry gets the window for tempo 1, even in a slow voice; inside one, the
    // tag's window stays.
    if (!tempoChange)
        SetPitchShift(1);
    const float pitch =
        1 + (Settings->independentReactionsPitch ? 0 : Settings->BasePitch) + Random::Range(-0.01f, 0.01f);
    PlaySound(curTime, TakeTurn(PhonemeSources, m_NextPhonemeSourceIndex), clip, Settings->reactionsVolume, pitch, 0);
    // A raised pitch shortens the clip: 1.1 s at a pitch of 1.1 takes 1 s.
    curTime += clip->Length() / pitch + Settings->PhonemeOffset;
}

void PhonemeSystem::PlayEvent(Ref<SoundClip> clip) {
    const Ref<SoundSource> source = TakeTurn(EventSources, m_NextEventSourceIndex);
    // Only the last part of the clip's path is compared. Returning here leaves curTime where it
    // is, so what follows is not held back.
    if (Split(clip->Name(), "/").back() == "siren_1")
        return; // whoever listens for this event sounds it
    PlaySound(curTime, source, clip, EventsVolume, 1, 0);
    curTime += clip->Length() + Settings->PhonemeOffset;
}

void PhonemeSystem::PlaySound(float time, Ref<SoundSource> source, Ref<SoundClip> clip, float volume, float pitch,
                              float clipStart) {
    // Counted during layout, and also when there turns out to be no source.
    ++playbackElementsCount;
    // The source is set up when its time comes, as it may be needed for an earlier sound until
    // then. The clip goes in before SetTime, because the start position belongs to the new clip.
    m_DialogueSequence->At(time).Call([=] {
        if (!source)
            return;
        source->Stop();
        source->SetClip(clip);
        source->pitch = pitch;
        source->volume = volume;
        source->SetTime(clipStart);
        source->Play();
    });
}

} // namespace game
