/*
 * Keeps an on or off state and shows it by a checkmark and a label's tint. The state is changed
 * before the notice, so listeners read the new one; setting the same state again raises nothing.
 */
#include "engine/canvas/widgets/Toggle.h"

#include "engine/canvas/Graphic.h"

namespace engine {

DESCRIBE(Toggle) {
    BASE(Selectable);
    FIELD(isOn);
    FIELD(checkmark);
    FIELD(label);
    FIELD(labelTintWhenOn);
    FIELD(onValueChanged);
    OPERATION(SetOn);
}

void Toggle::SetOn(bool on) {
    if (on == isOn)
        return;
    SetOnWithoutNotice(on);
    onValueChanged.Raise(on);
}

void Toggle::SetOnWithoutNotice(bool on) {
    isOn = on;
    if (checkmark)
        checkmark->SetActive(on);
    if (label)
        label->tint = on ? labelTintWhenOn : k_White;
}

void Toggle::Submit() {
    if (IsActiveAndEnabled() && IsInteractable())
        SetOn(!isOn);
}

} // namespace engine
