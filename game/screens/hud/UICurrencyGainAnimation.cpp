/*
 * Adds a swell, a count and a settling to a tween sequence. The swell and the count start together
 * at the given time, and the settling starts when the count ends, so the whole takes as long as
 * Duration says.
 */
#include "game/screens/hud/UICurrencyGainAnimation.h"

#include "engine/animation/Tween.h"

namespace game {

DESCRIBE(UICurrencyGainAnimation) {
    FIELD(m_CountDuration);
    FIELD(m_ScaleUp);
    FIELD(m_ScaleInTime);
    FIELD(m_ScaleOutTime);
}

void UICurrencyGainAnimation::Insert(Tween& sequence, float atTime, Ref<Object> root, std::function<int()> getter,
                                     std::function<void(int)> setter, int target) const {
    // The lambdas hold their own reference to the root, since the sequence calls them after Insert
    // has returned.
    const auto scale = [root] { return root->LocalScale().x; };
    const auto setScale = [root](float value) { root->SetLocalScale(Vec3(value)); };
    // Starts from the plain size, in case an earlier animation was cut off while the plate was
    // swollen.
    setScale(1);
    sequence.At(atTime).To<float>(scale, setScale, m_ScaleUp, m_ScaleInTime, Ease::OutQuad);
    sequence.At(atTime).To<int>(std::move(getter), std::move(setter), target, m_CountDuration, Ease::OutCubic);
    sequence.At(atTime + m_CountDuration).To<float>(scale, setScale, 1, m_ScaleOutTime, Ease::OutBack);
}

} // namespace game
