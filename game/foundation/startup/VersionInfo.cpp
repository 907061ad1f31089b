/*
 * Names the version asset's base and its two described fields.
 */
#include "game/foundation/startup/VersionInfo.h"

namespace game {

DESCRIBE(VersionInfo) {
    BASE(Asset);
    FIELD(MarketingVersion);
    FIELD(BuildNumber);
}

} // namespace game
