/*
 * Answers what to show for a mission's goal: an icon, a translated name or description, a status
 * line, or a share for a progress bar. Icon, name and description come from the rows of the
 * database component, which Instance() finds and keeps in a shared static. The status and progress
 * methods don't touch those rows: they choose between the basic and the medal goal, then compare
 * its limits with the mission's log. The journal text and the gameplay text differ on purpose in
 * form, one showing used against allowed and the other what is left.
 */
#include "game/progression/MedalsDatabase.h"

#include "engine/canvas/Sprite.h"
#include "engine/scene/World.h"
#include "game/foundation/CurrentRun.h"
#include "game/localisation/ReadyMadeText.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/state/MissionKeeper.h"

namespace game {

DESCRIBE(MedalInfo) {
    FIELD(Type);
    FIELD(Name_Key);
    FIELD(Description_Key);
    FIELD(Sprite);
    FIELD(Sprite_NoColor);
}

DESCRIBE(MedalsDatabase) {
    BASE(Component);
    FIELD(Content);
}

namespace {

constexpr const char* s_KeyDefaultStatus_Failed = "UI_MEDALS_STATUS_FAILED";
constexpr const char* s_KeyDefaultStatus_Ongoing = "UI_MEDALS_STATUS_ONGOING";
constexpr const char* s_KeyDefaultStatus_Completed = "UI_MEDALS_STATUS_COMPLETED";
constexpr const char* s_KeyStatus_BossEncountered = "UI_MEDALS_STATUS_BOSS_ENCOUNTERED";
constexpr const char* s_KeyStatus_Time = "UI_MEDALS_STATUS_TIME";
constexpr const char* s_KeyStatus_Distance = "UI_MEDALS_STATUS_DISTANCE";

std::string Translated(const std::string& key) {
    return TranslationManager::TranslateTextIncludingEditor(key);
}

std::string Labelled(const std::string& key, std::string figures) {
    return ReadyMadeText::Line({Translated(key), " ", std::move(figures)});
}

// The reference points into the mission's config, so it must not outlive that config. The keeper
// must have one, as nothing here checks for null.
const MissionGoal& GoalOf(const MissionKeeper& keeper, bool isBasicGoal) {
    return isBasicGoal ? keeper.Config()->BasicGoal : keeper.Config()->MedalGoal;
}

bool IsMet(const MissionKeeper& keeper, bool isBasicGoal) {
    return isBasicGoal ? keeper.BasicGoalIsMet() : keeper.MedalGoalIsMet();
}

// Tells whether the log's figures mean anything for display. The status and progress methods ask
// this first and fall back to an offer, an empty text or a hidden bar.
bool HasRun(const MissionKeeper& keeper) {
    return keeper.IsRunning() || keeper.IsProgressionComplete();
}

// Before a run there is nothing to compare, so the limit stands alone: a DistanceLimit of 500
// gives the label and "500m". Goals without a figure give an empty text.
std::string OfferText(const MissionGoal& goal) {
    if (goal.Type == MedalType::Time)
        return Labelled(s_KeyStatus_Time, MedalsDatabase::GetConvertedTime(float(goal.TimeLimit)));
    if (goal.Type == MedalType::Distance)
        return Labelled(s_KeyStatus_Distance, Format("{}m", goal.DistanceLimit));
    return "";
}

} // namespace

// OnCreate normally fills the static. The search covers a call that comes before it, and an empty
// result is not remembered, so the next call searches again.
Ref<MedalsDatabase> MedalsDatabase::Instance() {
    if (!s_Instance)
        s_Instance = World::FindFirst<MedalsDatabase>();
    return s_Instance;
}

// The search runs from the end, so the last row of a type decides the icon. The coloured sprite
// needs both a completed goal and a state other than RevealedInJournal. Without a database or a
// matching row the result is null.
Ref<Sprite> MedalsDatabase::GetMedalIcon(MedalType type, bool completed, MissionKeeperState state) {
    if (Instance())
        for (const MedalInfo& row : s_Instance->Content | std::views::reverse)
            if (row.Type == type)
                return completed && state != MissionKeeperState::RevealedInJournal ? row.Sprite : row.Sprite_NoColor;
    return nullptr;
}

std::string MedalsDatabase::GetTranslatedMedalName(MedalType type) {
    return TranslateRow(type, &MedalInfo::Name_Key);
}

std::string MedalsDatabase::GetTranslatedMedalDescription(MedalType type) {
    return TranslateRow(type, &MedalInfo::Description_Key);
}

// The member pointer picks which key to translate, so name and description share one search. The
// first row of the type decides, and no database or no row gives an empty text.
std::string MedalsDatabase::TranslateRow(MedalType type, std::string MedalInfo::* key) {
    if (Instance())
        for (const MedalInfo& row : s_Instance->Content)
            if (row.Type == type)
                return Translated(row.*key);
    return "";
}

std::string MedalsDatabase::GetStatusText(const MissionKeeper& missionKeeper, bool isBasicGoal) {
    const MissionGoal& goal = GoalOf(missionKeeper, isBasicGoal);
    // A mission that hasn't run shows its limit as an offer, unless it is still hidden, when even
    // the limit stays out of sight.
    if (!HasRun(missionKeeper))
        return missionKeeper.State() == MissionKeeperState::Hidden ? "" : OfferText(goal);

    const MissionLog& log = missionKeeper.Log();
    const bool isMet = IsMet(missionKeeper, isBasicGoal);
    const bool isFinished = missionKeeper.WasEverCompleted();
    // Once a mission was completed, or in story mode, going over a limit no longer turns the text
    // into a failure; the figures are shown instead, such as "620/500m".
    const bool canFail = !isFinished && !CurrentRun::IsStoryMode;
    switch (goal.Type) {
    case MedalType::Boss:
        if (isMet)
            return Translated(s_KeyStatus_BossEncountered);
        return isFinished ? GetFailedStatusText() : Translated(s_KeyDefaultStatus_Ongoing);
    case MedalType::Distance:
        // The comparison is strict, so using exactly the limit still counts as within it.
        if (canFail && log.Mileage() > float(goal.DistanceLimit))
            return Translated(s_KeyDefaultStatus_Failed);
        return Labelled(s_KeyStatus_Distance, Format("{}/{}m", int(log.Mileage()), goal.DistanceLimit));
    case MedalType::Time:
        if (canFail && log.ElapsedMissionTime() > float(goal.TimeLimit))
            return Translated(s_KeyDefaultStatus_Failed);
        return Labelled(s_KeyStatus_Time, Format("{}/{}", GetConvertedTime(log.ElapsedMissionTime()),
                                                 GetConvertedTime(float(goal.TimeLimit))));
    // The remaining types have no figures to show, so the met flag alone decides between failure
    // and the ongoing or completed text.
    default:
        return isMet ? Translated(isFinished ? s_KeyDefaultStatus_Completed : s_KeyDefaultStatus_Ongoing)
                     : GetFailedStatusText();
    }
}

std::string MedalsDatabase::GetGameplayStatusText(const MissionKeeper& missionKeeper, bool isBasicGoal) {
    if (!HasRun(missionKeeper))
        return "";
    const MissionGoal& goal = GoalOf(missionKeeper, isBasicGoal);
    const bool isMet = IsMet(missionKeeper, isBasicGoal);
    // The mileage is cut to whole metres before the subtraction. With a limit of 500, a mileage of
    // 500.9 leaves 0 and shows "0m"; failure appears at 501.
    const int metresLeft = goal.DistanceLimit - int(missionKeeper.Log().Mileage());
    // Time keeps its fraction, unlike the metres, so the failed text appears as soon as the limit
    // is passed by any part of a second.
    const float secondsLeft = float(goal.TimeLimit) - missionKeeper.Log().ElapsedMissionTime();
    switch (goal.Type) {
    case MedalType::Basic:
        if (!isMet)
            return Translated(s_KeyDefaultStatus_Failed);
        // A met basic goal has a text only while the mission runs; afterwards the line is empty.
        return missionKeeper.IsRunning() ? Translated(s_KeyDefaultStatus_Ongoing) : "";
    case MedalType::NoRepack:
    case MedalType::NoSkill:
    case MedalType::PerfectCargo:
        return Translated(isMet ? s_KeyDefaultStatus_Ongoing : s_KeyDefaultStatus_Failed);
    case MedalType::Boss:
        return Translated(isMet ? s_KeyStatus_BossEncountered : s_KeyDefaultStatus_Ongoing);
    case MedalType::Distance:
        return metresLeft < 0 ? Translated(s_KeyDefaultStatus_Failed) : Format("{}m", metresLeft);
    case MedalType::Time:
        return secondsLeft < 0 ? Translated(s_KeyDefaultStatus_Failed) : GetConvertedTime(secondsLeft);
    }
    // Reached by a type that has no case above.
    return Translated(s_KeyDefaultStatus_Ongoing);
}

// The share is the part of the allowance already used, so the bar fills towards failure: 30
// seconds of 120 give 0.25, and anything over the limit stays at 1.
MedalsDatabase::GoalProgress MedalsDatabase::GetGoalProgress(const MissionKeeper& missionKeeper, bool isBasicGoal) {
    const MissionGoal& goal = GoalOf(missionKeeper, isBasicGoal);
    if (!HasRun(missionKeeper) || goal.IsDefault())
        return {1, false};
    if (goal.Type == MedalType::Distance)
        return {Clamp01(missionKeeper.Log().Mileage() / float(goal.DistanceLimit)), true};
    if (goal.Type == MedalType::Time)
        return {Clamp01(missionKeeper.Log().ElapsedMissionTime() / float(goal.TimeLimit)), true};
    // A boss goal shows an empty bar, as there is no partial progress to measure. Other types hide
    // the bar.
    return {0, goal.Type == MedalType::Boss};
}

std::string MedalsDatabase::GetFailedStatusText() {
    return CurrentRun::IsStoryMode ? "" : Translated(s_KeyDefaultStatus_Failed);
}

// Fractions are cut, not rounded, so 59.9 gives "59s". For 3725 the parts are 3725 / 3600 = 1, 62
// % 60 = 2 and 3725 % 60 = 5, giving "1h 2m 5s".
std::string MedalsDatabase::GetConvertedTime(float seconds) {
    const int whole = int(seconds);
    if (whole < 60)
        return Format("{}s", whole);
    if (whole < 3600)
        return Format("{}m {}s", whole / 60, whole % 60);
    return Format("{}h {}m {}s", whole / 3600, whole / 60 % 60, whole % 60);
}

} // namespace game
