/*
 * Adds a low-pass filter to a sounding object and moves its cutoff with the distance to a vehicle.
 * AddTo creates the filter and its controller together; OnFrame then looks up the source on the
 * same object and sets the cutoff.
 */
#include "game/vehicle/sound/LowPassImpactFilterController.h"

#include "engine/sound/SoundLowPass.h"
#include "engine/sound/SoundSource.h"
#include "game/vehicle/VehicleController.h"

namespace game {

namespace {

constexpr float k_FarCutoff = 8000;       // Hz
constexpr float k_LengthWithoutClip = 20; // s

} // namespace

DESCRIBE(LowPassImpactFilterController) {
    BASE(Component);
    FIELD(player);
    FIELD(lowpassFilter);
    FIELD(minDistance);
    FIELD(maxDistance);
    FIELD(isLooping);
    STATE(time);
    OPERATION(DestroyLowPass);
}

void LowPassImpactFilterController::AddTo(Object& object, Ref<VehicleController> player, bool isLooping) {
    const auto filter = object.Add<SoundLowPass>();
    // The filter starts open and stays so if no player is given, because OnFrame then returns
    // before touching it.
    filter->cutoff = k_OpenCutoff;
    const auto controller = object.Add<LowPassImpactFilterController>();
    controller->lowpassFilter = filter;
    controller->player = player;
    controller->isLooping = isLooping;
}

void LowPassImpactFilterController::DestroyLowPass() {
    if (lowpassFilter)
        lowpassFilter->Destroy();
    Destroy();
}

void LowPassImpactFilterController::OnFrame() {
    if (!_source)
        _source = Get<SoundSource>();
    if (!_source || !player || !lowpassFilter)
        return;

    clipLength = _source->Clip() ? _source->Clip()->Length() : k_LengthWithoutClip;
    if (time > clipLength && !isLooping)
        DestroyLowPass();

    const float distance = Distance(GetObject().Position(), player->GetObject().Position());
    if (distance >= maxDistance) {
        lowpassFilter->cutoff = k_OpenCutoff;
        return;
    }
    const float nearness = InverseLerp(maxDistance, minDistance, distance);
    // With the default range of 15 to 100 m, a distance of 57.5 m gives a nearness of 0.5; 0.5 to
    // the power of 4 is 0.0625, so the cutoff lies a sixteenth of the way from 8000 Hz to open.
    lowpassFilter->cutoff = Lerp(k_FarCutoff, k_OpenCutoff, Expo01(nearness, 4));
    time += Clock::FrameTime();
}

} // namespace game
