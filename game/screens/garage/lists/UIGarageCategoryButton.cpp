/*
 * Describes the category button's base class and its one field, m_CategoryType.
 */
#include "game/screens/garage/lists/UIGarageCategoryButton.h"

namespace game {

DESCRIBE(UIGarageCategoryButton) {
    BASE(UIScrollButton);
    FIELD(m_CategoryType);
}

} // namespace game
