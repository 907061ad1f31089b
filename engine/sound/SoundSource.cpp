#include "engine/sound/SoundSource.h"

#include "engine/core/Clock.h"
#include "engine/scene/Validation.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundLowPass.h"
#include "engine/sound/Voice.h"

namespace engine {

namespace {

constexpr size_t k_MostOneShots = 8; // of one source; the oldest makes room
constexpr float k_HighestPitch = 16;
constexpr float k_InaudibleGain = 1e-4f;
constexpr float k_SpeedOfSound = 343;  // m/s
constexpr float k_TeleportSpeed = 100; // m/s: what is faster has been put elsewhere, not moved

// Clamps, and keeps not-a-number out of the mix.
float Within(float value, float highest) {
    return value > 0 ? std::min(value, highest) : 0;
}

} // namespace

DESCRIBE(SoundSource) {
    BASE(Component);
    FIELD_AS("clip", m_Clip);
    FIELD(bus);
    FIELD(volume);
    FIELD(pitch);
    FIELD(loop);
    FIELD(playsWhenEnabled);
    FIELD(bypassesEffects);
    FIELD(priority);
    FIELD(spatialBlend);
    FIELD(dopplerLevel);
    FIELD(reverbMix);
    FIELD(rolloff);
    FIELD(minDistance);
    FIELD(maxDistance);
    OPERATION(Play);
    OPERATION(Stop);
    OPERATION(IsPlaying);
}

void SoundSource::SetClip(Ref<SoundClip> clip) {
    if (std::exchange(m_Clip, clip) != clip)
        Stop();
}

void SoundSource::Play() {
    m_Main = Begin(m_Clip, std::exchange(m_StartTime, 0), 1);
}

void SoundSource::Stop() {
    m_Main.reset();
    m_StartTime = 0;
}

void SoundSource::PlayOnce(Ref<SoundClip> clip, float volumeScale) {
    auto playback = Begin(clip, 0, volumeScale);
    if (!playback)
        return;
    if (m_OneShots.size() == k_MostOneShots)
        m_OneShots.erase(m_OneShots.begin());
    m_OneShots.push_back(std::move(*playback));
}

void SoundSource::SetTime(float seconds) {
    m_StartTime = Within(seconds, m_Clip ? m_Clip->Length() : 0);
    if (m_Main)
        m_Main = Begin(m_Clip, m_StartTime, 1);
}

void SoundSource::OnEnable() {
    m_OneShots.reserve(k_MostOneShots);
    m_LowPass = Get<SoundLowPass>();
    Sound::Add(*this);
    if (playsWhenEnabled)
        Play();
}

void SoundSource::OnDisable() {
    Sound::Remove(*this);
    Stop();
    m_OneShots.clear();
}

void SoundSource::Validate(Validation& validation) {
    if (bus.mixer && !bus)
        validation.Error("The mixer \"{}\" has no bus \"{}\".", bus.mixer->Name(), bus.name);
}

std::optional<SoundSource::Playback> SoundSource::Begin(Ref<SoundClip> clip, float seconds, float volumeScale) const {
    if (!clip || !clip->GetWaveform() || !IsActiveAndEnabled())
        return std::nullopt;
    static uint64_t s_LastVoice = 0;
    return Playback{++s_LastVoice, clip->GetWaveform(), seconds, Clamp01(volume) * volumeScale, pitch};
}

void SoundSource::Advance(double seconds) {
    const auto runsOut = [seconds](Playback& playback) {
        const double length = playback.waveform->Seconds();
        playback.seconds += seconds * playback.speed;
        if (playback.loops)
            playback.seconds = std::fmod(playback.seconds, length);
        return playback.seconds >= length;
    };
    if (m_Main) {
        m_StartTime = 0;
        if (runsOut(*m_Main))
            m_Main.reset();
    }
    for (auto oneShot = m_OneShots.begin(); oneShot != m_OneShots.end();)
        oneShot = runsOut(*oneShot) ? m_OneShots.erase(oneShot) : oneShot + 1;
}

void SoundSource::Order(std::vector<VoiceOrder>& orders) {
    if (!IsPlaying()) {
        m_LastDistance.reset();
        return;
    }
    const Placement placement = Locate();
    if (m_Main) {
        m_Main->volume = Clamp01(volume);
        m_Main->pitch = pitch;
        m_Main->loops = loop;
        Order(*m_Main, placement, orders);
    }
    for (Playback& oneShot : m_OneShots)
        Order(oneShot, placement, orders);
}

void SoundSource::Order(Playback& playback, const Placement& placement, std::vector<VoiceOrder>& orders) const {
    playback.speed = Within(playback.pitch * placement.pitch, k_HighestPitch);
    const std::array gains{playback.volume * placement.gains[0], playback.volume * placement.gains[1]};
    const bool isAudible = gains[0] + gains[1] > k_InaudibleGain && playback.speed > 0;
    if (!isAudible)
        return;

    const bool isMuffled = m_LowPass && m_LowPass->IsActiveAndEnabled() && !bypassesEffects;
    orders.push_back({.id = playback.voice,
                      .waveform = playback.waveform,
                      .bus = bus.Strip(),
                      .seconds = playback.seconds,
                      .pitch = playback.speed,
                      .loops = playback.loops,
                      .gains = gains,
                      .cutoff = isMuffled ? Within(m_LowPass->cutoff, k_OpenCutoff) : k_OpenCutoff,
                      .priority = priority});
}

SoundSource::Placement SoundSource::Locate() {
    const SoundListener* listener = SoundListener::Current();
    if (!listener || spatialBlend <= 0)
        return {};

    const Vec3 offset = GetObject().Position() - listener->GetObject().Position();
    const float distance = Length(offset);
    const float gain = Lerp(1.0f, GainAt(distance), spatialBlend);
    // The same power in every direction.
    const float pan = Clamp(spatialBlend * Dot(Normalized(offset), listener->GetObject().Right()), -1, 1);
    return {{gain * std::sqrt(1 - pan), gain * std::sqrt(1 + pan)}, DopplerShift(distance)};
}

float SoundSource::GainAt(float distance) const {
    if (distance <= minDistance)
        return 1;
    if (rolloff == Rolloff::Linear)
        return distance >= maxDistance ? 0 : InverseLerp(maxDistance, minDistance, distance);
    return Clamp01(minDistance / std::min(distance, maxDistance));
}

float SoundSource::DopplerShift(float distance) {
    const float lastDistance = std::exchange(m_LastDistance, distance).value_or(distance);
    const float recession = (distance - lastDistance) / Clock::UnscaledFrameTime();
    if (!(std::abs(recession) < k_TeleportSpeed))
        return 1;
    return 1 / Clamp(1 + dopplerLevel * spatialBlend * recession / k_SpeedOfSound, 0.5f, 2);
}

} // namespace engine
