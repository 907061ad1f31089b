// Whose turn it is. The player drives until somebody takes a turn, and nobody begins anything while another has one.
//
//   the journal, a prompt         only from the road; otherwise refused
//   a pick-up, a failed job,
//     a point that starts itself  only from the road; otherwise asks again
//   a screen                      when no other screen and no question is up; otherwise it is called then
//   a question                    when no screen is coming or going, after the questions and messages before it. While
//                                 it waits, the screen below it stays open
//   a kill, a change of scene     at once, and then nobody else
//
// A point's chain keeps its turn from its first window to its last, and its windows take theirs within that.
#pragma once

#include "game/foundation/TimeFreeze.h"
#include "game/input/InputHold.h"
#include "game/ui/UIPanelViewBase.h"

namespace game {

class Turn final : public Entity {
public:
    // The first four stop time. A journey and a film go on by themselves, and a killed truck rolls until its question
    // is up.
    enum class Kind { Talk, Screen, Question, Chain, Journey, Film, Kill };

    // Before which nobody can have read what comes by itself.
    static constexpr float k_ReactionSeconds = 0.5f;

    explicit Turn(Kind kind) : m_Kind(kind) {}
    Turn(const Turn&) = delete;
    ~Turn() override { Forget(); }

    // The one question before anything begins on the road.
    static bool IsRoadFree();
    // Whether the player is at the wheel: the road is free, in view, and heeds the controls.
    static bool IsDriving() { return Now() == InputType::Gameplay && IsRoadFree(); }
    // `IsRoadFree` for the journal, which a bubble may be waiting for.
    static bool MayPause();
    // Whether a question may come up.
    static bool MayAsk();
    // A screen that comes unasked begins with this. True: another has the player, and the screen is called again later.
    static bool MustWait(Delegate<void()> opening);
    static void LetNextCome();
    // Neither up nor waiting.
    static bool IsNoWindowDue() { return s_Waiting.empty() && IsNoWindowUp(); }
    // From a kill, or from the first moment of leaving a scene.
    static bool IsRunEnding();
    // Who answers to the controls, below a bubble; none while one goes and the next has not come.
    static InputType Now();

    // A screen's way in: the view blurs, and then the panel is there and answers.
    void Open(UIViewType view, Delegate<void()> onOpen);
    // And out: the view clears, and then the driver has the wheel again, or the next window of the chain comes.
    void Close(Delegate<void()> onClosed, float afterSeconds = 0);
    // Whether this screen is in front, neither coming nor going, can have been read, and nothing waits for an answer.
    bool MayAct() const;

    // What a press calls up answers at once. Whatever comes unasked, or follows something, first has to be read.
    bool CanHaveBeenRead() const;
    // An offer and a summary have to be read even then. After a talk they also wait until whoever hurried it pauses.
    void MustBeDecided(float standsAfter);

    // Whether it is coming or going.
    bool IsChanging() const { return m_IsChanging; }
    // The end of a way out of its own.
    void ReturnToTheRoad();

    // Everybody else's.
    void Take();
    void GiveBack();
    bool IsTaken() const { return m_IsTaken; }

    static inline PerRun<bool> IsLeavingScene = false;
    // Until the scene's first panel is there, which would put away a screen that had come before it.
    static inline PerRun<bool> IsBeginningScene = false;

private:
    static bool IsNoWindowUp();
    void Forget();
    void MustBeRead(float standsAfter = 0);

    static inline PerRun<std::vector<const Turn*>> s_Taken;
    static inline PerRun<std::vector<Delegate<void()>>> s_Waiting;

    const Kind m_Kind;
    bool m_IsTaken = false, m_IsChanging = false;
    float m_ReadFrom = 0, m_HeardFrom = 0; // unscaled time: for a press after a pause, and for any
    Core::FrozenTime m_FrozenTime;
    InputHold m_Controls;
};

} // namespace game
