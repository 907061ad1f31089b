// The pose of an object, kept for later: against its parent, or against a reference object.
#pragma once

#include "game/Game.h"

namespace game {

struct SerializedTransform {
    DESCRIBED(SerializedTransform)

    static SerializedTransform Of(const Object& object, const Object* reference = nullptr);
    // "x,y,z|x,y,z,w|x,y,z"; nothing for any other text.
    static std::optional<SerializedTransform> Parse(std::string_view text);

    void ApplyTo(Object& object, const Object* reference = nullptr) const;
    std::string SerializeToString() const;

    Vec3 LocalPosition{0};
    Quat LocalRotation{1, 0, 0, 0};
    Vec3 LocalScale{1};
};

} // namespace game
