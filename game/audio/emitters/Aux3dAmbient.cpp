/*
 * Starts disabled; SwitchOn and then each late frame scale ambientBaseVolume by how audible the
 * place is, and again by a gate for the angle.
 */
#include "game/audio/emitters/Aux3dAmbient.h"

#include "game/audio/emitters/Audibility.h"

namespace game {

DESCRIBE(Aux3dAmbient) {
    BASE(Component);
    FIELD(ambientBaseVolume);
    FIELD(playbackAngle);
    FIELD(transitionSoftness);
    FIELD(auxVolumeScalar);
    STATE(ambientVolume);
    OPERATION(SwitchOn);
}

void Aux3dAmbient::OnCreate() {
    audioSources = GetObject().GetAll<SoundSource>();
    SetEnabled(false);
}

void Aux3dAmbient::SwitchOn() {
    SetEnabled(true);
    VolumeUpdate();
}

void Aux3dAmbient::VolumeUpdate() {
    const Vec3 position = GetObject().Position();
    ambientVolume = ambientBaseVolume * Audibility::OfPlace(position, Audibility::IsInView(position));
    // A full circle leaves auxVolumeScalar out. Otherwise a scalar of 2 and an angle share of 0.7
    // make 1.4, which is held to 1.
    const float gate =
        playbackAngle == 360
            ? 1
            : Clamp01(auxVolumeScalar * Audibility::OfAngle(GetObject(), playbackAngle, transitionSoftness));
    for (const Ref<SoundSource>& source : audioSources)
        source->volume = ambientVolume * gate;
}

} // namespace game
