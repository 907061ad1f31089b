/*
 * Owns the record of the player's settings, stores it and applies it. OnCreate sets up the single
 * instance and registers Initialization, which loads the record or falls back to defaults and then
 * applies everything. A later change goes through Change: it sets one field, saves the whole
 * record and starts the step for that field. The steps set the engine's state where needed and
 * tell the rest of the game through GeneralMediator.
 */
#include "game/foundation/settings/GameSetup.h"

#include "engine/animation/Tweens.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "engine/render/Quality.h"
#include "engine/render/Rendering.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/BrightnessController.h"
#include "game/foundation/settings/GpuScore.h"
#include "game/foundation/settings/RealFrameRates.h"
#include "game/foundation/settings/TranslationUtilities.h"
#include "game/foundation/startup/BuildMode.h"
#include "game/foundation/startup/GameInitializer.h"

namespace game::Core {

DESCRIBE(GameSetupData) {
    FIELD(SelectedLanguageCode);
    FIELD(QualityLevel);
    FIELD(ResolutionX);
    FIELD(ResolutionY);
    FIELD(Display);
    FIELD(FullScreenMode);
    FIELD(FPS);
    FIELD(Brightness);
    FIELD(MusicVolume);
    FIELD(SFXVolume);
    FIELD(DialogueVolume);
    FIELD(ControlProfile);
    FIELD(DrivingAssist);
}

DESCRIBE(GameSetup) {
    BASE(Component);
    FIELD(m_PreventDestructionOnLoad);
    OPERATION(Setup);
    OPERATION(SetLanguageCode);
    OPERATION(SetQuality);
    OPERATION(SetResolution);
    OPERATION(SetFullScreenMode);
    OPERATION(SetFPS);
    OPERATION(SetBrightnessValue);
    OPERATION(SetMusicVolume);
    OPERATION(SetSFXVolume);
    OPERATION(SetDialogueVolume);
    OPERATION(SetControlProfile);
    OPERATION(SetDrivingAssist);
}

namespace {

using Data = GameSetup::GameSetupData;

// The target for both the unlimited and the VSync choice.
constexpr int k_UnlimitedFrameRate = 1000;
constexpr int k_TweenCapacity = 1000; // tweens and sequences together

// A desktop runs no benchmark, and one that draws in software couldn't be played at the highest level.
int DefaultQualityLevel() {
    // Other devices start at level 0, which ApplyGpuBenchmarkResult may raise later.
    if (!BuildMode::IsAndroidOnPC())
        return 0;
    return Rendering::Gpu().IsSoftware() ? GameSetup::GpuBenchmarkSlowPcLevel : GameSetup::GpuBenchmarkFastPcLevel;
}

Data DefaultSetup() {
    const std::string& requested = GameSetup::RequestedDefaultLanguageCode;
    const Language system = TranslationUtilities::GetLanguageFromLocale(Platform::SystemLanguage());
    // Fields that aren't named here, such as DialogueVolume and DrivingAssist, keep the record's
    // own initial values.
    return {.SelectedLanguageCode =
                requested.empty() ? TranslationUtilities::GetLanguageIdFromLanguage(system) : requested,
            .QualityLevel = DefaultQualityLevel(),
            .ResolutionX = Screen::Width(),
            .ResolutionY = Screen::Height(),
            .FullScreenMode = int(FullScreenMode::Borderless),
            .FPS = 60,
            .Brightness = 0.5f,
            .MusicVolume = 1,
            .SFXVolume = 1};
}

std::optional<Data> LoadSetup() {
    try {
        return ReadRecord<Data>(Prefs::GetString(GameSetup::SetupPrefsKey));
    } catch (const JsonError& error) {
        Log::Error("GameSetup: the stored settings can't be read and are replaced by the defaults: {}", error.what());
        return std::nullopt;
    }
}

} // namespace

void GameSetup::OnCreate() {
    // A second instance leaves before it subscribes or registers anything, so the first one keeps
    // its record and its place.
    if (m_Instance) {
        GetObject().Destroy();
        return;
    }
    // Only ever raises the number; a higher one in the store is left alone.
    if (Prefs::GetInt(SaveCompatibilityVersionKey) < RequiredSaveCompatibilityVersion)
        Prefs::SetInt(SaveCompatibilityVersionKey, RequiredSaveCompatibilityVersion);
    m_Instance = this;
    Screen::SetNeverSleep(true);
    Screen::RefreshRateChanged.Subscribe(&GameSetup::ReapplyFPS);
    if (m_PreventDestructionOnLoad)
        GetObject().KeepAcrossScenes();
    GameInitializer::Register(InitLayer::GameSetup, {this, &GameSetup::Initialization});
}

void GameSetup::Initialization() {
    Tweens::Reserve(k_TweenCapacity);
    m_CurrentSetup = LoadSetup();
    // Has to be noted before ApplyAll starts, since Record fills in a missing setup and the
    // difference would be lost.
    s_CreatedDefaultSetup = !m_CurrentSetup;
    StartRoutine(ApplyAll());
    // When a first benchmark run is expected, the defaults aren't saved here;
    // ApplyGpuBenchmarkResult saves them once it has settled the quality level.
    if (s_CreatedDefaultSetup && !GpuScore::IsFirstRunExpected())
        Save();
}

// Makes the defaults on first use, so callers always get a record.
Data& GameSetup::Record() {
    if (!m_CurrentSetup)
        m_CurrentSetup = DefaultSetup();
    return *m_CurrentSetup;
}

void GameSetup::Save() {
    // Stores all settings as one text, without flushing the store.
    Prefs::SetString(SetupPrefsKey, WriteRecord(Record()));
}

// Gives the live record, which later setters change under the caller. CopyCurrentSetup is for a
// state that must stay put, such as one to go back to.
const Data* GameSetup::Setup() {
    return m_Instance ? &m_Instance->Record() : nullptr;
}

std::optional<Data> GameSetup::CopyCurrentSetup() {
    return m_Instance ? std::optional(m_Instance->Record()) : std::nullopt;
}

// Reads the field without creating defaults, and is false as long as there is no record.
bool GameSetup::DrivingAssistEnabled() {
    return m_Instance && m_Instance->m_CurrentSetup && m_Instance->m_CurrentSetup->DrivingAssist;
}

void GameSetup::UpdateCurrentSetup(Data currentSetup) {
    // Comes before the save because it puts the new record in place; the other way round, the old
    // one would be stored.
    ApplySetupInBackground(std::move(currentSetup));
    if (m_Instance)
        m_Instance->Save();
}

// Without a setup it applies the present record again. It never saves, so a setup passed here is
// stored only by a later Save.
void GameSetup::ApplySetupInBackground(std::optional<Data> currentSetup) {
    if (!m_Instance)
        return;
    if (currentSetup)
        m_Instance->m_CurrentSetup = std::move(currentSetup);
    m_Instance->StartRoutine(m_Instance->ApplyAll());
}

// The field is set before the step starts, because a step takes no value but reads the record.
// Without a step the value is only stored. Does nothing while there is no instance.
template <class T>
void GameSetup::Change(T Data::* field, T value, Step step) {
    GameSetup* setup = m_Instance.Get();
    if (!setup)
        return;
    setup->Record().*field = std::move(value);
    setup->Save();
    if (step)
        setup->StartRoutine((setup->*step)());
}

void GameSetup::SetLanguageCode(std::string languageCode) {
    Change(&Data::SelectedLanguageCode, languageCode, &GameSetup::ApplyLanguage);
}

void GameSetup::SetQuality(int qualityValue) {
    Change(&Data::QualityLevel, qualityValue, &GameSetup::ApplyQuality);
}

// Only stored; no step here applies it.
void GameSetup::SetFullScreenMode(int fullscreenMode) {
    Change(&Data::FullScreenMode, fullscreenMode);
}

void GameSetup::SetFPS(int fps) {
    Change(&Data::FPS, fps, &GameSetup::ApplyFrameRate);
}

void GameSetup::SetBrightnessValue(float brightnessValue) {
    Change(&Data::Brightness, brightnessValue, &GameSetup::ApplyBrightness);
}

void GameSetup::SetMusicVolume(float volume) {
    Change(&Data::MusicVolume, volume, &GameSetup::ApplyAudio);
}

void GameSetup::SetSFXVolume(float volume) {
    Change(&Data::SFXVolume, volume, &GameSetup::ApplyAudio);
}

void GameSetup::SetDialogueVolume(float volume) {
    Change(&Data::DialogueVolume, volume, &GameSetup::ApplyAudio);
}

void GameSetup::SetControlProfile(int controlProfile) {
    Change(&Data::ControlProfile, controlProfile, &GameSetup::ApplyControlProfile);
}

void GameSetup::SetDrivingAssist(bool drivingAssist) {
    Change(&Data::DrivingAssist, drivingAssist, &GameSetup::ApplyDrivingAssist);
}

void GameSetup::SetResolution(int resX, int resY) {
    Change(&Data::ResolutionX, resX);
    Change(&Data::ResolutionY, resY);
}

void GameSetup::SetDisplay(const DisplayInfo& targetDisplay) {
    const auto displays = Screen::Displays();
    // The record holds the display's place in the list, found by name: the third display is 2. A
    // name that isn't in the list gives 0.
    const auto found = std::ranges::find(displays, targetDisplay.name, &DisplayInfo::name);
    Change(&Data::Display, found == displays.end() ? 0 : int(found - displays.begin()));
}

// Runs when the screen's refresh rate changes, as the target may depend on it. The player's choice
// in the record stays the same.
void GameSetup::ReapplyFPS() {
    if (m_Instance && m_Instance->GetObject().IsActive() && m_Instance->m_CurrentSetup)
        m_Instance->StartRoutine(m_Instance->ApplyFrameRate());
}

void GameSetup::ApplyGpuBenchmarkResult(int result) {
    if (!m_Instance)
        return;
    // On a PC the result can only lower the level, from the fast one to the slow one; elsewhere it
    // can only raise it.
    if (Platform::IsMobile() && BuildMode::IsAndroidOnPC()) {
        // Leaves a level alone that was loaded from the store and isn't the fast one.
        const bool isOpen = s_CreatedDefaultSetup || Setup()->QualityLevel == GpuBenchmarkFastPcLevel;
        if (isOpen && result <= GpuBenchmarkFastPcThreshold) {
            Log::Info("GameSetup: GPU benchmark result {0} on PC selects quality level {1}", result,
                      GpuBenchmarkSlowPcLevel);
            SetQuality(GpuBenchmarkSlowPcLevel);
        }
    } else if (Platform::IsMobile() && s_CreatedDefaultSetup && result > GpuBenchmarkFastGpuThreshold) {
        Log::Info("GameSetup: GPU benchmark result {0} selects quality level {1}", result, GpuBenchmarkFastGpuLevel);
        SetQuality(GpuBenchmarkFastGpuLevel);
    }
    // Needed even if the level stayed, since Initialization may have left the defaults unsaved.
    if (s_CreatedDefaultSetup)
        m_Instance->Save();
}

// Several steps may run at once, so each reads the record only when it raises its event.
Routine GameSetup::ApplyAll() {
    // Each step ends before the next begins. One that finds its value already in force returns at
    // once, without an event.
    co_await ApplyLanguage();
    co_await ApplyQuality();
    co_await ApplyFrameRate();
    co_await ApplyBrightness();
    co_await ApplyAudio();
    co_await ApplyControlProfile();
    co_await ApplyDrivingAssist();
}

Routine GameSetup::ApplyLanguage() {
    // Two changes within a frame raise two events, both with the later language.
    co_await EndOfFrame{};
    GeneralMediator::UpdateLanguage(std::string(Record().SelectedLanguageCode));
}

Routine GameSetup::ApplyQuality() {
    // Compares with the engine's level, not with an earlier record, so applying everything again
    // costs nothing here.
    if (Quality::Level() == Record().QualityLevel)
        co_return;
    Quality::SetLevel(Record().QualityLevel);
    GeneralMediator::UpdateQualityLevel(Record().QualityLevel);
    co_await EndOfFrame{};
}

Routine GameSetup::ApplyFrameRate() {
    int target = Record().FPS;
    if (target == Data::FPSUnlimited || target == Data::FPSVSync)
        target = k_UnlimitedFrameRate;
    else if (target > 0 && BuildMode::IsAndroidOnPC())
        target = CompatibleFrameRateOnPC(target);
    // The filter has the last word, after the PC adjustment and before the comparison with the
    // present target.
    if (TargetFrameRateFilter)
        target = TargetFrameRateFilter(target);
    if (target == Screen::TargetFrameRate())
        co_return;
    Screen::SetTargetFrameRate(target);
    co_await EndOfFrame{};
    // Reports the player's choice, not the target: for VSync listeners get FPSVSync, although the
    // screen was given 1000.
    GeneralMediator::UpdateFPS(Record().FPS);
}

int GameSetup::CompatibleFrameRateOnPC(int requestedFps) {
    const double refresh = RealFrameRates::CurrentRefreshHz();
    const int target = RealFrameRates::TargetFrameRateAtLeast(refresh, requestedFps);
    // The supported rates are gathered for the log line alone and don't affect the target.
    std::vector<double> rates;
    RealFrameRates::SupportedRefreshHz(rates);
    std::vector<std::string> supported;
    for (double hz : rates)
        supported.push_back(Format("{:0.##}", hz));
    Log::Info("GameSetup: FPS limit {0} on PC, refresh {1:0.##} Hz, supported {2} Hz, using {3}", requestedFps, refresh,
              Join(supported, "/"), RealFrameRates::StepFor(refresh, target).ToString());
    return target;
}

Routine GameSetup::ApplyBrightness() {
    // The record holds a fraction, the controller whole steps: 0.5 becomes step 10, the default,
    // and 0.7 becomes 14. A change too small to reach another step, such as 0.5 to 0.51, ends
    // below without an event.
    const int step = RoundToInt(Record().Brightness * BrightnessController::MaxBrightness);
    if (step == BrightnessController::Brightness())
        co_return;
    // Also stores the step under the controller's own key, beside the fraction in the record.
    BrightnessController::SetBrightness(step);
    co_await EndOfFrame{};
    GeneralMediator::UpdateBrightness(Record().Brightness);
}

// Shared by the three volume setters, so a change of one volume sends all three.
Routine GameSetup::ApplyAudio() {
    co_await EndOfFrame{};
    GeneralMediator::UpdateMusicVolume(Record().MusicVolume);
    GeneralMediator::UpdateSFXVolume(Record().SFXVolume);
    GeneralMediator::UpdateDialogueVolume(Record().DialogueVolume);
}

Routine GameSetup::ApplyControlProfile() {
    GeneralMediator::UpdateControlProfile(Record().ControlProfile);
    // Nothing is awaited here, but the function needs this to be a coroutine, which Change and
    // ApplyAll expect of every step.
    co_return;
}

Routine GameSetup::ApplyDrivingAssist() {
    GeneralMediator::UpdateDrivingAssist(Record().DrivingAssist);
    co_return;
}

} // namespace game::Core
