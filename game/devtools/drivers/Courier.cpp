/*
 * Drives the truck by pad to a named point or over a line in z. The console calls Drive or Visit
 * each frame until it returns true; a CommandError gives up. Drive deals with screens first, looks
 * for the way when m_Road is empty, and then asks GetUnstuck, FetchWhatIsLost and DriveAlongRoad
 * in that order, where the first busy one keeps the frame. Visit adds a press on the prompt once
 * the truck stands, and then the work on the screens that follow.
 */
#include "game/devtools/drivers/Courier.h"

#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "engine/scene/World.h"
#include "game/cargo/PackageData.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/points/OnScenePOI.h"
#include "game/session/points/POIStateHandler.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/skills/winch/WinchController.h"
#include "game/ui/UIManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/vehicle/VehicleController.h"
#include "game/world/enemies/BossSpawner.h"

namespace game {

CONSOLE_COMMAND("goto", "POINT KMH", "Drives to a point of any valley by pad, whatever happens, and stops there.") {
    line.HoldUntil([courier = Courier(line.Text(0), line.Number(1))]() mutable { return courier.Drive(); });
}

CONSOLE_COMMAND("visit", "POINT KMH [SCREEN]", "Is goto, a press on the point's prompt, and readon.") {
    const Sight until = line.Count() > 2 ? ScreenHands::Named(line.Text(2)) : Sight::Road;
    line.HoldUntil([courier = Courier(line.Text(0), line.Number(1)), until]() mutable { return courier.Visit(until); });
}

CONSOLE_COMMAND("pass", "Z KMH", "Drives like goto until it crosses that z, and leaves the controls as they are.") {
    line.HoldUntil([courier = Courier(line.Number(0), line.Number(1))]() mutable { return courier.Drive(); });
}

namespace {

constexpr float k_Patience = 1200; // seconds for one way
// Both may be reached but not passed: the 21st mishap ends the command, and the fourth back-out on
// one road asks for the last save.
constexpr int k_MostMishaps = 20, k_MostBackOuts = 3;
constexpr float k_BrakingSeconds = 5;                // from its speed to a stop, so the hasty brake harder
constexpr float k_CreepSpeed = 2, k_BoggedSpeed = 1; // m/s
constexpr float k_FleeingKmh = 70, k_FetchingKmh = 25;
constexpr float k_NearEnough = 3; // m from the middle of a bay
constexpr float k_Headway = 3;    // m that count as getting on
constexpr float k_WinchAfter = 2, k_BackOutAfter = 12, k_BackOutSeconds = 2.5f, k_PressEvery = 1; // seconds

Vec3 TruckPosition() {
    return PlayerCar::ActiveInstance()->GetObject().Position();
}

bool OffersStep(const std::string& pointId) {
    const auto* state = ContentManager::ProgressionLogic()->POIStates().Find(pointId);
    return state && (*state)->MissionStep();
}

Vec3 GateTowards(const std::string& pointId) {
    const Ref<SceneConfig> here = ContentManager::ProgressionLogic()->ActiveScene();
    const SceneGatePOI* gate = here->GateTowards(*ContentManager::FindSceneConfigWithPoi(pointId));
    return gate ? gate->PositionOnScene : throw CommandError(Format("no gate leads to \"{}\"", pointId));
}

// Holds its button for a moment longer, if it is fitted and has something to pull at.
bool TryWinch() {
    constexpr std::array k_Buttons{"PrimarySkill", "SecondarySkill", "TertiarySkill"};
    constexpr float k_Seconds = 3;
    for (const SkillSlot slot : k_SkillSlots) {
        const Ref<SkillSetting> skill = PlayerCar::ActiveSetup()->Configuration.GetSkill(slot);
        if (skill && skill->GrantedSkill == SkillType::Winch &&
            std::ranges::any_of(World::FindAll<WinchController>(), [](const auto& it) { return it->HasTarget(); })) {
            // Three seconds outlast k_PressEvery, so repeated calls keep the button down without a
            // gap.
            VirtualPlayer::Press(k_Buttons[size_t(slot)], k_Seconds, DeviceKind::Gamepad);
            return true;
        }
    }
    return false;
}

} // namespace

Courier::Courier(std::string pointId, float kmh)
    : m_PointId(std::move(pointId)), m_Speed(kmh / k_KmhPerMetrePerSecond) {
    if (!ContentManager::FindSceneConfigWithPoi(m_PointId))
        throw CommandError(Format("there is no point \"{}\"", m_PointId));
}

// Goes from driving to pressing to working through screens. m_IsServed is never taken back, so
// once the point has taken the truck up, Drive isn't called again.
bool Courier::Visit(Sight until) {
    if (m_IsServed)
        return m_Hands.WorkUntil(until);
    if (!Drive())
        return false;
    m_IsServed = IsTakenUp();
    if (m_IsServed)
        return false;
    // m_MarkTime dates from the last headway of 3 m, so the prompt has about 12 seconds from then
    // to take the truck up.
    if (Clock::GameTime() - m_MarkTime > k_BackOutAfter)
        throw CommandError("the truck stands there, and no prompt takes it up");
    TakePrompt();
    return false;
}

bool Courier::Drive() {
    // Unscaled time, so the 20 minutes also run while the game's own clock is halted.
    if (Clock::UnscaledTime() - m_StartTime > k_Patience)
        throw CommandError(Format("the truck has got no further than z = {:F0}", TruckPosition().z));
    // Comes before the work on screens, so one that the point itself opens is left to Visit or to
    // the next command.
    if (m_Road && HasArrived())
        return true;

    // No screen must find a control held. Once let go they are left alone, for the screens use the same sticks.
    const bool wasAtScreen = std::exchange(m_IsAtScreen, ScreenHands::Look() != Sight::Road);
    if (m_IsAtScreen && !wasAtScreen)
        RoadFollower::LetGo();
    // exchange gives back the old value after storing the new one, so this holds only in the frame
    // in which the killscreen comes up.
    if (!std::exchange(m_IsKilled, PopupManager::IsKillscreenShown()) && m_IsKilled)
        Report("is killed");
    if (!m_Hands.WorkUntil(Sight::Road))
        return false;

    if (!m_Road)
        FindTheWay();
    // A busy step ends the chain with false. On the way to a line DriveAlongRoad is always busy,
    // so only HasArrived ends that drive.
    return !GetUnstuck() && !FetchWhatIsLost() && !DriveAlongRoad();
}

void Courier::FindTheWay() {
    m_Road = RoadFollower::FindRoad("Road");
    m_Follower.emplace(m_Road, 0);
    m_Fetching.reset();
    m_IsStopping = false;
    m_BackOuts = 0;
    m_Mark = TruckPosition();
    m_MarkTime = m_RollingTime = m_BackOutUntil = Clock::GameTime();
    if (m_Line) {
        m_Heading = Sign(*m_Line - m_Mark.z);
        return;
    }
    // Null when the point isn't in this scene; then the goal is the gate that leads towards it.
    m_Point = OnScenePOI::Find(m_PointId);
    // Remembered now, because a step that is gone later means something to IsTakenUp only if there
    // was one before.
    m_HadStep = OffersStep(m_PointId);
    m_GoalT = m_Road->NearestT(m_Point ? m_Point->GetObject().Position() : GateTowards(m_PointId));
    m_Heading = Sign(m_GoalT - m_Road->NearestT(m_Mark));
}

// Without a stop: over the line, or taken up by the point.
bool Courier::HasArrived() {
    // With the line at z 500 and a heading of -1, a truck at 498 gives (498 - 500) * -1 = 2, so it
    // is over.
    if (m_Line)
        return (TruckPosition().z - *m_Line) * m_Heading >= 0;
    if (!IsTakenUp())
        return false;
    RoadFollower::LetGo();
    return true;
}

bool Courier::IsTakenUp() const {
    return m_Point && m_Point->IsTruckInside() &&
           (m_Point->Handler()->IsChainActive() || (m_HadStep && !OffersStep(m_PointId)));
}

// Without a prompt the same button would use a skill, and so it would in the very frame in which one comes up.
void Courier::TakePrompt() {
    // The prompt must be seen in two calls running, and after a press twice anew.
    const bool hadSeenIt = std::exchange(m_SeesPrompt, UIManager::IsAnyPopupReadyForInteraction());
    if (Clock::UnscaledTime() < m_NextPressTime || !m_SeesPrompt || !hadSeenIt)
        return;
    m_SeesPrompt = false;
    m_NextPressTime = Clock::UnscaledTime() + k_PressEvery;
    ScreenHands::Press("UIInteractions");
}

// False when it stands at the point.
bool Courier::DriveAlongRoad() {
    const float cruise = std::max(m_Speed, BossSpawner::HasActiveBoss() ? k_FleeingKmh / k_KmhPerMetrePerSecond : 0);
    // This is also the way to a gate: the truck keeps its speed and drives on through.
    if (!m_Point) {
        m_Follower->SetSpeed(m_Heading * cruise);
        m_Follower->Drive();
        return true;
    }
    const float way = (m_GoalT - m_Road->NearestT(TruckPosition())) * m_Road->Length();
    // Stopping begins within 3 m and then lasts while the truck is inside the point, so rolling a
    // little too far doesn't set it off again.
    m_IsStopping = std::abs(way) < k_NearEnough || (m_IsStopping && m_Point->IsTruckInside());
    // The speed from which the rest of the way just suffices to stop, sqrt(2 * a * s) with a =
    // m_Speed / 5. At 20 m/s a is 4, so 53 m away it gives sqrt(2 * 4 * 50) = 20, and 15.5 m away
    // 10. k_CreepSpeed then keeps the truck from halting short of the bay.
    const float braking = std::sqrt(2 * m_Speed / k_BrakingSeconds * std::max(std::abs(way) - k_NearEnough, 0.0f));
    m_Follower->SetSpeed(m_IsStopping ? 0 : Sign(way) * std::min(std::max(braking, k_CreepSpeed), cruise));
    return m_Follower->Drive();
}

// True while it is busy with that. Nobody stops for a package with the post at his heels.
bool Courier::FetchWhatIsLost() {
    const Ref<MissionKeeper> job = ContentManager::ProgressionLogic()->ActiveMission();
    const auto isOurs = [&](const auto& package) {
        return package && (package->PackageSourceMission() == PackageData::ScrapSource ||
                           (job && package->PackageSourceMission() == job->Config()->MissionId));
    };
    const auto& lost = DroppedPackagesController::GetCargo();
    if (std::ranges::none_of(lost, isOurs) || BossSpawner::HasActiveBoss()) {
        m_Fetching.reset();
        return false;
    }
    // A search that is under way isn't reported again, so one loss counts as one mishap.
    if (!m_Fetching) {
        Report("has lost a package");
        m_Fetching.emplace("lost", k_FetchingKmh);
    }
    const bool isInReach = std::ranges::any_of(lost, [](const auto& it) { return it && it->IsPickable(); });
    if (isInReach)
        TakePrompt();
    if (!m_Fetching->Drive() && !isInReach)
        m_Fetching.emplace("lost", k_FetchingKmh); // it has rolled on, or it was not the last
    return true;
}

// True while it backs out. If that doesn't help, it loads the last save.
bool Courier::GetUnstuck() {
    const float now = Clock::GameTime();
    if (now < m_BackOutUntil) {
        // The second argument goes 0, 1, -1 over the first three back-outs, so each try differs
        // from the one before. Moving m_MarkTime along keeps this time from counting as being
        // stuck.
        m_Follower->BackUp(*PlayerCar::ActiveVehicle(), m_BackOuts % 3 - 1, 1);
        m_MarkTime = now;
        return true;
    }
    if (Distance(TruckPosition(), m_Mark) > k_Headway) {
        m_Mark = TruckPosition();
        m_MarkTime = now;
    }
    if (PlayerCar::ActiveVehicle()->Speed() > k_BoggedSpeed)
        m_RollingTime = now;
    // Standing at the point is no mishap, unless a package is being fetched.
    if (m_IsStopping && !m_Fetching)
        return false;
    if (now - m_MarkTime > k_BackOutAfter) {
        Report("is stuck");
        m_BackOutUntil = now + k_BackOutSeconds;
        if (++m_BackOuts > k_MostBackOuts)
            m_Hands.WantLastSave();
    } else if (now - m_RollingTime > k_WinchAfter && Clock::UnscaledTime() >= m_NextPressTime) {
        // TakePrompt waits for the same time, so the winch and a prompt aren't pressed within one
        // second.
        m_NextPressTime = Clock::UnscaledTime() + k_PressEvery;
        if (TryWinch())
            Log::Info("The courier winches at z = {:F0}", TruckPosition().z);
    }
    // Also false after a press for the winch, so the truck keeps driving while it is pulled.
    return false;
}

// FindTheWay doesn't reset m_Mishaps, so the limit holds for the whole errand.
void Courier::Report(std::string_view mishap) {
    const std::string report = Format("The courier {} at z = {:F0}", mishap, TruckPosition().z);
    if (++m_Mishaps > k_MostMishaps)
        throw CommandError(report + ", and gives up");
    Log::Info(report);
}

} // namespace game
