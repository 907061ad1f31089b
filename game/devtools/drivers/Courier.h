// A driver for drive files who gets there whatever happens, as a player does: through gates, past talks and bubbles,
// away from whoever gives chase, back for a package that has fallen off, out of the mud, and on after a kill.
// It tells the log of every such mishap.
#pragma once

#include "game/devtools/drivers/ErrandDriver.h"
#include "game/devtools/drivers/ScreenHands.h"

namespace game {

class OnScenePOI;

class Courier {
public:
    // To a point of any scene, where it stops. Throws if there is none.
    Courier(std::string pointId, float kmh);
    // Over the line across this scene's road at that z, which it doesn't slow down for.
    Courier(float z, float kmh) : m_Line(z), m_Speed(kmh / k_KmhPerMetrePerSecond) {}

    // Once a frame; true when it is there. Throws when it gets no further.
    bool Drive();
    // Drives there, takes what the point offers, and answers its screens until that one is up.
    bool Visit(Sight until);

private:
    void FindTheWay();
    bool HasArrived();
    bool IsTakenUp() const;
    void TakePrompt();
    bool FetchWhatIsLost();
    bool DriveAlongRoad();
    bool GetUnstuck();
    void Report(std::string_view mishap);

    std::string m_PointId;
    std::optional<float> m_Line;
    float m_Speed; // m/s
    ScreenHands m_Hands;
    float m_StartTime = Clock::UnscaledTime(), m_NextPressTime = 0;
    int m_Mishaps = 0;
    bool m_IsAtScreen = false, m_IsKilled = false, m_IsServed = false, m_SeesPrompt = false;

    // Found anew in every scene.
    Ref<SplineContainer> m_Road;
    std::optional<RoadFollower> m_Follower;
    Ref<OnScenePOI> m_Point; // none while it lies behind a gate
    bool m_HadStep = false;  // of a mission, which the point may take from a truck that only comes by
    float m_GoalT = 0;       // on the road
    float m_Heading = 0;     // 1 towards the road's end, -1 towards its start
    bool m_IsStopping = false;
    std::optional<ErrandDriver> m_Fetching;

    // Where and when it last got on, in game time.
    Vec3 m_Mark{0};
    float m_MarkTime = 0, m_RollingTime = 0, m_BackOutUntil = 0;
    int m_BackOuts = 0;
};

} // namespace game
