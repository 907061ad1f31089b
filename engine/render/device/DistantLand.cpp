/*
 * Turns the globals into the land's fall, and gives that fall for a point and for a box.
 * FromGlobals gives all zeros when a value is missing or unusable, and Bent then hands boxes back
 * as they are.
 */
#include "engine/render/device/DistantLand.h"

#include "engine/render/ShaderGlobals.h"

namespace engine {

DistantLand DistantLand::FromGlobals() {
    const PropertyBlock& globals = ShaderGlobals::Properties();
    const Vec4 *start = globals.Find<Vec4>("_DistantLandStart"), *squeeze = globals.Find<Vec4>("_SqueezeFactor");
    const Mat4* cameraToWorld = globals.Find<Mat4>("_MainCameraToWorld");
    if (!start || !squeeze || !cameraToWorld || !(start->z > 0) || !(start->y < start->x))
        return {};
    constexpr float k_Ahead = 110; // metres from the camera to the middle of the horizon
    return {start->x, start->z, start->z * squeeze->x, (*cameraToWorld * Vec4(0, 0, -k_Ahead, 1)).z,
            1 / (start->x - start->y)};
}

float DistantLand::FallAt(float x, float z) const {
    const float past = std::max(begin - x, 0.0f);
    return fall * Square(past) + sideFall * Square(std::min(past * perSpan, 1.0f) * (z - middleZ));
}

Bounds DistantLand::Bent(const Bounds& box) const {
    if (fall == 0 || box.IsEmpty())
        return box;
    // The fall grows towards smaller x and away from middleZ. So the greatest is at one end of z
    // on the min.x side, and the least is at max.x, where z comes nearest to middleZ.
    const float most = std::max(FallAt(box.min.x, box.min.z), FallAt(box.min.x, box.max.z));
    const float least = FallAt(box.max.x, Clamp(middleZ, box.min.z, box.max.z));
    return {box.min - k_Up * most, box.max - k_Up * least};
}

} // namespace engine
