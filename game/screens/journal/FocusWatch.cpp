#include "game/screens/journal/FocusWatch.h"

#include "engine/drive/Drive.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/session/replay/SessionRecorder.h"
#include "game/ui/Turn.h"

namespace game {

DESCRIBE(FocusWatch) {
    BASE(Component);
}

void FocusWatch::OnApplicationFocus(bool focused) {
    const bool drivesItself =
        Drive::IsPlaying() || Autoplay::SessionPlayer::IsPlaying() || Autoplay::SessionRecorder::IsRecording();
    m_IsAway = !focused;
    m_MustPause |= m_IsAway && !drivesItself;
    OnFrame();
}

void FocusWatch::OnFrame() {
    if (!m_MustPause)
        return;
    const bool isDriving = Turn::IsDriving();
    // Who comes back while a screen is still closing may have been away for long: no frame passes in a pause.
    m_MustPause = !isDriving && (m_IsAway || InputController::IsInputTransitionInProgress());
    if (const auto journal = UIJournalPanelView::Find(); journal && isDriving)
        journal->OnPausePerformed();
}

} // namespace game
