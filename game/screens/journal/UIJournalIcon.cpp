#include "game/screens/journal/UIJournalIcon.h"

#include "engine/drive/Drive.h"
#include "game/input/InputController.h"
#include "game/screens/journal/UIJournalPanelView.h"
#include "game/session/replay/SessionPlayer.h"
#include "game/session/replay/SessionRecorder.h"

namespace game {

DESCRIBE(UIJournalIcon) {
    BASE(Component);
    OPERATION(OnJournalIconClicked);
}

void UIJournalIcon::OnJournalIconClicked() {
    if (const auto journal = UIJournalPanelView::Find())
        journal->OnPausePerformed();
}

void UIJournalIcon::OnApplicationFocus(bool focused) {
    const bool drivesItself =
        Drive::IsPlaying() || Autoplay::SessionPlayer::IsPlaying() || Autoplay::SessionRecorder::IsRecording();
    if (!focused && !drivesItself && IsActiveAndEnabled() && InputController::IsDrivingInputActive())
        OnJournalIconClicked();
}

} // namespace game
