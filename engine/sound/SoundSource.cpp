/*
 * Keeps the playbacks of a source, one main and several one-shots, and turns them into orders for
 * voices. Advance moves them along with the sound clock and drops those that are over, Update
 * gives them their speed and placement, and Order writes a VoiceOrder for each that can be heard.
 * Order needs Update before it: a playback fresh from Begin has speed 0 and would be passed over.
 */
#include "engine/sound/SoundSource.h"

#include "engine/core/Clock.h"
#include "engine/scene/Validation.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundLowPass.h"
#include "engine/sound/mixing/Voice.h"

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

// Half a second gives frame 24000. The cap comes before the multiplication and keeps even an
// infinite time within what llround can return; not-a-number gives 0.
uint64_t FrameAt(double clockTime) {
    return clockTime > 0 ? uint64_t(std::llround(std::min(clockTime, 1e9) * k_MixRate)) : 0;
}

// Ids begin at 1 and don't repeat. The counter has no lock, so calls must come from one thread.
uint64_t NewVoice() {
    static uint64_t s_LastVoice = 0;
    return ++s_LastVoice;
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
    FIELD(rolloffCurve);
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

// The time set by SetTime is used up here, so the next Play starts at the beginning. If Begin
// refuses, what was playing stops too.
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
    // Comes after Begin, so a clip that can't play pushes no other out. The list stays in order of
    // starting, which puts the oldest in front.
    if (m_OneShots.size() == k_MostOneShots)
        m_OneShots.erase(m_OneShots.begin());
    m_OneShots.push_back(std::move(*playback));
}

void SoundSource::PlayAt(double clockTime) {
    Play();
    if (!m_Main)
        return;
    // RunOn needs speed and looping at once, before the next Update sets them. With a start at
    // frame 48000 and the clock at 72000, it moves the clip on by half a second at speed 1; a
    // start still to come moves nothing. A clip that would be over by now is dropped.
    m_Main->startFrame = FrameAt(clockTime);
    m_Main->speed = Within(pitch, k_HighestPitch);
    m_Main->loops = loop;
    if (!m_Main->RunOn(0, Sound::Frame()))
        m_Main.reset();
}

// The end belongs to this playback; the next Play begins without one.
void SoundSource::StopAt(double clockTime) {
    if (m_Main)
        m_Main->endFrame = FrameAt(clockTime);
}

void SoundSource::Pause() {
    if (m_Main)
        m_Main->isPaused = true;
}

// Goes on under a new voice id, but only if it was paused, so a needless call doesn't disturb what
// is running.
void SoundSource::Resume() {
    if (m_Main && std::exchange(m_Main->isPaused, false))
        m_Main->voice = NewVoice();
}

// Without a playback the time waits in m_StartTime for the next Play. With one, playing begins
// anew at that place.
void SoundSource::SetTime(double seconds) {
    m_StartTime = seconds > 0 && m_Clip ? std::min(seconds, m_Clip->ExactLength()) : 0;
    if (m_Main)
        m_Main = Begin(m_Clip, m_StartTime, 1);
}

// Most sources are first enabled on the way, when nothing should allocate.
void SoundSource::OnCreate() {
    m_OneShots.reserve(k_MostOneShots);
}

void SoundSource::OnEnable() {
    m_LowPass = Get<SoundLowPass>();
    Sound::Add(*this);
    if (playsWhenEnabled)
        Play();
}

// Stop leaves the one-shots running, so they have to be cleared separately.
void SoundSource::OnDisable() {
    Sound::Remove(*this);
    Stop();
    m_OneShots.clear();
}

void SoundSource::Validate(Validation& validation) {
    if (bus.mixer && !bus)
        validation.Error("The mixer \"{}\" has no bus \"{}\".", bus.mixer->Name(), bus.name);
}

std::optional<SoundSource::Playback> SoundSource::Begin(Ref<SoundClip> clip, double seconds, float volumeScale) const {
    // RunOn takes the remainder by the length, so it must be above 0. Put this way, the test also
    // turns down not-a-number.
    if (!clip || !(clip->ExactLength() > 0) || !IsActiveAndEnabled())
        return std::nullopt;
    // Volume and pitch are copied here. One-shots keep these, while Update renews the volume and
    // speed of the main playback.
    return Playback{NewVoice(), clip, seconds, Clamp01(volume) * volumeScale, pitch};
}

// Moves the place in the clip by the frames that have passed, at the speed of the last Update. In
// pause it stands still but isn't over.
bool SoundSource::Playback::RunOn(uint64_t fromFrame, uint64_t toFrame) {
    if (!clip || isPaused)
        return bool(clip);
    // Frames before a scheduled start don't count: with a start at 48000, a step from 47760 to
    // 48240 adds 240 frames, 5 ms at speed 1. If the start is still ahead, fromFrame passes
    // toFrame, and the unsigned difference below would wrap without its check.
    fromFrame = std::max(fromFrame, startFrame.value_or(0));
    if (toFrame > fromFrame)
        seconds += double(toFrame - fromFrame) / k_MixRate * speed;
    // In a clip of 2 s, 2.5 becomes 0.5, so a loop ends only by its endFrame.
    if (loops)
        seconds = std::fmod(seconds, clip->ExactLength());
    return seconds < clip->ExactLength() && toFrame < endFrame;
}

void SoundSource::Advance(uint64_t fromFrame, uint64_t toFrame) {
    if (m_Main) {
        m_StartTime = 0;
        if (!m_Main->RunOn(fromFrame, toFrame))
            m_Main.reset();
    }
    for (auto oneShot = m_OneShots.begin(); oneShot != m_OneShots.end();)
        oneShot = oneShot->RunOn(fromFrame, toFrame) ? oneShot + 1 : m_OneShots.erase(oneShot);
}

void SoundSource::Update() {
    if (!IsPlaying()) {
        // Forgets the distance, so that movement during the silence isn't taken for speed when it
        // plays again.
        m_LastDistance.reset();
        return;
    }
    m_Placement = Locate();
    if (m_Main) {
        m_Main->volume = Clamp01(volume);
        m_Main->loops = loop;
        m_Main->speed = Within(pitch * m_Placement.pitch, k_HighestPitch);
    }
    // They keep their own pitch, but the Doppler shift of the source applies to them as well.
    for (Playback& oneShot : m_OneShots)
        oneShot.speed = Within(oneShot.pitch * m_Placement.pitch, k_HighestPitch);
}

void SoundSource::Order(std::vector<VoiceOrder>& orders, float reverbGain) {
    if (m_Main && !m_Main->isPaused)
        Order(*m_Main, orders, reverbGain);
    for (Playback& oneShot : m_OneShots)
        Order(oneShot, orders, reverbGain);
}

void SoundSource::Order(Playback& playback, std::vector<VoiceOrder>& orders, float reverbGain) const {
    const std::array gains{playback.volume * m_Placement.gains[0], playback.volume * m_Placement.gains[1]};
    // What is too soft gets no order, yet Advance still moves it on, so it comes back at the right
    // place.
    const bool isAudible = gains[0] + gains[1] > k_InaudibleGain && playback.speed > 0 && playback.clip;
    auto waveform = isAudible ? playback.clip->GetWaveform() : nullptr;
    if (!waveform)
        return;

    const bool isMuffled = m_LowPass && m_LowPass->IsActiveAndEnabled() && !bypassesEffects;
    VoiceOrder& order =
        orders.emplace_back(VoiceOrder{.id = playback.voice,
                                       .waveform = std::move(waveform),
                                       .bus = bus.Strip(),
                                       .seconds = playback.seconds,
                                       .endFrame = playback.endFrame,
                                       .pitch = playback.speed,
                                       .loops = playback.loops,
                                       .gains = gains,
                                       .cutoff = isMuffled ? Within(m_LowPass->cutoff, k_OpenCutoff) : k_OpenCutoff,
                                       .priority = priority});
    // RunOn has already counted the frames since a past start, so the order starts now, not then.
    if (playback.startFrame)
        order.startFrame = std::max(*playback.startFrame, Sound::Frame());
    // The flag is touched only while recording, and each playback is reported once, when first
    // ordered. Loops and scheduled starts are marked as not single.
    if (Sound::IsRecording() && !std::exchange(playback.isReported, true))
        Sound::ReportStart(playback.clip->Name(),
                           playback.startFrame ? double(*playback.startFrame) / k_MixRate : Sound::Now(), gains[0],
                           !playback.loops && !playback.startFrame);
    // The reverb passes the buses by, but obeys their faders.
    if (reverbGain > 0)
        order.reverbShare = reverbGain * Within(reverbMix, 1) * (order.bus ? order.bus->GainToOutput() : 1);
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
    // The squares of both gains add up to the same sum for any pan: 1 and 1 in the middle, 0 and
    // about 1.41 at the far right. The clamp of pan keeps the roots real.
    return {{gain * std::sqrt(1 - pan), gain * std::sqrt(1 + pan)}, DopplerShift(distance)};
}

// With distances of 1 and 500 m, Logarithmic gives 0.1 at 10 m and stays at 0.002 from 500 m on,
// while Linear reaches 0 there.
float SoundSource::GainAt(float distance) const {
    if (rolloff == Rolloff::Custom)
        return Within(rolloffCurve.Evaluate(distance / maxDistance), 1);
    if (distance <= minDistance)
        return 1;
    if (rolloff == Rolloff::Linear)
        return distance >= maxDistance ? 0 : InverseLerp(maxDistance, minDistance, distance);
    return Clamp01(minDistance / std::min(distance, maxDistance));
}

// Compares the distance with that of the last call. The first call has none and takes the present
// one, which gives no shift.
float SoundSource::DopplerShift(float distance) {
    const float lastDistance = std::exchange(m_LastDistance, distance).value_or(distance);
    const float recession = (distance - lastDistance) / Clock::UnscaledFrameTime();
    // Negated so that not-a-number, as from 0 / 0 when no time has passed, also leaves the pitch
    // alone.
    if (!(std::abs(recession) < k_TeleportSpeed))
        return 1;
    // Moving away at 34.3 m/s, fully placed and at level 1, gives 1 / 1.1, about 0.91. The clamp
    // holds the shift between half and double.
    return 1 / Clamp(1 + dopplerLevel * spatialBlend * recession / k_SpeedOfSound, 0.5f, 2);
}

} // namespace engine
