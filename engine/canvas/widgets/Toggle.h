// A control that is on or off, and changes at a click.
#pragma once

#include "engine/canvas/widgets/Selectable.h"

namespace engine {

class Toggle : public Selectable {
    DESCRIBED(Toggle)

    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    void SetOnWithoutNotice(bool on);
    void Submit() override;

    Ref<Object> checkmark; // active while it is on
    Ref<Graphic> label;    // takes the tint below while it is on
    Color labelTintWhenOn;
    WiredEvent<bool> onValueChanged;

private:
    void OnCreate() override { SetOnWithoutNotice(isOn); }

    bool isOn = false;
};

} // namespace engine
