/*
 * Turns calls from an animal's animations into sounds, and adds random calls on a timer. One
 * source plays everything, while an optional ambient emitter is kept on for as long as the sounds
 * need it. Sounds add their length to auxTimer, and DisableAux3dAmbient counts it down and
 * switches the emitter off. The flags isRunning and isIdle keep repeated animation events from
 * restarting a loop or stopping the source again, and isRunning also halts the countdown.
 */
#include "game/audio/objects/ObstacleWildlifeAudioController.h"

#include "engine/core/Random.h"
#include "game/audio/Listening.h"
#include "game/audio/emitters/Aux3dAmbient.h"

namespace game {

namespace {

// With a chance of 5 the draw must exceed 95, which 96 to 99 do: four of a hundred. A chance of 1
// or less never happens.
bool Happens(int chance) {
    return Random::Range(0, 100) > 100 - chance;
}

float Varied(float volume) {
    return volume * Random::Range(0.7f, 1.0f);
}

} // namespace

DESCRIBE(ObstacleWildlifeAudioController) {
    BASE(Component);
    FIELD(IdleCall);
    FIELD(IdleSmallCall);
    FIELD(Jump);
    FIELD(Running);
    FIELD(Excited);
    FIELD(Walking);
    FIELD(CallChance);
    FIELD(AuxChance);
    FIELD(timerCheck);
    FIELD(randomizeSize);
    FIELD(randomizeRun);
    FIELD(isSmall);
    OPERATION(PlayCall);
    OPERATION(PlayWalk);
    OPERATION(PlayRun);
    OPERATION(PlayJump);
    OPERATION(PlayIdle);
    OPERATION(PlayDizzy);
    OPERATION(PlayExcited);
}

void ObstacleWildlifeAudioController::OnCreate() {
    audioSource = GetObject().FindInChildren<SoundSource>();
    aux3dAmbient = GetObject().FindInChildren<Aux3dAmbient>();
    // An animal that was set to be small stays small whatever the draw.
    isSmall |= randomizeSize && Random::Range(0, 100) >= 96;
    // Walking clips come in pairs, so four clips give the kinds 0 and 1.
    wildlifeKind = Random::Range(0, int(Walking.Clips.size() / 2));
}

void ObstacleWildlifeAudioController::OnFrame() {
    if (timer >= timerCheck) {
        WillCallCheck();
        timer = 0;
    }
    timer += Clock::FrameTime();
}

void ObstacleWildlifeAudioController::WillCallCheck() {
    // The delay of up to a second keeps calls off the regular beat of the timer.
    if (Happens(CallChance) && audioSource)
        StartRoutine(Call(Random::Value()));
}

Routine ObstacleWildlifeAudioController::Call(float delay) {
    if (delay > 0)
        co_await Seconds{delay};
    const AudioClipsWithVolume& call = isSmall ? IdleSmallCall : IdleCall;
    const Ref<SoundClip> clip = PickRandom(call.Clips);
    // Tested after the wait, during which the source may have gone.
    if (!clip || !audioSource)
        co_return;
    audioSource->loop = false;
    JitterPitch(*audioSource);
    // During a run the countdown stands still, so time added now would only pile up until the run
    // ends.
    if (!isRunning)
        HoldEmitter(clip->Length());
    audioSource->PlayOnce(clip, Varied(call.Volume));
}

void ObstacleWildlifeAudioController::PlayWalk() {
    isIdle = false;
    if (!audioSource || Walking.Clips.empty())
        return;
    // Ending the run also lets the emitter's countdown go on.
    isRunning = audioSource->loop = false;
    WillCallCheck();
    if (Happens(AuxChance))
        StartRoutine(PlayWalkAux(Random::Value()));
}

Routine ObstacleWildlifeAudioController::PlayWalkAux(float delay) {
    co_await Seconds{delay};
    // Kind 0 keeps its pitch, while kind 2 shifts by up to 0.04 either way.
    audioSource->pitch += Random::Range(-0.02f, 0.02f) * float(wildlifeKind);
    // The first clip of the kind's pair: kind 1 plays clip 2.
    PlayOnceHeld(Walking.Clips.at(2 * wildlifeKind), Varied(Walking.Volume));
}

void ObstacleWildlifeAudioController::PlayRun() {
    isIdle = false;
    if (!audioSource)
        return;
    if (!randomizeRun) {
        // Only the first call of a run starts the loop; later ones find isRunning set and leave it
        // playing.
        if (!std::exchange(isRunning, true) && !Running.Clips.empty())
            StartClip(Running, true);
    } else if (!Running.Clips.empty()) {
        // Here each call plays a single clip and isRunning is not set, so the emitter is held for
        // the clip's length and counts down as usual.
        JitterPitch(*audioSource);
        PlayClip(*audioSource, PickRandom(Running.Clips));
        if (Happens(AuxChance))
            StartRoutine(PlayRunAux(Random::Value()));
        HoldEmitter(LengthOf(audioSource->Clip()));
    }
}

Routine ObstacleWildlifeAudioController::PlayRunAux(float delay) {
    co_await Seconds{delay};
    // The noise beside a run comes from the excited clips.
    PlayOnceHeld(PickRandom(Excited.Clips), Varied(Excited.Volume));
}

void ObstacleWildlifeAudioController::PlayJump() {
    isIdle = false;
    if (!audioSource || Jump.Clips.empty())
        return;
    isRunning = false;
    StartClip(Jump, false);
    if (aux3dAmbient) {
        auxTimer += LengthOf(audioSource->Clip());
        aux3dAmbient->SwitchOn();
        StartRoutine(DisableAux3dAmbient());
    }
}

void ObstacleWildlifeAudioController::PlayIdle() {
    if (isIdle)
        return;
    PlayDizzy();
    // Set last, because PlayDizzy clears it. From then on repeated idle events leave the source
    // alone, so a call can play out.
    isIdle = true;
}

void ObstacleWildlifeAudioController::PlayDizzy() {
    if (!audioSource)
        return;
    isIdle = isRunning = false;
    audioSource->Stop();
    HoldEmitter(0);
}

void ObstacleWildlifeAudioController::PlayExcited() {
    isIdle = false;
    // A run takes precedence, as its loop would be switched off below.
    if (!audioSource || Excited.Clips.empty() || isRunning)
        return;
    audioSource->loop = false;
    JitterPitch(*audioSource);
    audioSource->SetClip(PickRandom(Excited.Clips));
    PlayOnceHeld(audioSource->Clip(), Excited.Volume);
}

void ObstacleWildlifeAudioController::PlayOnceHeld(Ref<SoundClip> clip, float volume) {
    if (!clip)
        return;
    HoldEmitter(clip->Length());
    audioSource->PlayOnce(clip, volume);
}

// Callers make sure that there is a source and at least one clip.
void ObstacleWildlifeAudioController::StartClip(const AudioClipsWithVolume& sound, bool loops) {
    audioSource->loop = loops;
    audioSource->volume = sound.Volume;
    JitterPitch(*audioSource);
    PlayClip(*audioSource, PickRandom(sound.Clips));
}

// Times add up: 2 s requested with 1.5 s left make 3.5 s. The countdown is started only if the
// emitter was off; otherwise the one under way picks up the longer time.
void ObstacleWildlifeAudioController::HoldEmitter(float seconds) {
    if (!aux3dAmbient)
        return;
    auxTimer += seconds;
    if (!aux3dAmbient->IsEnabled()) {
        aux3dAmbient->SwitchOn();
        StartRoutine(DisableAux3dAmbient());
    }
}

Routine ObstacleWildlifeAudioController::DisableAux3dAmbient() {
    constexpr float k_Interval = 0.1f;
    while (auxTimer > 0) {
        co_await Seconds{k_Interval};
        // Stands still during a run, so an emitter that is on stays on until the run is over.
        auxTimer -= isRunning ? 0 : k_Interval;
    }
    // The last step may go below zero, as 0.25 s ends at -0.05; the rest would shorten the next
    // hold.
    auxTimer = 0;
    aux3dAmbient->SetEnabled(false);
}

} // namespace game
