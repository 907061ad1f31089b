#include "game/foundation/GeneralMediator.h"

namespace game {

STARTUP_HOOK(Registration, GeneralMediator::ResetStaticState);

void GeneralMediator::ResetStaticState() {
    PlayerSetupChanged.Clear();
    CarPartUnlocked.Clear();
    CarPartBought.Clear();
    LanguageChanged.Clear();
    SignInButtonVisibilityChanged.Clear();
    StoryModeChanged.Clear();
    MissionSummaryAccepted.Clear();
    MusicVolumeChanged.Clear();
    SFXVolumeChanged.Clear();
    DialogueVolumeChanged.Clear();
    ResolutionChanged.Clear();
    FullScreenModeChanged.Clear();
    QualityLevelChanged.Clear();
    DisplayChanged.Clear();
    FPSChanged.Clear();
    BrightnessChanged.Clear();
    ControlProfileChanged.Clear();
    DrivingAssistChanged.Clear();
}

} // namespace game
