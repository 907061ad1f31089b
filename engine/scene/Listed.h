// A base for components that a service must find: it lists those that are enabled, in the order they became so.
#pragma once

#include "engine/scene/Component.h"

#include <span>
#include <vector>

namespace engine {

template <class T>
class Listed : public Component {
public:
    static std::span<T* const> AllEnabled() { return s_Enabled; }

    void OnEnable() override { s_Enabled.push_back(static_cast<T*>(this)); }
    void OnDisable() override { std::erase(s_Enabled, this); }

private:
    static inline std::vector<T*> s_Enabled;
};

} // namespace engine
