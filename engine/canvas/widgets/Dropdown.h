// One of several texts, chosen from a list that opens above everything else and is made anew each time.
//
// The list's template is an inactive object that holds one Toggle with a Text. That is copied for each option, so its
// parent wants a layout. A press beside the list closes it.
#pragma once

#include "engine/canvas/widgets/Selectable.h"

namespace engine {

class Text;
class Toggle;

class Dropdown : public Selectable {
    DESCRIBED(Dropdown)

    int Value() const { return value; }
    // The value is held to the options. The notice comes only if it has changed.
    void SetValue(int option);
    void SetValueWithoutNotice(int option);
    // After a change of the options.
    void RefreshShownValue();

    void Show();
    void Hide();
    bool IsExpanded() const { return bool(m_List); }
    void Submit() override;

    std::vector<std::string> options;
    Ref<Text> captionText;
    Ref<Object> listTemplate;
    WiredEvent<int> onValueChanged;
    // However the list went.
    Event<> onHidden;

protected:
    // Answers an inactive copy beside the template; the options are put into it afterwards.
    virtual Ref<Object> CreateList(Object& original) { return original.Copy(original.Parent()); }
    void OnDisable() override;

private:
    void AddOptions(Toggle& pattern);
    void AddBlocker();
    void Pick(int option);

    int value = 0;

    Ref<Object> m_List;
    Ref<Object> m_Blocker;
    std::vector<Ref<Toggle>> m_Toggles;
};

} // namespace engine
