// Pauses and acts in turns, each for a random time.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/Game.h"

namespace game {

class PeriodicActionInvoker final : public Component {
    DESCRIBED(PeriodicActionInvoker)

    struct ExtraEvent {
        DESCRIBED(ExtraEvent)
        WiredEvent<> OnExtraActionStarted, OnExtraActionEnded;
    };

    float RequestNewTimeBetweenActions() const;
    float GetNewDuration() const;

    WiredEvent<> OnActionStarted, OnActionEnded;
    float TimeBetweenActionsMin = 5, TimeBetweenActionsMax = 5;
    float DurationOfActionMin = 3, DurationOfActionMax = 3;
    std::vector<ExtraEvent> RandomExtraEvents; // one of them goes with each action

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void StartAction();
    void EndAction();

    float m_TimeToChange = 0;
    bool m_InAction = false;
    int m_ExtraRandomEventStarted = -1;
};

} // namespace game
