/*
 * Lists the fields by which ReadRecord and WriteRecord carry a fragment's header from and to JSON,
 * so a new member needs its line here too.
 */
#include "game/session/replay/format/FragmentHeader.h"

namespace game::Autoplay {

DESCRIBE(FragmentMeta) {
    FIELD(formatVersion);
    FIELD(gameVersion);
    FIELD(buildGuid);
    FIELD(fixedDeltaTime);
}

DESCRIBE(KeyValueEntry) {
    FIELD(key);
    FIELD(value);
}

DESCRIBE(PackageDictEntry) {
    FIELD(i);
    FIELD(packageId);
    FIELD(source);
    FIELD(counterId);
}

DESCRIBE(FragmentHeader) {
    FIELD(meta);
    FIELD(prefs);
    FIELD(packagesDict);
}

} // namespace game::Autoplay
