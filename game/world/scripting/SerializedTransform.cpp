/*
 * Captures an object's position, rotation and scale, applies them again, and converts them to and
 * from text. Of and ApplyTo are inverses if both get the same kind of reference: without one the
 * values are the object's local ones, with one they are relative to it. SerializeToString writes
 * the layout that Parse reads.
 */
#include "game/world/scripting/SerializedTransform.h"

#include "engine/core/Text.h"

namespace game {

DESCRIBE(SerializedTransform) {
    FIELD(LocalPosition);
    FIELD(LocalRotation);
    FIELD(LocalScale);
}

namespace {

// Fills a vector from comma-separated numbers, one for each component. On failure the vector may
// be partly written, so the caller must drop it.
template <class Numbers>
bool ParseGroup(std::string_view group, Numbers& numbers) {
    const std::vector<std::string_view> words = Split(group, ",");
    if (std::ssize(words) != numbers.length())
        return false;
    for (int i = 0; i < numbers.length(); ++i) {
        const std::optional<float> number = ParseFloat(Trim(words[i]));
        if (!number)
            return false;
        numbers[i] = *number;
    }
    return true;
}

} // namespace

SerializedTransform SerializedTransform::Of(const Object& object, const Object* reference) {
    if (!reference)
        return {object.LocalPosition(), object.LocalRotation(), object.LocalScale()};
    // The inverse comes first, so that ApplyTo gets the old rotation back by putting the
    // reference's rotation in front. Scales are divided component by component: 2 against a
    // reference of 4 is kept as 0.5, and gives 3 if that reference has grown to 6.
    return {reference->PointToLocal(object.Position()), Inverse(reference->Rotation()) * object.Rotation(),
            object.LocalScale() / reference->LocalScale()};
}

std::optional<SerializedTransform> SerializedTransform::Parse(std::string_view text) {
    const std::vector<std::string_view> groups = Split(text, "|");
    Vec3 position, scale;
    Vec4 turn;
    if (groups.size() != 3 || !ParseGroup(groups[0], position) || !ParseGroup(groups[1], turn) ||
        !ParseGroup(groups[2], scale))
        return std::nullopt;
    // The text has w last while the constructor takes it first: "0,0,0,1" is no turn at all.
    return SerializedTransform{position, Quat(turn.w, turn.x, turn.y, turn.z), scale};
}

void SerializedTransform::ApplyTo(Object& object, const Object* reference) const {
    if (reference)
        object.SetPose(reference->PointToWorld(LocalPosition), reference->Rotation() * LocalRotation);
    else
        object.SetLocalPose(LocalPosition, LocalRotation);
    object.SetLocalScale(reference ? LocalScale * reference->LocalScale() : LocalScale);
}

std::string SerializedTransform::SerializeToString() const {
    return Format("{0},{1},{2}|{3},{4},{5},{6}|{7},{8},{9}", LocalPosition.x, LocalPosition.y, LocalPosition.z,
                  LocalRotation.x, LocalRotation.y, LocalRotation.z, LocalRotation.w, LocalScale.x, LocalScale.y,
                  LocalScale.z);
}

} // namespace game
