// The base of the journal's views, which take turns on its left page. A view may also have a right page.
#pragma once

#include "game/screens/journal/UIJournalExtendedViewBase.h"
#include "game/screens/journal/UIJournalViewType.h"

namespace game {

class UIJournalViewBase : public Component {
    DESCRIBED(UIJournalViewBase)

    virtual UIJournalViewType ViewType() const = 0;
    virtual bool IsExtendedViewEnabled() const { return bool(m_AssignedExtendedView); }
    virtual bool BlocksCategoryChange() const { return false; }
    virtual bool IsAdditionalView() const = 0;
    // Called on every showing and hiding, also when the view is in that state already or has never been active.
    virtual void Open() = 0;
    virtual void Close() = 0;
    // True once the right page has come fully into view, false when it begins to leave.
    virtual void RecordIsExtendedViewVisible(bool isVisible);

    bool IsVisible() const { return m_IsVisible; }
    void SetVisible(bool isVisible);
    void SetExtendedViewVisible(bool isVisible);

protected:
    Ref<UIJournalExtendedViewBase> m_AssignedExtendedView;

private:
    bool m_IsVisible = false;
};

} // namespace game
