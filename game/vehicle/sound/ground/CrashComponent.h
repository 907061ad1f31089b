// Collisions, the thump of a landing, and the loop of scraping along something.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace engine {
struct Collision;
}

namespace game {

class CrashComponent : public SoundComponent {
    DESCRIBED(CrashComponent)

    CrashComponent();

    void PlayCollisionSound(const Collision& collision);
    void PlayDownwardCrash(float volume) { PlayOnce(PickRandom(downwardCrash), volume); }

    // What is being scraped sets `scrapeTime` to 0 with each contact; without one the scrape stops by itself.
    void PlayScrape(const Collision& collision, float volume, float pitch, const SoundBus& mixer, Ref<SoundClip> clip);
    void UpdateScrape(const Collision& collision);
    void StopScrape();
    float CalculateScrapePitch(float pitch) const; // follows the engine alone
    float CalculateScrapeVolume(float volume) const { return 1; }

    SoundClips weakCrash, hardCrash, downwardCrash;
    float basePitch = 1;
    float pitchRandomness = 0.4f;
    // An impulse of mass x massScale is the loudest crash. With a mass of 0 the speed decides.
    float mass = 0;         // kg
    float massScale = 3.7f; // m/s
    float velocityMagnitudeEffect = 1;
    float scrapeMinimumTime = 0.3f; // s

    float lastTimeCalled = -k_Infinity; // real time
    bool isScraping = false;
    float scrapeTime = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopScrape(); }

private:
    float Severity(float impulse, float speed) const;
    void PlayCrash(Object& other, Ref<SoundClip> clip, const Vec3& point, float volume);
    Routine KeepForMinimum();

    Ref<Object> _scrape;
    RoutineHandle _scrapeHold;
};

} // namespace game
