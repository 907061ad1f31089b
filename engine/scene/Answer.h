// What somebody will say later, as a screen does when its player has decided. A routine can wait for it, and then goes
// on within that very call.
//
//   Answer<int> choice(component);
//   PopupManager::ShowChoice("SURE", options, choice);     // a delegate; choice.With(0) is one without a value
//   co_await choice;
//   if (*choice == 0) ...
#pragma once

#include "engine/scene/Component.h"

namespace engine {

template <class T>
class Answer {
public:
    Answer(T value) { m_Said->value = std::move(value); } // known already
    explicit Answer(Component& host) { m_Said->wait = host.StartRoutine(WaitForEver()); }

    // Only the first counts.
    void operator()(T value) const {
        if (!m_Said->wait)
            return;
        m_Said->value = std::move(value);
        m_Said->wait.Stop();
    }
    Delegate<void()> With(T value) const {
        return [answer = *this, value = std::move(value)] { answer(value); };
    }

    operator RoutineHandle() const { return m_Said->wait; } // until it is known
    const T& operator*() const { return m_Said->value; }

private:
    struct Said {
        T value{};
        RoutineHandle wait;
    };
    static Routine WaitForEver() {
        co_await Until{[] { return false; }};
    }

    std::shared_ptr<Said> m_Said = std::make_shared<Said>();
};

} // namespace engine
