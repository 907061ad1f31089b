/*
 * Lets a trigger box turn this object's sound down: entering hands the box and the remembered
 * volume to the calculator on the same object, and leaving takes the box away again.
 */
#include "game/audio/space/AttenuationHack.h"

#include "engine/physics/BoxCollider.h"
#include "engine/sound/SoundSource.h"
#include "game/audio/space/AttenuationaHackCalculator.h"

namespace game {

DESCRIBE(AttenuationHack) {
    BASE(Component);
}

void AttenuationHack::OnCreate() {
    // Read before the calculator begins to rewrite the source's volume; read later, an already
    // lowered value could become the base.
    baseVolume = Get<SoundSource>()->volume;
}

void AttenuationHack::OnTriggerEnter(Collider& other) {
    Log::Info("{} is attenuated by {}", Name(), other.Name());
    const Ref<AttenuationaHackCalculator> calculator = Get<AttenuationaHackCalculator>();
    calculator->SetEnabled(true);
    calculator->SetAttenuationData(other.Get<BoxCollider>(), baseVolume);
}

void AttenuationHack::OnTriggerExit(Collider&) {
    const Ref<AttenuationaHackCalculator> calculator = Get<AttenuationaHackCalculator>();
    calculator->SetEnabled(false);
    calculator->ResetAttenuationData();
}

} // namespace game
