/*
 * Describes the blank view, which adds no fields to its base.
 */
#include "game/screens/journal/UIJournal_BlankView.h"

namespace game {

DESCRIBE(UIJournal_BlankView) {
    BASE(UIJournalViewBase);
}

} // namespace game
