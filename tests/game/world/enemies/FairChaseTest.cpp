/*
 * Plays two chase stretches with a simulated keyboard driver, four random seeds each, and counts
 * the runs that fail. The test prepares scene, job, load and truck, then TriesToGetPast gives each
 * try a fresh driver and steps the game frame by frame. Before each step it checks the goal,
 * answers a popup, fetches lost cargo and lets the driver set the axes. A pending kill ends the
 * try.
 */
#include "engine/core/Random.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/scene/SplineContainer.h"
#include "game/cargo/dropped/DroppedPackagesController.h"
#include "game/devtools/drivers/ErrandDriver.h"
#include "game/devtools/drivers/RoadFollower.h"
#include "game/session/CommonObjectReferences.h"
#include "game/vehicle/VehicleController.h"
#include "tests/support/Bubbles.h"
#include "tests/support/TestPoints.h"

#include <deque>

namespace test {
namespace {

// Has only keys, answers late, sees little of the road, and backs out when it is stuck.
class Newcomer {
public:
    void Drive() {
        const Ref<VehicleController> truck = Vehicle::PlayerCar().As<VehicleController>();
        const float now = Clock::GameTime();
        // Time adds up only below a speed of 0.8, and one faster frame clears it. It also runs
        // during backing up, so a truck that still doesn't move starts the two seconds anew.
        m_Stuck = truck->Speed() < 0.8f ? m_Stuck + Clock::FrameTime() : 0;
        if (m_Stuck > 1.8f) {
            m_BackUntil = now + 2;
            m_Stuck = 0;
        }
        // Backs up with the steering reversed. With m_BackUntil at 12, the pedals are released
        // from 10 to 10.2, and the brake axis is held from then to 12.
        if (now < m_BackUntil)
            return Press(-m_Steering, 0,
                         now > m_BackUntil - 1.8f); // a foot that hasn't left the pedals doesn't reverse
        // m_NextLapse starts at 0, so the first pass draws values at once. The draws come from the
        // seeded generator, so adding or reordering them changes how a seed plays out.
        if (now >= m_NextLapse) {
            m_NextLapse = now + PhysicsRandom::Range(1.0f, 3.0f);
            m_Lapse = PhysicsRandom::Range(-1.6f, 1.6f);
            m_Reaction = PhysicsRandom::Range(0.25f, 0.45f);
        }
        const Object& body = truck->GetObject();
        const Vec3 seen = m_Road->Point(m_Road->Advance(m_Road->NearestT(body.Position()), 5 + 0.7f * truck->Speed()));
        const Vec3 aim = body.PointToLocal(seen + k_Right * m_Lapse);
        // The angle is zero straight ahead. Taking off 0.15 seconds' worth of turning makes the
        // driver let go before the nose lines up, which damps weaving.
        const float degrees = (std::atan2(aim.x, aim.z) - truck->AngularVelocity().y * 0.15f) * k_RadiansToDegrees;
        m_Decisions.emplace_back(now, std::abs(degrees) < 4 ? 0 : Sign(degrees));
        // Several decisions can come due in one frame, and the latest of them wins. If none is
        // due, the key stays as it was.
        for (; !m_Decisions.empty() && m_Decisions.front().first <= now - m_Reaction; m_Decisions.pop_front())
            m_Steering = m_Decisions.front().second;
        Press(m_Steering, std::abs(degrees) > 30 && truck->SpeedKmh() > 35 ? 0 : 1, 0);
    }

    static void Press(float steering, float throttle, float brakes) {
        VirtualPlayer::SetAxis("Steering", {steering, 0});
        VirtualPlayer::SetAxis("Throttle", {throttle, 0});
        VirtualPlayer::SetAxis("Brakes", {brakes, 0});
    }

private:
    Ref<SplineContainer> m_Road = RoadFollower::FindRoad("Road");
    std::deque<std::pair<float, float>> m_Decisions; // that have not reached the fingers yet
    float m_Steering = 0, m_Lapse = 0, m_NextLapse = 0, m_Reaction = 0.3f, m_Stuck = 0, m_BackUntil = 0;
};

// Drives up to what has fallen off, and takes it back.
void Fetch(TestPoints& game) {
    Newcomer::Press(0, 0, 0);
    const auto isCaught = &CommonObjectReferences::IsKillPending;
    // May give up after four turns with cargo still lying about; the caller then comes back here
    // in its next frame.
    for (int turn = 0; turn < 4 && !DroppedPackagesController::GetCargo().empty() && !isCaught(); ++turn) {
        Console::Run("stopat lost 15");
        game.Seconds(3);
        game.RunUntil([&] { return isCaught() || ErrandDriver::HasArrived; }, 40);
        if (isCaught())
            break; // the next press would answer for that
        game.Press("UIInteractions");
        game.RunUntil([&] { return isCaught() || game.IsDriving(); }, 25);
        game.Seconds(1);
    }
    Console::Run("stopat");
}

// The number of the try that got through.
int TriesToGetPast(float end, TestPoints& game) {
    for (int tries = 1;; ++tries) {
        Newcomer driver;
        const float start = Clock::UnscaledTime();
        while (!CommonObjectReferences::IsKillPending() && Clock::UnscaledTime() < start + 150) {
            if (game.TruckPosition().z > end)
                return tries;
            if (InputController::ActiveInput() == InputType::Popup)
                game.AnswerPopup(); // back to the road
            if (!DroppedPackagesController::GetCargo().empty())
                Fetch(game);
            driver.Drive();
            game.Frames(1);
        }
        Newcomer::Press(0, 0, 0);
        // 4 stands for failure: either a third kill, or time running out on any try.
        if (!CommonObjectReferences::IsKillPending() || tries == 3)
            return 4;
        game.AnswerPopup();
        // The next try's loop would end at once if the kill were still pending.
        game.RunUntil([] { return !CommonObjectReferences::IsKillPending(); });
        game.AwaitDriving();
    }
}

} // namespace

// One in ten comes to grief, among the trees or over a load that has rolled away: of these eight, two may.
TEST(FairChase, ANewcomerWithKeysGetsThroughWithinThreeTries) {
    const struct {
        std::string scene, mission, start, parts;
        float from, to;
    } chases[] = {{"AmberValley", "MISSION_01-004", "Contractor_Ada", "SUS_Soft", 350, 770},
                  {"ColdWater", "MISSION_03-004", "Standing_stones", "ENG_Hill", 880, 1235}};
    int failed = 0;
    for (const auto& chase : chases)
        for (int seed = 0; seed < 4; ++seed) {
            SCOPED_TRACE(Format("{} {}", chase.mission, seed));
            TestPoints game;
            Console::Run("scene " + chase.scene);
            game.Seconds(1);
            game.AwaitDriving();
            ReadBubblesOfTheRoad();
            game.Reveal(chase.mission);
            StoryWalker::Take(chase.start);
            CargoController::PlayerCargo()->LoadCargo();
            Console::Run("AddCash 900");
            Console::Run("Fit " + chase.parts);
            Console::Run(Format("Place Road {}", chase.from));
            // Seeded after the setup, so that draws made there don't shift the driver's.
            PhysicsRandom::Seed(seed);
            failed += TriesToGetPast(chase.to, game) > 3;
        }
    EXPECT_LE(failed, 2);
}

} // namespace test
