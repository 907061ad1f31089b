/*
 * Turns the vehicle's collision events into crash sounds, and runs one movable loop for scraping.
 * A collision passes a rate limit and minimum strengths, gets a severity that picks the clip list
 * and the volume, and is then routed by who hit what. The scrape loop is driven from outside
 * through PlayScrape, UpdateScrape and StopScrape, while a routine ends it once contacts no longer
 * renew it. Disabling the component stops the loop too.
 */
#include "game/vehicle/sound/ground/CrashComponent.h"

#include "engine/core/Random.h"
#include "engine/physics/Collision.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/sound/ImpactAudioController.h"
#include "game/vehicle/sound/LowPassImpactFilterController.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

namespace {

constexpr float k_LeastInterval = 0.1f; // s
constexpr float k_LeastImpulse = 5;     // N s
constexpr float k_LeastSpeed = 0.7f;    // m/s
constexpr float k_HardSeverity = 0.6f;

// Looks below the object first and among its parents only when nothing is found there; null if
// both fail.
template <class T>
Ref<T> FindAround(const Object& object) {
    const Ref<T> below = object.FindInChildren<T>();
    return below ? below : object.FindInParents<T>();
}

} // namespace

DESCRIBE(CrashComponent) {
    BASE(SoundComponent);
    FIELD(weakCrash);
    FIELD(hardCrash);
    FIELD(downwardCrash);
    FIELD(basePitch);
    FIELD(pitchRandomness);
    FIELD(mass);
    FIELD(massScale);
    FIELD(velocityMagnitudeEffect);
    FIELD(scrapeMinimumTime);
    STATE(isScraping);
    STATE(lastTimeCalled);
}

CrashComponent::CrashComponent()
    : SoundComponent({.container = SoundContainer::Crash,
                      .group = SoundGroup::Collision,
                      .priority = 80,
                      .defaultVolume = 0.4f,
                      .defaultClip = "Crash"}) {}

void CrashComponent::OnEnabled() {
    Listen(vehicleController->onCollision, &CrashComponent::PlayCollisionSound);
}

void CrashComponent::PlayCollisionSound(const Collision& collision) {
    if (Clock::RealTime() - lastTimeCalled < k_LeastInterval)
        return;
    // Set before the strength checks, so a contact too weak to be heard also starts the interval.
    lastTimeCalled = Clock::RealTime();

    const float impulse = Length(collision.impulse);
    const float speed = Length(collision.relativeVelocity);
    // The contacts must not be empty, since the first one places the sound.
    if (!IsActive() || !collision.object || collision.Contacts().empty() || impulse < k_LeastImpulse ||
        speed < k_LeastSpeed)
        return;

    const float severity = Severity(impulse, speed);
    if (const Ref<SoundClip> clip = PickRandom(severity >= k_HardSeverity ? hardCrash : weakCrash))
        PlayCrash(*collision.object, clip, collision.Contacts().front().point, severity * baseVolume);
}

float CrashComponent::Severity(float impulse, float speed) const {
    const float loudestImpulse = mass * massScale;
    // An impulse of 1850 against a loudest of 3700 gives 0.15 + 0.85 / 2 = 0.575, just short of a
    // hard crash. A loudest impulse of 0 would leave no range to map, so a speed of 2 m/s then
    // gives 0.4 with the default effect.
    return loudestImpulse == 0 ? 0.2f * speed * velocityMagnitudeEffect : scale(0, loudestImpulse, 0.15f, 1, impulse);
}

void CrashComponent::PlayCrash(Object& other, Ref<SoundClip> clip, const Vec3& point, float volume) {
    // The default randomness of 0.4 keeps this between 0.6 and 1.4.
    const float pitch = Random::Range(1 - pitchRandomness, 1 + pitchRandomness);
    const auto impact = FindAround<ImpactAudioController>(other);
    const Ref<VehicleController> player = Hub().PlayerCar;
    const auto playHere = [&](const SoundBus& group, bool addLowPass) {
        PlayAtPoint(clip, point, volume, pitch * basePitch, group, addLowPass, /*isLoop*/ false, 50, 1, 1);
    };

    // What an enemy hits away from the player is muffled by the distance.
    const bool isElsewhere = Hub().isEnemy && player && &other != &player->GetObject();
    // Near means that this vehicle is no enemy, that there is no player car, or that the enemy has
    // hit the player's own object.
    if (!isElsewhere) {
        playHere({}, false);
        if (impact && !Hub().isEnemy)
            impact->PlayImpactAtPoint(player, point, volume, pitch, nullptr, false);
    } else if (impact) {
        impact->PlayImpactAtPoint(player, point, volume, pitch * basePitch, clip, true);
        impact->PlayImpactAtPoint(player, point, volume, pitch, nullptr, true);
    } else if (const auto itsSource = FindAround<SoundSource>(other)) {
        playHere(Hub().alternativeImpactAudioMixer, true);
        // Checked first, so that a source which already has the filter controller is not given
        // another.
        if (!itsSource->Get<LowPassImpactFilterController>())
            AddLowPassComponents(player, itsSource->GetObject(), false);
    }
}

void CrashComponent::PlayScrape(const Collision& collision, float volume, float pitch, const SoundBus& mixer,
                                Ref<SoundClip> clip) {
    if ((isScraping && _scrape) || !IsActive() || collision.Contacts().empty())
        return;
    _scrape = PlayAtPointMovable(clip, collision.Contacts().front().point, volume, CalculateScrapePitch(pitch), mixer,
                                 /*isLoop*/ true, /*addLowPass*/ false);
    isScraping = bool(_scrape);
    // A routine left from an earlier scrape would otherwise stop the new loop.
    _scrapeHold.Stop();
    if (isScraping)
        _scrapeHold = StartRoutine(KeepForMinimum());
}

void CrashComponent::UpdateScrape(const Collision& collision) {
    if (!_scrape || collision.Contacts().empty())
        return;
    _scrape->SetPosition(collision.Contacts().front().point);
    _scrape->Get<SoundSource>()->pitch = CalculateScrapePitch(1);
}

void CrashComponent::StopScrape() {
    // The member is emptied in the same step, so a second call finds nothing to destroy.
    if (const Ref<Object> scrape = std::exchange(_scrape, nullptr))
        scrape->Destroy();
    isScraping = false;
}

Routine CrashComponent::KeepForMinimum() {
    constexpr float k_Interval = 0.1f;
    // With a minimum of 0.3 s and no further contact this waits three times 0.1 s; setting
    // scrapeTime to 0 starts the count over. The minimum is read once, so a change to it counts
    // from the next scrape.
    for (const float minimum = scrapeMinimumTime; scrapeTime < minimum;) {
        scrapeTime += k_Interval;
        co_await Seconds{k_Interval};
    }
    StopScrape();
}

float CrashComponent::CalculateScrapePitch(float) const {
    // An RPMPercent() of 0.4 gives 1.0, and from 0.8 on the pitch stays at 1.2.
    return Clamp(0.8f + 0.5f * Engine().RPMPercent(), 0.8f, 1.2f);
}

} // namespace game
