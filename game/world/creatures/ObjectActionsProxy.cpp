/*
 * Passes calls on to the Animator or SoundSource of its own object. Each call looks the component
 * up afresh, so nothing is cached, and a missing one makes the call do nothing.
 */
#include "game/world/creatures/ObjectActionsProxy.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundSource.h"

namespace game {

DESCRIBE(ObjectActionsProxy) {
    BASE(Component);
    OPERATION(AnimatorEnableBool);
    OPERATION(AnimatorDisableBool);
    OPERATION(PlayAudio);
}

void ObjectActionsProxy::PlayAudio() {
    if (const Ref<SoundSource> source = Get<SoundSource>())
        source->Play();
}

void ObjectActionsProxy::SetBool(const std::string& paramName, bool value) const {
    if (const Ref<Animator> animator = Get<Animator>())
        animator->SetBool(paramName, value);
}

} // namespace game
