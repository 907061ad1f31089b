/*
 * Keeps the flags for hovered, pressed and selected, derives one state from them and shows it by a
 * tint or an animator's trigger. Pointer events and the selection change the flags, and each
 * change ends in ShowState, which acts only when the state differs from the one shown last. A
 * press also makes the control the selection, which calls back into OnSelect.
 */
#include "engine/canvas/widgets/Selectable.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/widgets/Selection.h"

namespace engine {

DESCRIBE(Selectable::Tints) {
    FIELD(normal);
    FIELD(highlighted);
    FIELD(pressed);
    FIELD(selected);
    FIELD(disabled);
}

DESCRIBE(Selectable::Triggers) {
    FIELD(normal);
    FIELD(highlighted);
    FIELD(pressed);
    FIELD(selected);
    FIELD(disabled);
}

DESCRIBE(Selectable) {
    BASE(Component);
    FIELD(interactable);
    FIELD(transition);
    FIELD(targetGraphic);
    FIELD(tints);
    FIELD(triggers);
    FIELD(takesSubmit);
    FIELD(onStateChanged);
    OPERATION(IsInteractable);
    OPERATION(SetInteractable);
    OPERATION(State);
    OPERATION(Select);
    OPERATION(Submit);
}

namespace {

template <class Set>
auto InOrderOfStates(const Set& set) {
    // The state's number is the index into this array, so the order must stay that of
    // ControlState.
    return std::array{&set.normal, &set.highlighted, &set.pressed, &set.selected, &set.disabled};
}

} // namespace

bool Selectable::IsInteractable() const {
    // Goes from its own object up through all parents. A group that is not enabled has no say.
    for (Ref<Object> object = &GetObject(); interactable && object; object = object->Parent())
        if (const Ref<OpacityGroup> group = object->Get<OpacityGroup>();
            group && group->IsEnabled() && !group->interactable)
            return false;
    return interactable;
}

void Selectable::SetInteractable(bool isInteractable) {
    interactable = isInteractable;
    ShowState();
}

ControlState Selectable::State() const {
    // The first that holds wins. Pressed comes before Selected because a press also selects, and
    // would otherwise never show. Only the control's own flag counts here, not the opacity groups.
    return !interactable     ? ControlState::Disabled
           : m_IsPressed     ? ControlState::Pressed
           : m_LooksSelected ? ControlState::Selected
           : m_IsHovered     ? ControlState::Highlighted
                             : ControlState::Normal;
}

void Selectable::Select() {
    Selection::Set(this);
}

void Selectable::OnSelect() {
    m_LooksSelected = true;
    ShowState();
}

void Selectable::OnDeselect() {
    m_LooksSelected = false;
    ShowState();
}

bool Selectable::Takes(PointerGesture gesture) const {
    return gesture == PointerGesture::Hover || gesture == PointerGesture::Press;
}

void Selectable::OnPointerEnter(const PointerEvent&) {
    m_IsHovered = true;
    ShowState();
}

void Selectable::OnPointerExit(const PointerEvent&) {
    m_IsHovered = false;
    ShowState();
}

void Selectable::OnPointerDown(const PointerEvent&) {
    if (!IsInteractable())
        return;
    // Set before selecting, so that OnSelect already shows Pressed and not Selected for a moment.
    // The ShowState below is for a control that was the selection before, as Selection then calls
    // nothing.
    m_IsPressed = true;
    Select();
    ShowState();
}

void Selectable::OnPointerUp(const PointerEvent&) {
    // Not tied to being interactable, so a control that is switched off during a press is still
    // released.
    m_IsPressed = false;
    ShowState();
}

void Selectable::OnDisable() {
    m_IsHovered = m_IsPressed = false;
    // Forgotten, so that enabling it again shows the state anew even if it is the same.
    m_ShownState.reset();
    if (Selection::Current() == this)
        Selection::Clear();
}

void Selectable::ShowState() {
    const ControlState state = State();
    // The check for being active comes first: an inactive control must not record a state that it
    // has not shown.
    if (!IsActiveAndEnabled() || std::exchange(m_ShownState, state) == state)
        return;
    if (transition == ControlTransition::Tint && targetGraphic)
        targetGraphic->tint = *InOrderOfStates(tints)[size_t(state)];
    if (const Ref<Animator> animator = transition == ControlTransition::Animation ? Get<Animator>() : nullptr) {
        // A trigger that the animator has not used yet would otherwise fire later and bring back
        // an old state.
        for (const std::string* trigger : InOrderOfStates(triggers))
            animator->ResetTrigger(*trigger);
        animator->SetTrigger(*InOrderOfStates(triggers)[size_t(state)]);
    }
    onStateChanged.Raise(state);
}

} // namespace engine
