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
    // Who comes back while a screen is still closing may have been away for long: no frame passes in a pause.
    m_MustPause = focused ? m_MustPause && InputController::IsInputTransitionInProgress() : !drivesItself;
    OnFrame();
}

void FocusWatch::OnFrame() {
    if (!m_MustPause || !Turn::IsDriving())
        return;
    m_MustPause = false;
    if (const auto journal = UIJournalPanelView::Find())
        journal->OnPausePerformed();
}

} // namespace game
