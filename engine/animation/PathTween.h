// A step for a tween that moves an object along a smooth curve, at an even pace and facing its way:
//
//   Tween::Start(*this).Drive(PathTween(GetObject(), points), seconds, Ease::Linear);
#pragma once

#include "engine/core/Ref.h"
#include "engine/maths/Spline.h"

namespace engine {

class Object;

class PathTween {
public:
    // The curve leads from where the object is when the step first runs through these points of the world.
    PathTween(Object& object, std::vector<Vec3> points);

    void operator()(float share);

private:
    Ref<Object> m_Object;
    std::vector<Vec3> m_Points;
    Spline m_Path;
    bool m_HasBegun = false;
};

} // namespace engine
