/*
 * Runs the sound clock, turns the enabled sources into orders for the mix, and gives recordings
 * what was mixed. EndFrame leads: it catches up with the mixed frames, drafts an order, then
 * fetches samples from the device's queue or mixes them itself. The game's thread and the device's
 * meet only in the handover, the atomics and the queue. Start must come before the other calls, as
 * they use s_State unchecked.
 */
#include "engine/sound/Sound.h"

#include "engine/core/Clock.h"
#include "engine/sound/SampleStore.h"
#include "engine/sound/SoundOutput.h"
#include "engine/sound/SoundReverbZone.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/mixing/Handover.h"
#include "engine/sound/mixing/MixingDesk.h"
#include "engine/sound/mixing/SampleQueue.h"

namespace engine {

namespace {

struct State {
    std::vector<SoundSource*> sources; // the enabled ones
    uint64_t frame = 0;                // the sound clock as the game sees it
    std::vector<float> heard;          // since the game's last frame, while somebody records
    Room room;                         // that of the last zone, which still rings when the listener has left it
    double framesOwed = 0;             // without a device: the part of a frame left over

    // Between the two threads.
    Handover<MixOrder> orders;
    std::atomic<uint64_t> mixedFrames = 0;
    std::atomic<bool> isRecording = false;
    std::optional<SampleQueue> recorded;

    MixingDesk desk;
    std::optional<SoundOutput> output; // last, so that its threads end first
};
std::unique_ptr<State> s_State;
std::vector<SoundRecording*> s_Recordings;

void Mix(State& state, std::span<float> samples) {
    // Without a new order the desk goes on with the last one.
    if (MixOrder* order = state.orders.Take())
        state.desk.Assign(*order);
    state.desk.Render(samples);
}

void SupplyDevice(State& state, std::span<float> samples) {
    Mix(state, samples);
    if (state.isRecording)
        state.recorded->Push(samples);
    state.mixedFrames = state.desk.Frame(); // last, so that what the clock has passed can be fetched
}

void PullWithoutDevice(State& state) {
    // If 800.4 frames are due, 800 are mixed and 0.4 is carried over, so the clock doesn't drift
    // from the game's time.
    state.framesOwed += double(Clock::TrueFrameLength()) * k_MixRate;
    const auto frames = size_t(state.framesOwed);
    state.framesOwed -= double(frames);
    if (state.isRecording) {
        state.heard.resize(frames * k_MixChannels);
        Mix(state, state.heard);
    } else {
        state.desk.Skip(frames);
    }
    state.mixedFrames = state.desk.Frame();
}

} // namespace

double Sound::Now() {
    return double(Frame()) / k_MixRate;
}

uint64_t Sound::Frame() {
    return s_State->frame;
}

void Sound::Start(bool wantsDevice) {
    s_State = std::make_unique<State>();
    if (!wantsDevice)
        return;
    // Made before the output, whose thread may push into it.
    s_State->recorded.emplace(k_MixRate * k_MixChannels);
    s_State->output.emplace([state = s_State.get()](std::span<float> samples) { SupplyDevice(*state, samples); });
}

void Sound::Stop() {
    // The state goes first, which ends the output's threads before the store lets go of its
    // waveforms.
    s_State.reset();
    SampleStore::Stop();
}

void Sound::BeginFrame() {
    CatchUp();
}

void Sound::EndFrame() {
    State& state = *s_State;
    // Set before the mixing below, so that a recording begun in this frame gets its samples.
    state.isRecording = !s_Recordings.empty();
    const bool isDriven = state.output && state.output->Update(Clock::UnscaledFrameTime());
    CatchUp();
    OrderVoices(isDriven || state.isRecording);

    state.heard.clear();
    // The queue is emptied even if nobody records; the samples are then dropped at the next clear.
    if (isDriven)
        state.recorded->PopAllInto(state.heard);
    else
        PullWithoutDevice(state);
    for (SoundRecording* recording : s_Recordings)
        recording->m_Samples.insert(recording->m_Samples.end(), state.heard.begin(), state.heard.end());
    // Without a device the clock has only just moved, so the sources must hear of it again.
    CatchUp();
}

void Sound::SetPaused(bool paused) {
    if (s_State->output)
        s_State->output->SetPaused(paused);
}

void Sound::CatchUp() {
    State& state = *s_State;
    // The shared counter is read once, so every source gets the same stretch, such as 48 to 96,
    // and none if nothing was mixed.
    const uint64_t before = std::exchange(state.frame, state.mixedFrames);
    if (state.frame != before)
        for (SoundSource* source : state.sources)
            source->Advance(before, state.frame);
}

void Sound::OrderVoices(bool isHeard) {
    // Sources are updated even if no one hears them; only the order is left out.
    for (SoundSource* source : s_State->sources)
        source->Update();
    if (!isHeard)
        return;

    MixOrder& order = s_State->orders.Draft();
    order.voices.clear();
    order.voices.reserve(2 * MixingDesk::k_MostVoices);
    const SoundReverbZone* zone = SoundReverbZone::Strongest();
    if (zone)
        s_State->room = {zone->decaySeconds, zone->cutoff};
    order.room = s_State->room;
    // Outside any zone nothing new feeds the reverb, but the last room stays in the order for what
    // still rings.
    const float reverbGain = zone ? zone->GainAtListener() : 0;
    for (SoundSource* source : s_State->sources)
        source->Order(order.voices, reverbGain);
    // The draft is complete by now; nothing here may write to it afterwards.
    s_State->orders.Give();
}

void Sound::Add(SoundSource& source) {
    s_State->sources.push_back(&source);
}

void Sound::Remove(SoundSource& source) {
    std::erase(s_State->sources, &source);
}

bool Sound::IsRecording() {
    return !s_Recordings.empty();
}

void Sound::ReportStart(std::string clip, double seconds, float volume, bool isSingle) {
    // Times count from each recording's own beginning: a start at 12.5 s is 2.5 s into one begun
    // at 10 s.
    for (SoundRecording* recording : s_Recordings)
        recording->m_Starts.push_back({clip, seconds - recording->m_Beginning, volume, isSingle});
}

SoundRecording::SoundRecording() : m_Beginning(Sound::Now()) {
    s_Recordings.push_back(this);
}

SoundRecording::~SoundRecording() {
    std::erase(s_Recordings, this);
}

} // namespace engine
