// The player's settings: stored as one record, and applied step by step, each step telling whoever owns that setting.
#pragma once

#include "engine/platform/Screen.h"
#include "game/Game.h"

namespace game::Core {

// A stored text that lacks a field leaves the value given here; a first start has defaults of its own.
struct GameSetupData {
    DESCRIBED(GameSetupData)

    static constexpr int FPSUnlimited = -1;
    static constexpr int FPSVSync = -2;

    std::string SelectedLanguageCode;
    int QualityLevel = 0;
    int ResolutionX = 0;
    int ResolutionY = 0;
    int Display = 0;
    int FullScreenMode = 0;
    int FPS = 0;
    float Brightness = 0; // this and the volumes: 0 to 1
    float MusicVolume = 0;
    float SFXVolume = 0;
    float DialogueVolume = 1;
    int ControlProfile = 1;
    bool DrivingAssist = false;
};

class GameSetup : public Component {
    DESCRIBED(GameSetup)

    using GameSetupData = Core::GameSetupData;

    static constexpr std::string_view SetupPrefsKey = "GAME_GENERAL_SETUP_KEY";
    static constexpr std::string_view SaveCompatibilityVersionKey = "COMPAT_VERSION";
    static constexpr int RequiredSaveCompatibilityVersion = 3;
    static constexpr int GpuBenchmarkFastGpuThreshold = 120;
    static constexpr int GpuBenchmarkFastGpuLevel = 1;
    static constexpr int GpuBenchmarkFastPcThreshold = 200;
    static constexpr int GpuBenchmarkFastPcLevel = 5;
    static constexpr int GpuBenchmarkSlowPcLevel = 0;

    // All of these do nothing, or answer nothing, without a settings object.
    // Before the record has been loaded this builds a default one: follow the events rather than keep the answer.
    static const GameSetupData* Setup();
    static std::optional<GameSetupData> CopyCurrentSetup();
    static bool DrivingAssistEnabled();

    static void UpdateCurrentSetup(GameSetupData currentSetup); // saves it and applies all steps
    static void ApplySetupInBackground(std::optional<GameSetupData> currentSetup = {});

    // Each saves the record and applies its own step. The values of the screen are stored only.
    static void SetLanguageCode(std::string languageCode);
    static void SetQuality(int qualityValue);
    static void SetResolution(int resX, int resY);
    static void SetDisplay(const DisplayInfo& targetDisplay);
    static void SetFullScreenMode(int fullscreenMode);
    static void SetFPS(int fps);
    static void SetBrightnessValue(float brightnessValue);
    static void SetMusicVolume(float volume);
    static void SetSFXVolume(float volume);
    static void SetDialogueVolume(float volume);
    static void SetControlProfile(int controlProfile);
    static void SetDrivingAssist(bool drivingAssist);

    static void ReapplyFPS();
    static void ApplyGpuBenchmarkResult(int result);

    static inline PerRun<std::string> RequestedDefaultLanguageCode;
    static inline PerRun<Delegate<int(int)>> TargetFrameRateFilter;

    void OnCreate() override;

private:
    using Step = Routine (GameSetup::*)();

    template <class T>
    static void Change(T GameSetupData::* field, T value, Step step = nullptr);

    void Initialization();
    GameSetupData& Record();
    void Save();

    Routine ApplyAll();
    Routine ApplyLanguage();
    Routine ApplyQuality();
    Routine ApplyFrameRate();
    Routine ApplyBrightness();
    Routine ApplyAudio();
    Routine ApplyControlProfile();
    Routine ApplyDrivingAssist();
    static int CompatibleFrameRateOnPC(int requestedFps);

    bool m_PreventDestructionOnLoad = true;

    static inline Ref<GameSetup> m_Instance;
    static inline PerRun<bool> s_CreatedDefaultSetup = false;
    std::optional<GameSetupData> m_CurrentSetup;
};

} // namespace game::Core
