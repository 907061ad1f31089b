// One character's voice: its syllables and cries, and the numbers that shape their timing, pitch and loudness.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/sound/SoundClip.h"
#include "game/Game.h"

namespace game {

class PhonemeReactionsList;

class PhonemeSettings : public Asset {
    DESCRIBED(PhonemeSettings)

    struct SentencePitchGraph {
        DESCRIBED(SentencePitchGraph)
        Curve sentencePitchGraph = Curve::Line(0, 1, 1, 0); // a sentence's last word is read at 1, all others at 0
    };
    struct Phoneme {
        DESCRIBED(Phoneme)
        float volume = 1;
        float offsetStart = 0; // ms
        float clipLength = 0;  // s
        float trimEnd = 1;     // the share of the clip that is played
        Ref<SoundClip> phonemeClip;
    };
    struct LetterSounds {
        DESCRIBED(LetterSounds)
        std::string Letter; // the syllable, such as "ka"
        float volume = 1;
        float offsetGroupStart = 0; // ms
        std::vector<Phoneme> Basic, Accented;
    };
    struct ReactionSounds {
        DESCRIBED(ReactionSounds)
        std::string Reaction;
        SoundClips Sounds;
    };

    const ReactionSounds* FindReaction(std::string_view name) const; // the first of that name

    // For whoever tunes a voice at the console.
    void ClearPhonemeDatabase();
    void ClearReactionDatabase();
    void ClearRandomSounds();
    void AutomaticallyTrimClips();

    std::vector<LetterSounds> LetterSettings;
    std::vector<ReactionSounds> ReactionSettings;
    SoundClips randomSounds; // if there are any, every syllable is one of these
    Ref<PhonemeReactionsList> _PhonemeReactionsList;

    float BaseVolume = 1, reactionsVolume = 1;
    // Syllables are grouped by their first letter.
    std::vector<std::string> consonants{"k", "l", "m", "n", "p", "s", "t", "w"};
    std::vector<float> LetterGroupOffsets = std::vector(8, 0.0f); // ms
    std::vector<float> LetterGroupVolumes = std::vector(8, 1.0f);

    // Seconds at tempo 1.
    float BaseSpeechTempo = 1;
    float SentencePause = 0.2f;
    float PhonemeOffset = -0.002f, PlosiveOffset = 0; // after a syllable; and after one that a plosive follows
    float VolumeFadeDuration = 0.002f, PlosiveFadeInDuration = 0.05f;
    float PhonemePlaybackStart = 0;      // ms into every clip
    float PhonemeProcentagePlayback = 1; // the share of it that is played

    // Added to a pitch of 1.
    float BasePitch = 0;
    std::vector<SentencePitchGraph> sentencePitchGraphs; // one is drawn for each sentence
    float sentencePitchVariance = 0.1f, pitchAccent = 0.1224555f, PitchVariance = 0.05946f;
    float BasePitchShift = 1; // of the mixer, which keeps the length

    bool limitPhonemesCount = false;   // one syllable fewer in each word
    bool useOnlyBasicPhonemes = false; // no accented clips
    bool stretchLastSyllable = true;
    bool reverseAccents = false;      // accents take the basic clips
    bool disableHardPhonemes = false; // every consonant is l, m or n
    bool ignoreRepetition = false;    // no clip twice in a row
    bool independentReactionsPitch = false;

    float trimToLength = 0; // s
    bool dontUpdateSetLengths = true;
};

} // namespace game
