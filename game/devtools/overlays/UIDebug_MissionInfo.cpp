/*
 * Shows metres and time once the console has switched the counter on. The commands change static
 * state, and OnFrame asks Read for what to show: the measurement if one was begun, otherwise the
 * log of the active mission. A measurement advances inside Read, so it stands still while the
 * counter is hidden.
 */
#include "game/devtools/overlays/UIDebug_MissionInfo.h"

#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/World.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(UIDebug_MissionInfo) {
    BASE(Component);
    FIELD(m_Text);
    OPERATION(IsVisible);
}

CONSOLE_COMMAND("ShowDebugUI", "", "Shows the debug mission mileage/time counter") {
    UIDebug_MissionInfo::SetVisible(true);
}

CONSOLE_COMMAND("HideDebugUI", "", "Hides the debug mission mileage/time counter") {
    UIDebug_MissionInfo::SetVisible(false);
}

CONSOLE_COMMAND("Measure", "", "Switches the debug counter to measure mode and resets the measured distance and time") {
    UIDebug_MissionInfo::Measure();
}

void UIDebug_MissionInfo::SetVisible(bool isVisible) {
    s_ShowDebugUI = isVisible;
    // OnCreate leaves the object inactive while the flag is off, so the search has to include
    // inactive objects and wake the counter. Hiding needs no such step, because OnFrame disables
    // the text.
    if (const auto counter = World::FindFirst<UIDebug_MissionInfo>(Search::IncludeInactive); counter && isVisible)
        counter->GetObject().SetActive(true);
}

void UIDebug_MissionInfo::Measure() {
    s_Measured = Reading{};
    SetVisible(true);
}

void UIDebug_MissionInfo::OnFrame() {
    const std::optional<Reading> reading = s_ShowDebugUI ? Read() : std::nullopt;
    m_Text->SetEnabled(reading.has_value());
    if (!reading)
        return;
    const int metres = int(reading->metres), seconds = int(reading->seconds);
    // The text is formatted again only when a whole metre or second has changed. 125.9 seconds are
    // cut to 125 and split into 2 minutes and 5 seconds.
    if (std::exchange(m_Shown, std::pair(metres, seconds)) != std::pair(metres, seconds))
        m_Text->text = Format("{0}\n{1}:{2:00}", metres, seconds / 60, seconds % 60);
}

std::optional<UIDebug_MissionInfo::Reading> UIDebug_MissionInfo::Read() {
    // Sums speed times frame time, so the way driven counts and not the straight distance: 10 m/s
    // over a frame of 0.02 seconds adds 0.2 metres. During a fade neither value grows.
    if (s_Measured && !InputController::IsFadeInProgress) {
        s_Measured->seconds += Clock::FrameTime();
        if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance(); car && car->CarRigidbody)
            s_Measured->metres += Length(car->CarRigidbody->Velocity()) * Clock::FrameTime();
    }
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // With neither a measurement nor a mission the result is empty, and OnFrame then hides the
    // text.
    if (s_Measured || !logic || !logic->ActiveMission())
        return s_Measured;
    const MissionLog& log = logic->ActiveMission()->Log();
    return Reading{log.Mileage(), log.ElapsedMissionTime()};
}

} // namespace game
