// Plays the whole game at random from some place of the story, with quits, killed processes and lost focus between.
// Every so often, and in the end, it checks that the player is in no dead end. All follows from the seed,
// but for the frames that the first start of a phone takes to measure its graphics.
#pragma once

#include "game/devtools/drivers/RoadFollower.h"
#include "tests/game/random/RandomHands.h"
#include "tests/game/random/Sight.h"
#include "tests/support/TestGame.h"

#include <map>

namespace test {

class RandomPlayer {
public:
    explicit RandomPlayer(int seed);

    // For that many seconds of random presses. What it finds fails the test.
    void Play(float seconds);
    // That many times, one thing asks for the player while another comes, is there or goes.
    void PlayPairs(int pairs);
    // Seconds and moves on each screen, and how often what happened.
    std::string Report() const;

private:
    struct Share {
        double seconds = 0;
        int moves = 0, errands = 0;
    };

    // RandomPlayer.cpp
    void StartAnew();
    void WalkIntoTheStory();
    void PlayRound();
    void LeaveTheTitle();
    void RunErrand();
    void PlayFor(float seconds, bool endsAtHome);
    void Interrupt();
    void LoseFocus();
    void KillProcess();
    void Frame();
    void Wait(float seconds);
    void Press(std::string_view action, float seconds = 0.05f);
    void Note(const std::string& event);
    void Fail(std::string_view what);

    // RandomPlayerPairs.cpp
    void GoToTheWheel();

    // RandomPlayerChecks.cpp
    void CheckWayBack();
    bool FindWayBack(DeviceKind device);
    void PressOnward(DeviceKind device);
    std::string FaultAtHome();
    std::string FaultAtTheWheel();
    void CheckStoryCanEnd();

    const int m_Seed;
    Dice m_Dice;
    TestGame m_Game;
    std::optional<RandomHands> m_Hands;
    std::optional<RoadFollower> m_Driver; // drives under the random presses

    Sight m_Sight = Sight::Cover;
    std::map<Sight, Share> m_Shares;
    std::map<std::string, int> m_Events;
    double m_SecondsPlayed = 0;
};

} // namespace test
