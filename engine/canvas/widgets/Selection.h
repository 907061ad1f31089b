// The one control that is selected, or none. Screens move it themselves, from their own actions.
#pragma once

#include "engine/core/Ref.h"

namespace engine {

class Object;
class Selectable;

class Selection {
public:
    static Ref<Selectable> Current() { return s_Current; }
    static void Set(Ref<Selectable> control);
    static void Clear() { Set(nullptr); }
    static void ClearUnlessOn(Ref<Object> object);

    // While off, Enter and the pad submit nothing, not even a control that takes it.
    static bool Navigates() { return s_Navigates; }
    static void SetNavigates(bool navigates) { s_Navigates = navigates; }

    // For the application.
    static void Reset();

private:
    static inline Ref<Selectable> s_Current;
    static inline bool s_Navigates = true;
};

} // namespace engine
