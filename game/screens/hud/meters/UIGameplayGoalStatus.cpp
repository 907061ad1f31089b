/*
 * Fills the two goal rows from the active mission, or the first row and the record text from a
 * fast travel run. Both refreshes also switch the whole object on and off, and both hide it while
 * an exchange is shown. Texts are rebuilt only when their sources change, for which each row keeps
 * a tuple, and the run keeps its two ends and its last second.
 */
#include "game/screens/hud/meters/UIGameplayGoalStatus.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/widgets/Slider.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/MedalsDatabase.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/StoryMode.h"
#include "game/ui/popups/PopupManager.h"

namespace game {

DESCRIBE(UIGameplayGoalStatus::Row) {
    FIELD(Root);
    FIELD(Image);
    FIELD(Text);
    FIELD(Slider);
}

DESCRIBE(UIGameplayGoalStatus) {
    BASE(Component);
    FIELD(m_BasicGoal);
    FIELD(m_MedalGoal);
    FIELD(m_FastTravelRecordText);
}

// The whole seconds or metres that a goal counts, if it counts any.
static int CountOf(const MissionGoal& goal, const MissionLog& log) {
    // Time rounds up and distance down: 61.2 seconds count as 62, but 61.9 metres as 61.
    if (goal.Type == MedalType::Time)
        return int(std::ceil(log.ElapsedMissionTime()));
    return goal.Type == MedalType::Distance ? int(log.Mileage()) : 0;
}

void UIGameplayGoalStatus::RefreshVisibility() {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const Ref<MissionKeeper> mission = logic ? logic->ActiveMission() : nullptr;
    GetObject().SetActive(mission && !StoryMode::IsEnabled() && !PopupManager::IsExchangeShown());
    // This also guards the dereferences below, since without a mission the object has just been
    // made inactive.
    if (!GetObject().IsActiveSelf())
        return;
    RefreshRow(m_BasicGoal, *mission, true);
    RefreshRow(m_MedalGoal, *mission, false);
}

void UIGameplayGoalStatus::RefreshRow(Row& row, const MissionKeeper& mission, bool isBasicGoal) {
    const MissionGoal& goal = isBasicGoal ? mission.Config()->BasicGoal : mission.Config()->MedalGoal;
    const bool isMet = isBasicGoal ? mission.BasicGoalIsMet() : mission.MedalGoalIsMet();
    const bool isSecured = isBasicGoal ? mission.BasicGoalIsSecured() : mission.MedalGoalIsSecured();
    // The mission itself is part of the key, so another mission with equal figures still redraws
    // the row. The language is in it so that a switch rewrites the text.
    const std::tuple now(AnyRef(&mission), mission.State(), isMet, isSecured, CountOf(goal, mission.Log()),
                         mission.CompletedStepsBitmask(), TranslationManager::Instance()->CurrentLanguage());
    const auto [progress, showsBar] = MedalsDatabase::GetGoalProgress(mission, isBasicGoal);
    if (std::exchange(row.shown, now) != now) {
        row.Root->SetActive(isBasicGoal || goal.Type != MedalType::Basic); // such a medal is none, not a failed one
        row.Image->sprite = MedalsDatabase::GetMedalIcon(goal.Type, isSecured, mission.State());
        row.Text->text = MedalsDatabase::GetGameplayStatusText(mission, isBasicGoal);
    }
    // The bar is set outside the comparison, since progress can move while the counted whole
    // seconds or metres stay the same.
    row.Slider->SetValue(progress);
    row.Slider->GetObject().SetActive(showsBar);
}

void UIGameplayGoalStatus::RefreshFastTravel() {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const bool isRunning = logic && logic->IsFastTravelRunActive();
    GetObject().SetActive(isRunning && !PopupManager::IsExchangeShown());
    // With the target forgotten, a next run to any named target counts as new even on the same
    // route, and its record is read again.
    if (!isRunning)
        return m_ShownFastTravelTarget.clear();

    const std::string &source = logic->FastTravelRunSource(), &target = logic->FastTravelRunTarget();
    if (source != m_ShownFastTravelSource || target != m_ShownFastTravelTarget) {
        m_ShownFastTravelSource = source;
        m_ShownFastTravelTarget = target;
        // No time from zero up equals -1, so the time is rewritten below even if the new run
        // stands at the second last shown.
        m_ShownFastTravelTime = -1;
        if (m_FastTravelRecordText)
            m_FastTravelRecordText->text =
                ProgressionLogic::FormatFastTravelTime(logic->GetFastTravelRecord(source, target));
    }
    if (const int seconds = int(logic->FastTravelRunTime()); std::exchange(m_ShownFastTravelTime, seconds) != seconds)
        m_BasicGoal.Text->text = ProgressionLogic::FormatFastTravelTime(float(seconds));
}

} // namespace game
