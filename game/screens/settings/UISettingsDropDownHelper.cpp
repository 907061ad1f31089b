/*
 * Runs on each list made from the template: it finds the setting's row among its parents and
 * registers with that row's container, or searches for a container directly if there is no row.
 */
#include "game/screens/settings/UISettingsDropDownHelper.h"

#include "engine/canvas/widgets/ScrollView.h"
#include "game/screens/settings/UISettingsButtonsContainer.h"
#include "game/screens/settings/UISettingsElementBase.h"

namespace game {

DESCRIBE(UISettingsDropDownHelper) {
    BASE(Component);
}

void UISettingsDropDownHelper::OnCreate() {
    m_ScrollRect = Get<ScrollView>();
    const Ref<UISettingsElementBase> element = GetObject().FindInParents<UISettingsElementBase>();
    // A row that has no owner yet gives null, and nothing is registered.
    if (const auto owner = element ? element->Owner() : GetObject().FindInParents<UISettingsButtonsContainer>())
        owner->Register(*this);
}

} // namespace game
