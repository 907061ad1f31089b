// The garage's screen. Not built yet: it never opens.
#pragma once

#include "game/ui/UIPanelViewBase.h"

namespace game {

class UIGaragePanelView : public UIPanelViewBase {
public:
    UIViewType ViewType() const override { return UIViewType::GarageView; }
    void Clear() override {}

    void OpenGarage() {}
    bool IsTransitionInProgress() const { return false; }
};

} // namespace game
