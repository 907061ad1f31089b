// The handlers that a screen has put on input actions, so that it can take them all back at once.
#pragma once

#include "engine/input/InputAction.h"
#include "game/Game.h"

namespace game {

class ActionHandlers {
public:
    // The handler runs when the action is performed, until `Clear` or the end of its owner.
    template <class Owner>
    void Add(InputAction& action, Owner* owner, std::invocable<Owner*> auto handler) {
        const auto call = [owner, handler](InputAction&) { std::invoke(handler, owner); };
        action.performed.Subscribe(m_Added.emplace_back(&action, Handler(owner, call)).second);
    }
    bool IsEmpty() const { return m_Added.empty(); }

    void Clear() {
        for (const auto& [action, handler] : std::exchange(m_Added, {}))
            if (action)
                action->performed.Unsubscribe(handler);
    }

private:
    using Handler = Event<InputAction&>::Handler;
    std::vector<std::pair<Ref<InputAction>, Handler>> m_Added;
};

} // namespace game
