/*
 * Moves the selection and tells the old control, then the new one; both already find the new one
 * as current.
 */
#include "engine/canvas/widgets/Selection.h"

#include "engine/canvas/widgets/Selectable.h"

namespace engine {

void Selection::Set(Ref<Selectable> control) {
    if (control == s_Current)
        return;
    if (const Ref<Selectable> before = std::exchange(s_Current, control))
        before->OnDeselect();
    if (control)
        control->OnSelect();
}

void Selection::ClearUnlessOn(Ref<Object> object) {
    if (s_Current && object != &s_Current->GetObject())
        Clear();
}

void Selection::Reset() {
    // Unlike Clear, tells the control nothing.
    s_Current = nullptr;
    s_Navigates = true;
}

} // namespace engine
