// The base of controls: it can be hovered, pressed, selected and switched off, and shows which.
#pragma once

#include "engine/canvas/pointer/PointerHandler.h"
#include "engine/maths/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/WiredEvent.h"

namespace engine {

class Graphic;

enum class ControlState { Normal, Highlighted, Pressed, Selected, Disabled };
DESCRIBE_ENUM(ControlState, Normal, Highlighted, Pressed, Selected, Disabled)
// How a control shows its state: not at all, by tinting a graphic, or by a trigger for the animator of its object.
enum class ControlTransition { None, Tint, Animation };
DESCRIBE_ENUM(ControlTransition, None, Tint, Animation)

class Selectable : public Component, public PointerHandler {
    DESCRIBED(Selectable)

    struct Tints {
        DESCRIBED(Tints)
        Color normal, highlighted, pressed = Color::FromRgb(0xe0e0e0), selected, disabled = k_White.WithAlpha(0.45f);
    };
    struct Triggers {
        DESCRIBED(Triggers)
        std::string normal = "Normal", highlighted = "Highlighted", pressed = "Pressed", selected = "Selected",
                    disabled = "Disabled";
    };

    // Its own flag and that of every opacity group above it.
    bool IsInteractable() const;
    void SetInteractable(bool isInteractable);
    ControlState State() const;

    // Makes it the selection.
    void Select();
    // These only change how it looks; a screen that keeps a selection of its own calls them.
    void OnSelect();
    void OnDeselect();
    // What a click does.
    virtual void Submit() {}

    bool Takes(PointerGesture gesture) const override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override { Submit(); }

    ControlTransition transition = ControlTransition::None;
    Ref<Graphic> targetGraphic;
    Tints tints;
    Triggers triggers;
    // While it is the selection, Enter and the pad's south button submit it. Off, for most screens have an Accept.
    bool takesSubmit = false;
    WiredEvent<ControlState> onStateChanged;

protected:
    void OnEnable() override { ShowState(); }
    void OnDisable() override;

private:
    void ShowState();

    bool interactable = true;

    bool m_IsHovered = false;
    bool m_IsPressed = false;
    bool m_LooksSelected = false;
    std::optional<ControlState> m_ShownState;
};

} // namespace engine
