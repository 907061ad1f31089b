// Changes values and calls functions along a line of time. One step makes a plain tween, several make a sequence:
//
//   m_Turn = Tween::Start(*this).To(m_Angle, 1.0f, 2.0f, Ease::InOutSine).OnUpdate([this] { ApplyFraming(); });
//   Tween::Start(*this, TweenClock::Unscaled).To(group.alpha, 0.0f, 1.0f).At(0.3f).Call([] { ... });
//   if (m_Turn) m_Turn->Kill();
//
// It first ticks after the call that made it, and can be extended until then. Once over, it reads as none.
#pragma once

#include "engine/animation/Ease.h"
#include "engine/maths/Maths.h"

#include <functional>
#include <vector>

namespace engine {

class Component;

enum class TweenClock { Game, Unscaled, PhysicsStep };

class Tween final : public Entity {
public:
    using Callback = std::function<void()>;

    // The tween is killed when its owner is destroyed, so its functions may hold the owner's `this`.
    static Tween& Start(Component& owner, TweenClock clock = TweenClock::Game);
    operator Ref<Tween>() { return this; }

    // Each step begins where the one before ended. A start value is read when its step first runs.
    // T is float, int, a vector, Color or Quat.
    template <class T>
    Tween& To(std::type_identity_t<std::function<T()>> get, std::type_identity_t<std::function<void(T)>> set, T target,
              float seconds, Ease ease = Ease::OutQuad) {
        auto apply = [get, set, target, start = std::optional<T>()](float share) mutable {
            if (!start)
                start = get();
            set(share == 1 ? target : Between(*start, target, share));
        };
        return Drive(std::move(apply), seconds, ease);
    }
    // The variable must live as long as the owner.
    template <class T>
    Tween& To(T& variable, std::type_identity_t<T> target, float seconds, Ease ease = Ease::OutQuad) {
        return To<T>([&variable] { return variable; }, [&variable](T value) { variable = value; }, target, seconds,
                     ease);
    }
    // Hands the function the eased share, from 0 to 1.
    Tween& Drive(std::function<void(float)> apply, float seconds, Ease ease = Ease::OutQuad);
    Tween& Call(Callback callback);
    Tween& Wait(float seconds);
    // The next step begins at this time, beside whatever runs then.
    Tween& At(float seconds);

    // After the steps of every tick, the last one included.
    Tween& OnUpdate(Callback callback);
    Tween& OnComplete(Callback callback);
    // However it ends, also after completing; only Tweens::Clear calls nothing.
    Tween& OnKill(Callback callback);

    float Elapsed() const { return float(m_Elapsed); }
    float Duration() const { return m_Duration; }
    float Progress() const { return m_Duration > 0 ? Elapsed() / m_Duration : 1; }

    void Kill();
    // Runs all that is left at once.
    void Complete();

private:
    friend class Tweens;

    struct Step {
        float begin = 0, end = 0;
        Ease ease = Ease::Linear;
        std::function<void(float)> apply;
        bool isDone = false;
    };

    template <class T>
    static T Between(const T& from, const T& to, float share) {
        if constexpr (std::is_integral_v<T>)
            return T(std::llrint(LerpUnclamped(double(from), double(to), share)));
        else if constexpr (std::same_as<T, Quat>)
            return Slerp(from, to, share);
        else
            return LerpUnclamped(from, to, share);
    }

    Tween(Component& owner, TweenClock clock);
    void Advance(double seconds);
    void RunStepsUntil(float time);
    void MoveRunningSteps(float time);
    // Calls the function unless the tween is over; if it throws, the tween is killed.
    void Run(const Callback& callback);
    void Discard();

    Ref<Component> m_Owner;
    TweenClock m_Clock;
    std::vector<Step> m_Steps; // ordered by their ends
    Callback m_OnUpdate, m_OnComplete, m_OnKill;
    float m_NextBegin = 0;
    float m_Duration = 0;
    double m_Elapsed = 0;
    bool m_HasTicked = false;
    bool m_IsOver = false;
};

} // namespace engine
