/*
 * Lists the fields of a garage camera view by name, so that an asset can supply their values.
 */
#include "game/screens/garage/stage/GarageViewConfiguration.h"

namespace game {

DESCRIBE(GarageViewConfiguration) {
    BASE(Asset);
    FIELD(Category);
    FIELD(SkillType);
    FIELD(CameraRotation);
    FIELD(LookAroundStrength);
    FIELD(CameraOffset);
    FIELD(CameraDistance);
    FIELD(FOV);
    FIELD(CameraClippingNear);
}

} // namespace game
