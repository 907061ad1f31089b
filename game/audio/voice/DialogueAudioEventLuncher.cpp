/*
 * Subscribes to the voice's DialogueAction on the first frame and raises the wired actions when
 * the announced name matches. Without an AudioManager or a voice it stays unsubscribed.
 */
#include "game/audio/voice/DialogueAudioEventLuncher.h"

#include "game/audio/AudioManager.h"
#include "game/audio/voice/PhonemeSystem.h"

namespace game {

DESCRIBE(DialogueAudioEventLuncher) {
    BASE(Component);
    FIELD(EventName);
    FIELD(m_Actions);
}

void DialogueAudioEventLuncher::OnFirstFrame() {
    m_Voice = AudioManager::Instance() ? AudioManager::Instance()->phonemeSystem : nullptr;
    if (m_Voice)
        m_Voice->DialogueAction.Subscribe(this, &DialogueAudioEventLuncher::OnDialogueAction);
}

// The voice outlives the scene.
void DialogueAudioEventLuncher::OnDestroy() {
    if (m_Voice)
        m_Voice->DialogueAction.UnsubscribeAllOf(this);
}

void DialogueAudioEventLuncher::OnDialogueAction(const std::string& name) {
    // PhonemeSystem announces the reaction's full name, so EventName must be the whole of it, such
    // as "event_bell", and not "bell".
    if (name == EventName)
        m_Actions.Raise();
}

} // namespace game
