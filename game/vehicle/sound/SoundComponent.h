// One sound of a vehicle: a list of clips, a base volume and a source. Without a source every operation is harmless.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/vehicle/VehicleComponent.h"

namespace game {

class EngineComponent;
class SoundManager;
class WheelInterface;

enum class SoundContainer { Engine, Exhaust, Transmission, Crash, Other };
enum class SoundGroup { Engine, Transmission, Collision, SurfaceNoise, Aux, Other };

// What is the same for every sound of a class.
struct SoundSetup {
    SoundContainer container = SoundContainer::Other;
    SoundGroup group = SoundGroup::Other;
    int priority = 100; // 0 is the last to be dropped
    bool loop = false;
    bool forEnemy = false;
    bool playOnAwake = false;
    int clipsNeeded = 1; // for the content check; with 0 it gets a source even without clips
    // What VC_SetDefaults puts in.
    std::optional<float> defaultVolume;
    std::string_view defaultClip;
};

class SoundComponent : public VehicleComponent {
    DESCRIBED(SoundComponent)

    Ref<SoundClip> Clip() const { return ClipAt(clips, 0); }
    void SetClip(Ref<SoundClip> clip);
    Ref<SoundClip> RandomClip() const { return PickRandom(clips); }
    float GetClipLength(int clipIndex) const; // s; 0 of a missing one
    void AddDefaultClip(std::string_view clipName);

    // None of these restarts a source that is playing the same clip. An index outside the list does nothing.
    void Play();
    void Play(int clipIndex);
    void PlayRandomClip() { Play(RandomIndex()); }
    void PlayOneShot(int clipIndex, float volume) { PlayOnce(ClipAt(clips, clipIndex), volume); }
    void PlayRandomClipOneShot(float auxVolume) { PlayOnce(RandomClip(), auxVolume); }
    void Stop();
    void Stop(int clipIndex);
    bool IsPlaying() const { return source && source->IsPlaying(); }

    void SetPitch(float pitch);
    void SetRandomPitch(float minPitch, float maxPitch);
    void SetVolume(float volume);
    float Volume() const { return source ? source->volume : 0; } // with the hub's master volume

    // Timed routines, in game time, for StartRoutine. Fades move in steps of a tenth of a second.
    Routine FadeIn(float volume, float seconds, float delay); // from half the volume, while a start attempt lasts
    Routine FadeOut(float volume, float seconds);
    Routine FadeInClipAfterDelay(float volume, float seconds, float startDelay);
    Routine StopAfterDelay(float seconds);
    Routine StopAfterCrossfade(int clipIndex, float wait, float volume);
    Routine SwitchAfterDelay(float wait);
    Routine PlayRandomClipOneShotWithDelay(float wait);
    Routine PlayRandomClipsInLoopOnStarter();
    // A duration of 0 never stops. The kind "starterloop" plays only while a start attempt lasts.
    Routine PlayForDurationCoroutine(int clipIndex, float duration, float startDelay, std::string loopKind = "default");
    Routine PlayRandomClipForDuration(float wait, float duration, int skipMin = 0, int skipMax = 0);
    // One burst after the wait, or with a wait of 0 one every now and then, as long as the throttle is down.
    Routine PlayBurstRandomizer(float wait, float duration, float volume);
    // On the vehicle's controller; nothing without a source or while the vehicle is switched off.
    RoutineHandle StartRoutine(Routine routine);
    virtual void SwitchGate() {}

    // Sounds that belong to a place. They borrow this component's group where they are given none.
    // The object of a loop lives until the caller destroys it.
    void PlayAtPoint(Ref<SoundClip> clip, const Vec3& position, float volume, float pitch,
                     const SoundBus& alternativeAudioMixer, bool addLowPass, bool isLoop, float maxDistance,
                     float spatialBlend, float dopplerValue);
    Ref<Object> PlayAtPointMovable(Ref<SoundClip> clip, const Vec3& position, float volume, float pitch,
                                   const SoundBus& alternativeAudioMixer, bool isLoop, bool addLowPass);
    void AddLowPassComponents(Ref<VehicleController> player, Object& object, bool isLooping);

    // Maps the old range onto the new one, clamped.
    static float scale(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue);

    void VC_FixedUpdate() final {} // the hub hands physics steps only to the sounds that it names
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;
    void VC_Validate(VehicleController& vc, Validation& validation) override;

    bool active = true;
    float baseVolume = 0.1f;
    SoundClips clips;

    Ref<SoundSource> source;
    bool exitCoroutine = false; // a running fade-out or delayed stop ends without stopping the sound
    bool shouldStop = true;     // a fade-out that reaches zero stops the sound

protected:
    explicit SoundComponent(const SoundSetup& setup) : _setup(setup) {}

    void VC_Initialize() override;
    // After every enabling: the place to Listen.
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}

    // Subscribes until the component is disabled.
    template <class Self, class... Args>
    void Listen(Event<Args...>& event, void (Self::*method)(Args...)) {
        event.Subscribe(static_cast<Self*>(this), method);
        _subscriptions.push_back([this, &event] { event.UnsubscribeAllOf(this); });
    }

    // For clips that are not in `clips`.
    void PlayClip(Ref<SoundClip> clip);            // leaves it alone if it is playing
    void Restart(Ref<SoundClip> clip);             // from its beginning
    void RestartAtRandomTime(Ref<SoundClip> clip); // so that a loop doesn't always begin alike
    void PlayOnce(Ref<SoundClip> clip, float volumeScale);
    static Ref<SoundClip> ClipAt(const SoundClips& list, int index);

    // Only once the component has its controller, as it does whenever it has a source.
    SoundManager& Hub() const;
    EngineComponent& Engine() const;
    WheelInterface& WheelAt(int index) const;
    float BodySpeed() const;       // m/s in any direction
    float FirstWheelSteer() const; // degrees to either side

private:
    bool InitializeWithNoClips() const { return _setup.clipsNeeded == 0; }
    bool IsMeantFor(const SoundManager& hub) const;
    Ref<Object> ContainerGO() const;
    const SoundBus& AudioMixerGroup() const;
    Ref<SoundSource> CreateAndRegisterAudioSource(const SoundBus& group, Ref<Object> container);
    Ref<SoundSource> CreatePlacedSource(std::string name, Ref<SoundClip> clip, const Vec3& position, float volume,
                                        float pitch, const SoundBus& group, bool isLoop);
    bool HasIndex(int clipIndex) const { return clipIndex >= 0 && clipIndex < std::ssize(clips); }
    int RandomIndex() const;
    void DropSubscriptions();

    SoundSetup _setup;
    std::vector<std::function<void()>> _subscriptions; // each ends one
};

} // namespace game
