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
    // Holds it to the options, and shows it: also after they have changed.
    void SetValueWithoutNotice(int option);

    void Show();
    void Hide();
    // Closes the list and takes the option, as a click on it does.
    void Pick(int option);
    bool IsExpanded() const { return bool(m_List); }
    void Submit() override;

    std::vector<std::string> options;
    Ref<Text> captionText;
    Ref<Object> listTemplate;
    WiredEvent<int> onPicked; // also when it was the value already
    Event<> onAbandoned;      // the list has closed without a pick

protected:
    // It holds the options and is laid out, but is still inactive.
    virtual void OnListMade(Object& list) {}
    void OnDisable() override;

private:
    void AddOptions(Toggle& pattern);
    void AddBlocker();
    void DestroyList();

    int value = 0;

    Ref<Object> m_List;
    Ref<Object> m_Blocker;
    std::vector<Ref<Toggle>> m_Toggles;
};

} // namespace engine
