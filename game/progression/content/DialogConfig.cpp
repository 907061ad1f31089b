/*
 * Lists the described fields of a dialog; its small queries are inline in the header.
 */
#include "game/progression/content/DialogConfig.h"

namespace game {

DESCRIBE(DialogConfig) {
    BASE(Asset);
    FIELD(DialogId);
    FIELD(TextIdOverride);
    FIELD(POI);
    FIELD(Conditions);
    FIELD(ExtraSettings);
    FIELD(EventPopupKey);
    FIELD(CarPartsToUnlock);
    FIELD(CollectiblesToGive);
}

} // namespace game
