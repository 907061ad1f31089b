/*
 * Registers the base of the right page's contents, which has no fields.
 */
#include "game/screens/journal/UIJournalExtendedViewBase.h"

namespace game {

DESCRIBE(UIJournalExtendedViewBase) {
    BASE(Component);
}

} // namespace game
