/*
 * Registers a voice's nested records and tuning values, and holds a lookup and bulk edits on them.
 * PhonemeSystem looks reactions up here when it picks a clip; the clearing and trimming operations
 * change the asset's own lists in place.
 */
#include "game/audio/voice/PhonemeSettings.h"

#include "game/audio/voice/PhonemeReactionsList.h"

namespace game {

DESCRIBE(PhonemeSettings::SentencePitchGraph) {
    FIELD(sentencePitchGraph);
}

DESCRIBE(PhonemeSettings::Phoneme) {
    FIELD(volume);
    FIELD(offsetStart);
    FIELD(clipLength);
    FIELD(trimEnd);
    FIELD(phonemeClip);
}

DESCRIBE(PhonemeSettings::LetterSounds) {
    FIELD(Letter);
    FIELD(volume);
    FIELD(offsetGroupStart);
    FIELD(Basic);
    FIELD(Accented);
}

DESCRIBE(PhonemeSettings::ReactionSounds) {
    FIELD(Reaction);
    FIELD(Sounds);
}

DESCRIBE(PhonemeSettings) {
    BASE(Asset);
    FIELD(LetterSettings);
    FIELD(ReactionSettings);
    FIELD(randomSounds);
    FIELD(_PhonemeReactionsList);
    FIELD(BaseVolume);
    FIELD(reactionsVolume);
    FIELD(consonants);
    FIELD(LetterGroupOffsets);
    FIELD(LetterGroupVolumes);
    FIELD(BaseSpeechTempo);
    FIELD(SentencePause);
    FIELD(PhonemeOffset);
    FIELD(PlosiveOffset);
    FIELD(VolumeFadeDuration);
    FIELD(PlosiveFadeInDuration);
    FIELD(PhonemePlaybackStart);
    FIELD(PhonemeProcentagePlayback);
    FIELD(BasePitch);
    FIELD(sentencePitchGraphs);
    FIELD(sentencePitchVariance);
    FIELD(pitchAccent);
    FIELD(PitchVariance);
    FIELD(BasePitchShift);
    FIELD(limitPhonemesCount);
    FIELD(useOnlyBasicPhonemes);
    FIELD(stretchLastSyllable);
    FIELD(reverseAccents);
    FIELD(disableHardPhonemes);
    FIELD(ignoreRepetition);
    FIELD(independentReactionsPitch);
    FIELD(trimToLength);
    FIELD(dontUpdateSetLengths);
    OPERATION(ClearPhonemeDatabase);
    OPERATION(ClearReactionDatabase);
    OPERATION(ClearRandomSounds);
    OPERATION(AutomaticallyTrimClips);
}

// Compares whole names, case included, and returns null if there is none. The pointer leads into
// ReactionSettings, so it must not be kept across a change to that list.
const PhonemeSettings::ReactionSounds* PhonemeSettings::FindReaction(std::string_view name) const {
    const auto found = std::ranges::find(ReactionSettings, name, &ReactionSounds::Reaction);
    return found == ReactionSettings.end() ? nullptr : &*found;
}

void PhonemeSettings::ClearPhonemeDatabase() {
    // Both clip lists go, but the syllables stay with their volumes and offsets, ready to be
    // filled again.
    for (LetterSounds& letter : LetterSettings)
        letter.Basic = letter.Accented = {};
    Log::Info("Database Cleared");
}

void PhonemeSettings::ClearReactionDatabase() {
    // The names stay, so FindReaction still finds an entry, now without clips.
    for (ReactionSounds& reaction : ReactionSettings)
        reaction.Sounds.clear();
    Log::Info("Database Cleared");
}

void PhonemeSettings::ClearRandomSounds() {
    randomSounds.clear();
    Log::Info("Database Cleared");
}

// Measures the clips again and derives the share of each to play. With trimToLength at 0.15, a
// clip of 0.6 s gets a trimEnd of 0.25, and one of 0.1 s is clamped to 1 and plays whole. Set
// trimToLength first: at its default of 0, the shares written here become 0.
void PhonemeSettings::AutomaticallyTrimClips() {
    const auto trim = [this](Phoneme& phoneme) {
        if (!phoneme.phonemeClip)
            return;
        phoneme.clipLength = phoneme.phonemeClip->Length();
        // A trimEnd of 1 counts as not set yet. Any other value is kept while dontUpdateSetLengths
        // is on, which protects trims made by hand.
        if (phoneme.trimEnd == 1 || !dontUpdateSetLengths)
            phoneme.trimEnd = Clamp01(trimToLength / phoneme.clipLength);
    };
    for (LetterSounds& letter : LetterSettings) {
        std::ranges::for_each(letter.Basic, trim);
        std::ranges::for_each(letter.Accented, trim);
    }
    Log::Info("Trims Set");
}

} // namespace game
