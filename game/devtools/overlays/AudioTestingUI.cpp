/*
 * Has the phoneme system speak a text and types it along with the voice. ReadText clears the old
 * text and starts the speech, whose callback passes each word to AddText; that raises the number
 * of letters wanted, and OnFrame lets the number shown run after it.
 */
#include "game/devtools/overlays/AudioTestingUI.h"

#include "engine/canvas/Text.h"
#include "game/audio/AudioManager.h"
#include "game/audio/voice/PhonemeSystem.h"

namespace game {

DESCRIBE(AudioTestingUI) {
    BASE(Component);
    FIELD(OutputText);
    FIELD(ShowingSpeed);
    STATE(m_CurrentLetterCount);
    OPERATION(ReadText);
}

void AudioTestingUI::ReadText(const std::string& text) {
    m_DesiredLetterCount = m_CurrentLetterCount = 0;
    FullText.clear();
    PhonemeSystem& voice = *AudioManager::Instance()->phonemeSystem;
    voice.SetPhonemes();
    // The callback checks its reference, since a word may come when the component is gone.
    const auto onWord = [self = Ref(this)](const auto&... word) {
        if (self)
            self->AddText(word...);
    };
    voice.SayDialogue(text, onWord, ShowingSpeed, false);
}

void AudioTestingUI::AddText(const std::string& text, int letters, float letterTime, bool isReaction) {
    FullText += ToCodePoints(text);
    m_DesiredLetterCount += letters;
    m_IsReaction = isReaction;
    // A letter time of -1 stands for the default.
    m_TimeForLetterBase = letterTime == -1 ? k_DefaultLetterTime : letterTime;
}

void AudioTestingUI::OnFrame() {
    const int missing = m_DesiredLetterCount - m_CurrentLetterCount;
    if (missing > 0 && (m_TimeForLetter -= Clock::UnscaledFrameTime() * ShowingSpeed) <= 0) {
        m_TimeForLetter = m_TimeForLetterBase;
        // Half of the gap, rounded up: 5 missing letters bring 3, and a single one still brings 1.
        m_CurrentLetterCount += (missing + 1) / 2;
    }
    // Typing that is more than 15 letters behind jumps to the end, except for a reaction.
    if (!m_IsReaction && m_DesiredLetterCount - m_CurrentLetterCount > k_MostLettersBehind)
        m_CurrentLetterCount = m_DesiredLetterCount;
    // The letter counts come from the voice and may exceed the text, hence the limit. The rest is
    // appended transparent, so that it already takes up its room and the shown words don't shift.
    const size_t shown = std::min<size_t>(m_CurrentLetterCount, FullText.size());
    OutputText->text = ToUtf8(FullText.substr(0, shown)) + "<alpha=#00>" + ToUtf8(FullText.substr(shown));
}

} // namespace game
