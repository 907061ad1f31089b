#include "game/audio/voice/PhonemeSystem.h"

namespace game {

DESCRIBE(PhonemeSystem) {
    BASE(Component);
    FIELD(Settings);
}

void PhonemeSystem::SayDialogue(std::string_view text, WordCallback onWord, float, bool) {
    StopDialogue();
    const auto reveal = [onWord, all = std::string(text)] { onWord(all, int(ToCodePoints(all).size()), -1, false); };
    m_DialogueSequence = Tween::Start(*this, TweenClock::Unscaled).Call(reveal).Wait(0.5f);
}

void PhonemeSystem::StopDialogue() {
    if (m_DialogueSequence)
        m_DialogueSequence->Kill();
}

} // namespace game
