// How well a sound at some place is heard, apart from its distance.
#pragma once

#include "game/Game.h"

namespace game::Audibility {

// Between the left and the right edge of the picture; everything is, without a camera.
bool IsInView(const Vec3& position);
// 0 at the listener or behind it, 1 from most of the way to the truck on. What is unseen keeps a third at least.
float OfPlace(const Vec3& position, bool isInView);
// 1 while the truck is inside a cone of that many degrees around the object's backward axis, else 0, with a soft edge.
float OfAngle(const Object& emitter, float playbackAngle, float transitionSoftness);

} // namespace game::Audibility
