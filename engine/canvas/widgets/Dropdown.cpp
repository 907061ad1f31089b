/*
 * Lets one of several texts be chosen from a list that exists only while it is open. Showing it
 * lays a blocker over the rest, copies the template and makes one toggle for each option; a
 * changed toggle leads to a pick, a press on the blocker to Hide. The toggles stand in the order
 * of the options, so one index serves both. List and blocker are made and destroyed together.
 */
#include "engine/canvas/widgets/Dropdown.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/widgets/Button.h"
#include "engine/canvas/widgets/Toggle.h"

namespace engine {

DESCRIBE(Dropdown) {
    BASE(Selectable);
    FIELD(options);
    FIELD(value);
    FIELD(captionText);
    FIELD(listTemplate);
    FIELD(onPicked);
    OPERATION(IsExpanded);
}

namespace {

constexpr int k_ListOrder = 30000;
constexpr float k_ListMargin = 32; // above the view's lower edge

// An edge at -50 lacks 82 to the margin of 32, so the list goes up by 82; one at 40 stays.
void RaiseIntoView(Rectangle& list) {
    const float lack = k_ListMargin - list.CanvasRect().min.y;
    if (lack > 0)
        list.SetCanvasPosition(list.CanvasPosition() + Vec2(0, lack));
}

} // namespace

void Dropdown::SetValueWithoutNotice(int option) {
    // With 3 options, 7 becomes 2. With none the upper limit is -1, so the outer bound makes it 0,
    // and the caption is emptied.
    value = std::max(0, std::min(option, int(options.size()) - 1));
    if (captionText)
        captionText->text = size_t(value) < options.size() ? options[value] : "";
    for (size_t i = 0; i < m_Toggles.size(); ++i)
        m_Toggles[i]->SetOnWithoutNotice(i == size_t(value));
}

void Dropdown::Show() {
    if (m_List || !IsActiveAndEnabled() || !IsInteractable())
        return;
    AddBlocker();
    m_List = listTemplate->Copy(listTemplate->Parent());
    m_List->SetName("Open list");
    m_List->Add<Canvas>([](Canvas& canvas) {
        canvas.keepsPlace = true;
        canvas.sortingOrder = k_ListOrder;
    });
    AddOptions(*m_List->FindInChildren<Toggle>(Search::IncludeInactive));
    // Marks the current option without a notice; a notice from a toggle here would count as a
    // pick.
    SetValueWithoutNotice(value);
    Layout::Rebuild(*m_List);
    OnListMade(*m_List);
    RaiseIntoView(*m_List->Get<Rectangle>());
    m_List->SetActive(true);
    if (size_t(value) < m_Toggles.size())
        m_Toggles[value]->Select();
}

void Dropdown::Hide() {
    if (!m_List)
        return;
    // The list is gone before the notice, so a listener finds the dropdown closed.
    DestroyList();
    onAbandoned.Raise();
}

void Dropdown::Pick(int option) {
    if (m_List)
        DestroyList();
    SetValueWithoutNotice(option);
    onPicked.Raise(value);
}

void Dropdown::Submit() {
    Show();
}

void Dropdown::OnDisable() {
    Hide();
    Selectable::OnDisable();
}

void Dropdown::AddOptions(Toggle& pattern) {
    for (int option = 0; option < int(options.size()); ++option) {
        const Ref<Object> row = pattern.GetObject().Copy(pattern.GetObject().Parent());
        row->SetName("Option " + std::to_string(option));
        row->FindInChildren<Text>(Search::IncludeInactive)->text = options[option];
        m_Toggles.push_back(row->Get<Toggle>());
        // The new state is ignored: a click on the option that is already on turns its toggle off,
        // and is a pick too.
        m_Toggles.back()->onValueChanged.Subscribe(this, [this, option](bool) { Pick(option); });
    }
    pattern.GetObject().Destroy();
}

void Dropdown::AddBlocker() {
    m_Blocker = Object::Create("Blocker", &GetObject());
    // One below the list, so that it catches presses beside the list but not on it.
    m_Blocker->Add<Canvas>([](Canvas& canvas) { canvas.sortingOrder = k_ListOrder - 1; });
    m_Blocker->Add<Image>([](Image& image) { image.color.a = 0; });
    m_Blocker->Add<Button>()->onClick.Subscribe(this, &Dropdown::Hide);
}

void Dropdown::DestroyList() {
    m_Toggles.clear();
    // The members are emptied before the objects are destroyed, so IsExpanded is already false by
    // then. Both must exist, which holds while m_List is set.
    std::exchange(m_List, nullptr)->Destroy();
    std::exchange(m_Blocker, nullptr)->Destroy();
}

} // namespace engine
