/*
 * Registers the joint settings under their member names: six axes of one described type, and the
 * breaking force.
 */
#include "engine/physics/JointSettings.h"

namespace engine {

DESCRIBE(JointAxis) {
    FIELD(motion);
    FIELD(low);
    FIELD(high);
    FIELD(spring);
    FIELD(damper);
    FIELD(limitSpring);
    FIELD(limitDamper);
}

DESCRIBE(JointSettings) {
    FIELD(x);
    FIELD(y);
    FIELD(z);
    FIELD(angularX);
    FIELD(angularY);
    FIELD(angularZ);
    FIELD(breakForce);
}

} // namespace engine
