#include "engine/sound/Sound.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/sound/MixingDesk.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundSource.h"

namespace engine {

namespace {

struct State {
    std::vector<SoundSource*> sources; // the enabled ones
    std::vector<VoiceOrder> orders;
    std::vector<float> published;
    uint64_t assignedAt = 0; // on the sound clock
    double framesOwed = 0;   // without a device: the part of a frame left over

    std::mutex lock; // for what the device's thread touches, which follows
    MixingDesk desk;
    uint64_t clock = 0;
    bool isRecording = false;
    std::vector<float> recorded;

    std::optional<SoundDevice> device; // last, so that its thread ends first
};
std::unique_ptr<State> s_State;
std::vector<SoundRecording*> s_Recordings;

void SupplyDevice(State& state, std::span<float> samples) {
    const std::scoped_lock guard(state.lock);
    state.desk.Render(samples);
    state.clock += samples.size() / k_MixChannels;
    if (state.isRecording)
        state.recorded.insert(state.recorded.end(), samples.begin(), samples.end());
}

void PullWithoutDevice(State& state) {
    state.framesOwed += double(Clock::TrueFrameLength()) * k_MixRate;
    const auto frames = size_t(state.framesOwed);
    state.framesOwed -= double(frames);
    state.clock += frames;
    if (state.isRecording) {
        state.published.resize(frames * k_MixChannels);
        state.desk.Render(state.published);
    }
}

} // namespace

void Sound::Start(bool wantsDevice) {
    s_State = std::make_unique<State>();
    s_State->orders.reserve(2 * MixingDesk::k_MostVoices);
    if (!wantsDevice)
        return;
    try {
        s_State->device.emplace([state = s_State.get()](std::span<float> samples) { SupplyDevice(*state, samples); });
    } catch (const std::runtime_error& error) {
        Log::Warning("The game runs without sound: {}", error.what());
    }
}

void Sound::Stop() {
    s_State.reset();
}

void Sound::Update() {
    State& state = *s_State;
    {
        const std::scoped_lock guard(state.lock);
        state.isRecording = !s_Recordings.empty();
        AssignVoices();
        state.published.clear();
        if (state.device)
            std::swap(state.published, state.recorded);
        else
            PullWithoutDevice(state);
    }
    for (SoundRecording* recording : s_Recordings)
        recording->m_Samples.insert(recording->m_Samples.end(), state.published.begin(), state.published.end());
}

void Sound::AssignVoices() {
    State& state = *s_State;
    const double elapsed = double(state.clock - std::exchange(state.assignedAt, state.clock)) / k_MixRate;
    state.orders.clear();
    for (SoundSource* source : state.sources) {
        source->Advance(elapsed);
        source->Order(state.orders);
    }
    if (state.device || state.isRecording)
        state.desk.Assign(state.orders);
}

void Sound::Add(SoundSource& source) {
    s_State->sources.push_back(&source);
}

void Sound::Remove(SoundSource& source) {
    std::erase(s_State->sources, &source);
}

SoundRecording::SoundRecording() {
    s_Recordings.push_back(this);
}

SoundRecording::~SoundRecording() {
    std::erase(s_Recordings, this);
}

} // namespace engine
