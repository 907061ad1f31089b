// The hub for events of set-up, parts, language, sign-in, story mode, mission summary and settings.
#pragma once

#include "game/Game.h"

namespace game {

class PlayerSetup;

class GeneralMediator {
    template <class... Args>
    using Event = PerRun<engine::Event<Args...>, GeneralMediator>;

public:
    static inline Event<Ref<PlayerSetup>> PlayerSetupChanged;
    static inline Event<const std::string&> CarPartUnlocked;
    static inline Event<const std::string&> CarPartBought;
    static inline Event<const std::string&> LanguageChanged;
    static inline Event<bool> SignInButtonVisibilityChanged;
    static inline Event<bool> StoryModeChanged;
    static inline Event<> MissionSummaryAccepted;
    static inline Event<float> MusicVolumeChanged;
    static inline Event<float> SFXVolumeChanged;
    static inline Event<float> DialogueVolumeChanged;
    static inline Event<Vec2> ResolutionChanged;
    static inline Event<int> FullScreenModeChanged;
    static inline Event<int> QualityLevelChanged;
    static inline Event<int> DisplayChanged;
    static inline Event<int> FPSChanged;
    static inline Event<float> BrightnessChanged;
    static inline Event<int> ControlProfileChanged;
    static inline Event<bool> DrivingAssistChanged;

    static void UpdatePlayerSetup(Ref<PlayerSetup> playerSetup) { PlayerSetupChanged.Raise(playerSetup); }
    static void UpdateCarPartUnlocked(const std::string& carPartName) { CarPartUnlocked.Raise(carPartName); }
    static void UpdateCarPartBought(const std::string& carPartName) { CarPartBought.Raise(carPartName); }
    static void UpdateLanguage(const std::string& selectedLanguage) { LanguageChanged.Raise(selectedLanguage); }
    static void UpdateSignInButtonVisibility(bool value) { SignInButtonVisibilityChanged.Raise(value); }
    static void UpdateStoryMode(bool isEnabled) { StoryModeChanged.Raise(isEnabled); }
    static void UpdateMissionSummaryAccepted() { MissionSummaryAccepted.Raise(); }
    static void UpdateMusicVolume(float musicVolume) { MusicVolumeChanged.Raise(musicVolume); }
    static void UpdateSFXVolume(float sfxVolume) { SFXVolumeChanged.Raise(sfxVolume); }
    static void UpdateDialogueVolume(float dialogueVolume) { DialogueVolumeChanged.Raise(dialogueVolume); }
    static void UpdateResolution(float resolutionX, float resolutionY) {
        ResolutionChanged.Raise({resolutionX, resolutionY});
    }
    static void UpdateFullScreenMode(int fullScreenMode) { FullScreenModeChanged.Raise(fullScreenMode); }
    static void UpdateQualityLevel(int qualityLevel) { QualityLevelChanged.Raise(qualityLevel); }
    static void UpdateDisplay(int displayId) { DisplayChanged.Raise(displayId); }
    static void UpdateFPS(int fps) { FPSChanged.Raise(fps); }
    static void UpdateBrightness(float brightness) { BrightnessChanged.Raise(brightness); }
    static void UpdateControlProfile(int controlProfile) { ControlProfileChanged.Raise(controlProfile); }
    static void UpdateDrivingAssist(bool drivingAssist) { DrivingAssistChanged.Raise(drivingAssist); }

    static void ResetStaticState() { RunStatic::ResetAllOf<GeneralMediator>(); }
};

} // namespace game
