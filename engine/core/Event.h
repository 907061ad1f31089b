// The one event type of the game. A raise calls the handlers that were subscribed when it began, in order;
// it allocates nothing and catches nothing.
#pragma once

#include "engine/core/Delegate.h"

#include <algorithm>
#include <vector>

namespace engine {

template <class... Args>
class Event {
public:
    using Handler = Delegate<void(Args...)>;

    // Appends, also a duplicate.
    void Subscribe(Handler handler) {
        auto handlers = LivingHandlers();
        handlers.push_back(std::move(handler));
        Replace(std::move(handlers));
    }
    // (this, &Class::Method), or (this, closure) for a closure that ends with its owner.
    template <class T, class F>
    void Subscribe(T* object, F function) {
        Subscribe(Handler(object, std::move(function)));
    }

    // Removes the last equal handler, if there is one.
    void Unsubscribe(const Handler& handler) {
        auto handlers = LivingHandlers();
        auto last = std::find(handlers.rbegin(), handlers.rend(), handler);
        if (last != handlers.rend())
            handlers.erase(std::next(last).base());
        Replace(std::move(handlers));
    }
    template <class T, class Method>
    void Unsubscribe(T* object, Method method) {
        Unsubscribe(Handler(object, method));
    }
    void UnsubscribeAllOf(const Entity* owner) {
        auto handlers = LivingHandlers();
        std::erase_if(handlers, [owner](const Handler& handler) { return handler.BelongsTo(owner); });
        Replace(std::move(handlers));
    }
    void Clear() { m_Handlers.reset(); }

    void Raise(Args... args) const {
        if (!m_Handlers)
            return;
        const auto handlers = m_Handlers; // the list is never changed, only replaced
        for (const Handler& handler : *handlers)
            if (handler)
                handler(args...);
    }

private:
    std::vector<Handler> LivingHandlers() const {
        std::vector<Handler> handlers;
        if (m_Handlers)
            handlers = *m_Handlers;
        std::erase_if(handlers, [](const Handler& handler) { return !handler; });
        return handlers;
    }
    void Replace(std::vector<Handler> handlers) {
        m_Handlers = handlers.empty() ? nullptr : std::make_shared<const std::vector<Handler>>(std::move(handlers));
    }

    std::shared_ptr<const std::vector<Handler>> m_Handlers;
};

} // namespace engine
