// A map of actions as game code sees it: one named member for each action, so that a misspelt name does not compile.
#pragma once

#include "engine/input/ActionMap.h"
#include "game/Game.h"

#include <algorithm>

namespace game {

// What all accessors share. `Receiver` has one handler for each action of the map.
template <class Receiver>
class MapAccessor {
public:
    using Handler = void (Receiver::*)(InputAction&);

    ActionMap& Get() const { return m_Map; }
    operator ActionMap&() const { return m_Map; }
    void Enable() const { m_Map.Enable(); }
    void Disable() const { m_Map.Disable(); }
    bool Enabled() const { return m_Map.IsEnabled(); }

    // The receiver hears every start, performance and cancellation until it is removed.
    void AddCallbacks(Receiver* receiver) {
        if (!receiver || std::ranges::count(m_Receivers, receiver) > 0)
            return;
        m_Receivers.push_back(receiver);
        ForEachEvent([&](Event<InputAction&>& event, Handler handler) { event.Subscribe(receiver, handler); });
    }

    void RemoveCallbacks(Receiver* receiver) {
        if (std::erase(m_Receivers, receiver) > 0)
            ForEachEvent([&](Event<InputAction&>& event, Handler handler) { event.Unsubscribe(receiver, handler); });
    }

    void SetCallbacks(Receiver* receiver) {
        while (!m_Receivers.empty())
            RemoveCallbacks(m_Receivers.back());
        AddCallbacks(receiver);
    }

protected:
    explicit MapAccessor(ActionMap& map) : m_Map(map) {}

    InputAction& Adopt(std::string_view name, Handler handler) {
        return *m_Handlers.emplace_back(&m_Map.Get(name), handler).first;
    }

private:
    void ForEachEvent(auto visit) {
        for (const auto& [action, handler] : m_Handlers)
            for (Event<InputAction&>* event : {&action->started, &action->performed, &action->canceled})
                visit(*event, handler);
    }

    ActionMap& m_Map;
    std::vector<std::pair<InputAction*, Handler>> m_Handlers;
    std::vector<Receiver*> m_Receivers;
};

} // namespace game

#define MAP_ACCESSOR_HANDLER(Action) virtual void On##Action(::engine::InputAction&) = 0;
#define MAP_ACCESSOR_MEMBER(Action) ::engine::InputAction& Action = Adopt(#Action, &Receiver::On##Action);

// Declares the accessor `NameActions` and its receiver `INameActions`. `ACTIONS(X)` lists `X(Action)` for each action.
#define MAP_ACCESSOR(Name, ACTIONS)                                                                                    \
    struct I##Name##Actions {                                                                                          \
        virtual ~I##Name##Actions() = default;                                                                         \
        ACTIONS(MAP_ACCESSOR_HANDLER)                                                                                  \
    };                                                                                                                 \
    struct Name##Actions : ::game::MapAccessor<I##Name##Actions> {                                                     \
        using Receiver = I##Name##Actions;                                                                             \
        explicit Name##Actions(::engine::ActionMap& map) : MapAccessor(map) {}                                         \
        ACTIONS(MAP_ACCESSOR_MEMBER)                                                                                   \
    }
