/*
 * Runs one sound of a vehicle on one source. VC_Initialize creates that source on an object of the
 * hub, and VC_Enable and VC_Disable switch it along with the event subscriptions. The timed
 * routines are coroutines that StartRoutine hands to the vehicle's controller; they all work on
 * the same source, so two fades at once overwrite each other's volume. Sounds at a place bypass
 * the source and become PlacedSounds, borrowing at most its mixer group.
 */
#include "game/vehicle/sound/SoundComponent.h"

#include "engine/core/Random.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/CustomSoundAttenuation.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "game/vehicle/sound/PlacedSound.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_FadeInterval = 0.1f; // s
constexpr float k_BurstThrottle = 0.2f;

// How a fade over the whole of a volume is cut into steps. Short fades take finer ones.
struct FadeSteps {
    // A fade of 0.5 over 1 s moves every 0.1 s by about 0.05, in ten steps; one over 0.05 s moves
    // every 0.01 s, in five. With a length of 0 the step is infinite in IEEE floats, and the
    // clamping in the fades then ends them after a single step.
    FadeSteps(float volume, float seconds)
        : interval(seconds > 0.001f && seconds < k_FadeInterval ? 0.01f : k_FadeInterval),
          // A hair more, or rounding would add a step.
          step(1.00001f * volume * interval / seconds) {}

    float interval;
    float step;
};

} // namespace

DESCRIBE(SoundComponent) {
    BASE(VehicleComponent);
    FIELD(active);
    FIELD(baseVolume);
    FIELD(clips);
    STATE(source);
    OPERATION(IsPlaying);
    OPERATION(Volume);
}

// Life cycle

void SoundComponent::VC_Initialize() {
    if (!InitializeWithNoClips() && clips.empty())
        return;
    source = CreateAndRegisterAudioSource(AudioMixerGroup(), ContainerGO());
    if (!source) {
        vehicleController->LogOnce(LogLevel::Warning,
                                   Format("{0}: no audio source was created. Check that engine audio is not disabled "
                                          "and that the mixer has the required groups.",
                                          Type()->Name()));
        return;
    }
    // The source is also told to play when enabled, but Play() leaves a source alone that is
    // already playing.
    if (_setup.playOnAwake)
        Play();
    // Reached only with a source. VC_Enable uses the source unchecked once the base class agrees,
    // so the early returns above must not initialize the base.
    VehicleComponent::VC_Initialize();
}

// A missing group or container is logged once and gives null, on which VC_Initialize gives up.
Ref<SoundSource> SoundComponent::CreateAndRegisterAudioSource(const SoundBus& group, Ref<Object> container) {
    if (!group) {
        vehicleController->LogOnce(
            LogLevel::Error,
            Format("Trying to setup an AudioSource with null mixer group on {0}.", vehicleController->Name()));
        return nullptr;
    }
    if (!container) {
        vehicleController->LogOnce(LogLevel::Error, "Trying to use a null container.");
        return nullptr;
    }

    const Ref<SoundSource> created = container->Add<SoundSource>();
    created->bus = group;
    created->spatialBlend = Hub().spatialBlend;
    created->playsWhenEnabled = _setup.playOnAwake;
    created->loop = _setup.loop;
    created->volume = baseVolume * Hub().masterVolume;
    created->SetClip(Clip());
    created->priority = _setup.priority;
    created->dopplerLevel = Hub().dopplerLevel;
    created->reverbMix = Hub().reverbZoneBlend;
    // Comes last so that the vehicle's own attenuation replaces the distances and rolloff the
    // source has so far.
    if (const auto attenuation = vehicleController->Get<CustomSoundAttenuation>())
        attenuation->ApplyTo(*created);
    return created;
}

bool SoundComponent::VC_Enable(bool calledByParent) {
    // The order matters: Hub() dereferences the controller, and a sound that isn't meant for this
    // vehicle must not reach the base class's enabling.
    if (!vehicleController || !IsMeantFor(Hub()) || !VehicleComponent::VC_Enable(calledByParent))
        return false;
    source->SetEnabled(true);
    // OnEnabled subscribes anew, so leftovers go first; otherwise enabling twice in a row would
    // leave double subscriptions.
    DropSubscriptions();
    OnEnabled();
    return true;
}

bool SoundComponent::VC_Disable(bool calledByParent) {
    if (!VehicleComponent::VC_Disable(calledByParent))
        return false;
    DropSubscriptions();
    OnDisabled();
    // Unless the hub asks for it, the source stays enabled and a running sound goes on; the
    // subscriptions are gone either way.
    if (Hub().onDestroyDisable && source) {
        Stop();
        source->SetEnabled(false);
    }
    return true;
}

void SoundComponent::VC_SetDefaults() {
    // A class without a default volume keeps the value it already has.
    baseVolume = _setup.defaultVolume.value_or(baseVolume);
    if (!_setup.defaultClip.empty())
        AddDefaultClip(_setup.defaultClip);
}

void SoundComponent::VC_Validate(VehicleController& vc, Validation& validation) {
    // The hub comes from the argument, not from Hub(), so the check doesn't depend on
    // vehicleController being set. With clipsNeeded at 0 it never complains.
    if (IsMeantFor(*vc.soundManager) && std::ssize(clips) < _setup.clipsNeeded)
        validation.Error("The vehicle's {0} lacks clips: it needs {1} and has {2}.", Type()->Name(), _setup.clipsNeeded,
                         clips.size());
}

bool SoundComponent::IsMeantFor(const SoundManager& hub) const {
    // An enemy's hub accepts any active sound, while the player's turns down those marked
    // forEnemy.
    return active && (hub.isEnemy || !_setup.forEnemy);
}

// The list is emptied before the calls run, so a callback can't disturb the loop. Each entry holds
// its event by reference, so the event must outlive the subscription.
void SoundComponent::DropSubscriptions() {
    for (const auto& drop : std::exchange(_subscriptions, {}))
        drop();
}

// Clips

Ref<SoundClip> SoundComponent::ClipAt(const SoundClips& list, int index) {
    // std::ssize is signed, which keeps the comparison with an int index free of unsigned
    // conversion.
    return index >= 0 && index < std::ssize(list) ? list[index] : nullptr;
}

// Replaces only the first clip and leaves the rest of the list alone. The source is not touched:
// it keeps its clip until one of the playing methods hands it another.
void SoundComponent::SetClip(Ref<SoundClip> clip) {
    if (clips.empty())
        clips.push_back(clip);
    else
        clips.front() = clip;
}

float SoundComponent::GetClipLength(int clipIndex) const {
    const Ref<SoundClip> clip = ClipAt(clips, clipIndex);
    return clip ? clip->Length() : 0;
}

void SoundComponent::AddDefaultClip(std::string_view clipName) {
    // The result is stored even if loading fails, so the first entry can be null; GetClipLength
    // and CreatePlacedSource allow for that.
    SetClip(Assets::Load<SoundClip>(Format("Sound/{0}", clipName)));
    if (!Clip())
        Log::Warning("Audio Clip for sound component {0} could not be loaded from resources. "
                     "Source will not play.Assign an AudioClip manually.",
                     Type()->Name());
}

int SoundComponent::RandomIndex() const {
    // For an empty list the result doesn't matter, since Play(int) turns down any index through
    // HasIndex.
    return Random::Range(0, int(clips.size()));
}

// Playing

void SoundComponent::Play() {
    if (source && !source->IsPlaying())
        source->Play();
}

void SoundComponent::Play(int clipIndex) {
    if (HasIndex(clipIndex))
        PlayClip(clips[clipIndex]);
}

void SoundComponent::PlayClip(Ref<SoundClip> clip) {
    if (source)
        source->SetClip(clip);
    Play();
}

void SoundComponent::Restart(Ref<SoundClip> clip) {
    if (!source)
        return;
    source->SetClip(clip);
    // Calls the source directly, because Play() of this class would do nothing while it is still
    // playing.
    source->Play();
}

void SoundComponent::RestartAtRandomTime(Ref<SoundClip> clip) {
    Restart(clip);
    // The time is set after the start, and the clip is checked because its length bounds the
    // random range.
    if (source && clip)
        source->SetTime(Random::Range(0.0f, clip->Length()));
}

void SoundComponent::PlayOnce(Ref<SoundClip> clip, float volumeScale) {
    if (source)
        source->PlayOnce(clip, volumeScale);
}

void SoundComponent::Stop() {
    if (IsPlaying())
        source->Stop();
}

void SoundComponent::Stop(int clipIndex) {
    if (!source || !HasIndex(clipIndex))
        return;
    // The source keeps this clip even if nothing was playing, so the next Play() without an index
    // starts it.
    source->SetClip(clips[clipIndex]);
    Stop();
}

void SoundComponent::SetPitch(float pitch) {
    if (source)
        source->pitch = Clamp(pitch, 0, 5);
}

void SoundComponent::SetRandomPitch(float minPitch, float maxPitch) {
    if (source)
        source->pitch = Random::Range(minPitch, maxPitch);
}

void SoundComponent::SetVolume(float volume) {
    // Callers pass the volume without the master volume: 0.5 with a master of 0.8 sets 0.4.
    if (source)
        source->volume = Hub().masterVolume * volume;
}

// Timed routines

RoutineHandle SoundComponent::StartRoutine(Routine routine) {
    // The source is tested first: where there is one, there is a controller, so the second test
    // can dereference it.
    if (!source || !vehicleController->IsActiveAndEnabled())
        return {};
    return vehicleController->StartRoutine(std::move(routine));
}

Routine SoundComponent::FadeIn(float volume, float seconds, float delay) {
    if (delay > 0)
        co_await Seconds{delay};
    // The half is only where the sum begins; nothing is set before the first interval has passed.
    // For a volume of 0.8 over 1 s, level starts at 0.4 and step is 0.04, so the first volume set
    // is 0.44.
    float level = volume / 2;
    const float step = level * k_FadeInterval / seconds;
    // At full volume the loop idles until the start attempt ends. The attempt is tested before the
    // wait, so one last step may still follow its end.
    while (Engine().IsStartAttempt) {
        co_await Seconds{k_FadeInterval};
        if (level < volume) {
            level = std::min(level + step, volume);
            SetVolume(level);
        }
    }
}

Routine SoundComponent::FadeOut(float volume, float seconds) {
    const FadeSteps fade(volume, seconds);
    while (volume > 0) {
        co_await Seconds{fade.interval};
        // Leaves the sound playing at the volume it has reached, for whoever set the flag to carry
        // on with.
        if (exitCoroutine)
            co_return;
        volume = std::max(volume - fade.step, 0.0f);
        SetVolume(volume);
    }
    // With shouldStop off, the source plays on in silence. The second look at exitCoroutine
    // matters only if the volume was 0 from the start, as the loop then never ran.
    if (shouldStop && !exitCoroutine)
        Stop();
}

// Moves only the volume; starting the clip is up to the caller. During the delay the source keeps
// the volume it had, and the fade then climbs from zero.
Routine SoundComponent::FadeInClipAfterDelay(float volume, float seconds, float startDelay) {
    const FadeSteps fade(volume, seconds);
    co_await Seconds{startDelay};
    for (float level = 0; level < volume;) {
        co_await Seconds{fade.interval};
        level = std::min(level + fade.step, volume);
        SetVolume(level);
    }
}

Routine SoundComponent::StopAfterDelay(float seconds) {
    co_await Seconds{seconds};
    // The extra interval leaves room for a FadeOut of the same length, started together with this,
    // to take its last step before the stop.
    co_await Seconds{k_FadeInterval};
    if (!exitCoroutine)
        Stop();
}

Routine SoundComponent::StopAfterCrossfade(int clipIndex, float wait, float volume) {
    // A volume of 0.4 over 0.5 s falls by 0.08 per step. With a wait of 0 the loop is skipped, the
    // step goes unused and the sound stops at once.
    const float step = volume * k_FadeInterval / wait;
    for (; wait > 0; wait -= k_FadeInterval) {
        co_await Seconds{k_FadeInterval};
        volume -= step;
        SetVolume(volume);
    }
    Stop(clipIndex);
}

Routine SoundComponent::SwitchAfterDelay(float wait) {
    co_await Seconds{wait};
    SwitchGate();
}

Routine SoundComponent::PlayRandomClipOneShotWithDelay(float wait) {
    co_await Seconds{wait};
    PlayRandomClipOneShot(1);
}

Routine SoundComponent::PlayRandomClipsInLoopOnStarter() {
    while (Engine().IsStartAttempt) {
        SetRandomPitch(0.9f, 1.1f);
        PlayRandomClipOneShot(1);
        // The pause ignores the clip's length, so a new shot can start before the last one has
        // ended.
        co_await Seconds{Random::Range(0.2f, 0.3f)};
    }
}

// loopKind is taken by value because the coroutine outlives the call; a reference to the caller's
// string could dangle after the first wait.
Routine SoundComponent::PlayForDurationCoroutine(int clipIndex, float duration, float startDelay,
                                                 std::string loopKind) {
    // Also a delay of 0 waits: the engine's catching must come after the frame that cuts the starter off.
    co_await Seconds{startDelay};
    // Tested after the delay, so a starter released in the meantime doesn't begin its loop.
    if (loopKind != "starterloop" || Engine().IsStartAttempt)
        Play(clipIndex);
    if (duration > 0) {
        co_await Seconds{duration};
        // Stops whatever the source is playing by then, including a clip that another routine has
        // started since.
        Stop();
    }
}

Routine SoundComponent::PlayRandomClipForDuration(float wait, float duration, int skipMin, int skipMax) {
    co_await Seconds{wait};
    // A skipMax of 0 stands for the size of the list: with six clips and a skipMin of 2, the draw
    // is Range(2, 6). Play(int) ignores an index outside the list.
    const int clipIndex = Random::Range(skipMin, skipMax == 0 ? int(clips.size()) : skipMax);
    // The clip gets a routine of its own, so this one ends here and doesn't wait for the sound. Up
    // to 0.2 s is added so that the lengths vary.
    StartRoutine(PlayForDurationCoroutine(clipIndex, duration + Random::Range(0.0f, 0.2f), 0));
}

Routine SoundComponent::PlayBurstRandomizer(float wait, float duration, float volume) {
    const bool repeats = wait == 0;
    const auto isThrottleDown = [this] { return vehicleController->input->InputSwappedThrottle() > k_BurstThrottle; };
    // With a wait above 0 the body runs exactly once at most, since goesOn then turns false. With
    // a wait of 0 the throttle must be down at the start and again after each burst.
    for (bool goesOn = !repeats || isThrottleDown(); goesOn; goesOn = repeats && isThrottleDown()) {
        co_await Seconds{repeats ? Random::Range(0.3f, 2.0f) : wait};
        // The throttle may have been released during the wait; that ends the whole routine, not
        // just this burst.
        if (!isThrottleDown())
            co_return;
        if (repeats)
            SetRandomPitch(0.9f, 1.1f);
        // Needed for each burst, because the fade-out of the one before has lowered the volume.
        SetVolume(volume);
        StartRoutine(PlayRandomClipForDuration(0, duration));
        // For a duration of 0.6 s the fade starts after about 0.3 s and runs for another 0.3 s,
        // while the clip's own stop falls between about 0.6 and 0.8 s.
        co_await Seconds{duration / 2};
        StartRoutine(FadeOut(Volume(), duration / 2));
    }
}

// Sounds at a place

void SoundComponent::PlayAtPoint(Ref<SoundClip> clip, const Vec3& position, float volume, float pitch,
                                 const SoundBus& alternativeAudioMixer, bool addLowPass, bool isLoop, float maxDistance,
                                 float spatialBlend, float dopplerValue) {
    const auto placed =
        CreatePlacedSource("One shot audio", clip, position, volume, pitch, alternativeAudioMixer, isLoop);
    if (!placed)
        return;
    // The source is already playing; these values replace those that PlacedSound::Play gave it.
    placed->maxDistance = maxDistance;
    placed->spatialBlend = spatialBlend;
    placed->dopplerLevel = dopplerValue;
    if (addLowPass)
        AddLowPassComponents(vehicleController ? Hub().PlayerCar : nullptr, placed->GetObject(), isLoop);
}

Ref<Object> SoundComponent::PlayAtPointMovable(Ref<SoundClip> clip, const Vec3& position, float volume, float pitch,
                                               const SoundBus& alternativeAudioMixer, bool isLoop, bool addLowPass) {
    const auto placed =
        CreatePlacedSource("One shot audio movable", clip, position, volume, pitch, alternativeAudioMixer, isLoop);
    if (!placed)
        return nullptr;
    placed->maxDistance = 50;
    if (addLowPass)
        AddLowPassComponents(vehicleController ? Hub().PlayerCar : nullptr, placed->GetObject(), false);
    return &placed->GetObject();
}

Ref<SoundSource> SoundComponent::CreatePlacedSource(std::string name, Ref<SoundClip> clip, const Vec3& position,
                                                    float volume, float pitch, const SoundBus& group, bool isLoop) {
    // PlacedSound::Play dereferences the clip, and without a group of its own the sound needs this
    // component's source to borrow one from.
    if (!clip || (!group && !source))
        return nullptr;
    return PlacedSound{std::move(name), clip, group ? group : source->bus, position, volume, pitch, isLoop}.Play();
}

void SoundComponent::AddLowPassComponents(Ref<VehicleController> player, Object& object, bool isLooping) {
    // Without a player's car the filter follows this component's own vehicle. If there is no
    // controller either, it gets null and the filter stays open.
    const bool hasPlayer = vehicleController && Hub().PlayerCar;
    LowPassImpactFilterController::AddTo(object, hasPlayer ? player : vehicleController, isLooping);
}

float SoundComponent::scale(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue) {
    // The new range may run downwards: scale(0, 100, 1, 0.2, 25) is a quarter of the way from 1 to
    // 0.2, so 0.8.
    return Lerp(NewMin, NewMax, InverseLerp(OldMin, OldMax, OldValue));
}

// The surroundings

SoundManager& SoundComponent::Hub() const {
    return *vehicleController->soundManager;
}

EngineComponent& SoundComponent::Engine() const {
    return vehicleController->powertrain->engine;
}

WheelInterface& SoundComponent::WheelAt(int index) const {
    return *vehicleController->powertrain->wheels.at(index)->wheelInterface;
}

float SoundComponent::BodySpeed() const {
    const Ref<RigidBody> body = vehicleController->vehicleRigidbody;
    return body ? Length(body->Velocity()) : 0;
}

float SoundComponent::FirstWheelSteer() const {
    // The empty check comes first because WheelAt(0) needs a wheel to exist.
    return vehicleController->powertrain->wheels.empty() ? 0 : std::abs(WheelAt(0).SteerAngle());
}

Ref<Object> SoundComponent::ContainerGO() const {
    // There is no default case, so compilers can warn of a container added without one; until it
    // has a case, it falls through to the general object.
    switch (_setup.container) {
    case SoundContainer::Engine:
        return Hub().engineSourceGO;
    case SoundContainer::Exhaust:
        return Hub().exhaustSourceGO;
    case SoundContainer::Transmission:
        return Hub().transmissionSourceGO;
    case SoundContainer::Crash:
        return Hub().crashSourceGO;
    case SoundContainer::Other:
        break;
    }
    return Hub().otherSourceGO;
}

// Returns a reference into the hub, so the group may be unset; CreateAndRegisterAudioSource checks
// for that before using it.
const SoundBus& SoundComponent::AudioMixerGroup() const {
    switch (_setup.group) {
    case SoundGroup::Engine:
        return Hub().engineMixerGroup;
    case SoundGroup::Transmission:
        return Hub().transmissionMixerGroup;
    case SoundGroup::Collision:
        return Hub().collisionMixerGroup;
    case SoundGroup::SurfaceNoise:
        return Hub().surfaceNoiseMixerGroup;
    case SoundGroup::Aux:
        return Hub().auxMixerGroup;
    case SoundGroup::Other:
        break;
    }
    return Hub().otherMixerGroup;
}

} // namespace game
