/*
 * Turns a list of orders into finished stereo samples. Assign matches orders to voices by id.
 * Render cuts the request into blocks; in each, voices add to their buses or straight to the mix,
 * buses drain into one another, and the reverb and then the limiter follow. Asking InputOf for a
 * bus's input also puts that bus on the list that DrainBuses works off.
 */
#include "engine/sound/mixing/MixingDesk.h"

#include "engine/core/Lists.h"

namespace engine {

MixingDesk::MixingDesk() {
    m_Voices.reserve(2 * k_MostVoices); // as many again may be fading out
    m_FedBuses.reserve(2 * k_MostVoices);
    m_RingingBuses.reserve(k_MostVoices);
}

void MixingDesk::Assign(MixOrder& mix) {
    m_Room = mix.room;
    std::span<VoiceOrder> orders = mix.voices;
    if (orders.size() > k_MostVoices) {
        // Low priority numbers come first, and among equals the louder: (1, -0.9) sorts before (1,
        // -0.3). This reorders the caller's list.
        std::ranges::sort(orders, {}, [](const VoiceOrder& order) {
            return std::pair(order.priority, -std::ranges::max(order.gains));
        });
        orders = orders.first(k_MostVoices);
    }

    // This comes before the release, since a voice still waiting for its start has gains of 0 too
    // and would then pass for silent.
    std::erase_if(m_Voices, [](const Voice& voice) { return voice.IsSilent(); });
    for (Voice& voice : m_Voices)
        voice.Release();

    for (const VoiceOrder& order : orders) {
        const auto voice = std::ranges::find(m_Voices, order.id, &Voice::Id);
        // A known voice keeps its place and its current gains. Of two orders with the same id the
        // later wins; a new voice that finds no room is left out.
        if (voice != m_Voices.end())
            voice->Follow(order);
        else if (m_Voices.size() < m_Voices.capacity())
            m_Voices.emplace_back(order, m_Frame);
    }
}

void MixingDesk::Render(std::span<float> samples) {
    constexpr size_t k_BlockSamples = k_MixBlock * k_MixChannels;
    for (size_t first = 0; first < samples.size(); first += k_BlockSamples)
        RenderBlock(samples.subspan(first, std::min(k_BlockSamples, samples.size() - first)));
}

void MixingDesk::Skip(size_t frames) {
    // The voices vanish without a fade, and the gap in the clock makes the buses jump to their
    // gains as well.
    m_Voices.clear();
    m_Frame += frames;
}

void MixingDesk::RenderBlock(std::span<float> block) {
    const size_t frames = block.size() / k_MixChannels;
    std::array<float, k_MixBlock> reverbInput{};
    std::ranges::fill(block, 0.0f);
    for (Voice& voice : m_Voices)
        voice.AddTo(InputOf(voice.Bus(), block), reverbInput, m_Frame);
    DrainBuses(block);
    m_Reverb.Process(std::span(reverbInput).first(frames), block, m_Room);
    Limit(block);
    m_Frame += frames;
}

// The deepest first, so that a bus has all of its input when its turn comes.
void MixingDesk::DrainBuses(std::span<float> block) {
    for (const auto& bus : m_RingingBuses)
        AddOnce(m_FedBuses, bus.get());
    while (!m_FedBuses.empty()) {
        const auto deepest = std::ranges::max_element(m_FedBuses, {}, &BusStrip::Depth);
        BusStrip& bus = **deepest;
        // Taken off before InputOf adds to the list. The buses that it feeds are less deep, so it
        // cannot come back in this block.
        m_FedBuses.erase(deepest);
        BusStrip* send = bus.ActiveSend();
        bus.Drain(InputOf(bus.Output(), block), send ? InputOf(send, block) : std::span<float>(), m_Frame);
        // The shared pointer keeps an echoing bus alive after its last voice is gone.
        if (bus.IsRinging())
            AddOnce(m_RingingBuses, bus.shared_from_this());
    }
    std::erase_if(m_RingingBuses, [](const auto& bus) { return !bus->IsRinging(); });
}

std::span<float> MixingDesk::InputOf(BusStrip* bus, std::span<float> block) {
    if (!bus)
        return block;
    AddOnce(m_FedBuses, bus);
    return bus->Input(block.size());
}

// Turns the mix down before a peak comes, in a straight line that keeps its shape, and up again over a tenth of a
// second.
void MixingDesk::Limit(std::span<float> block) {
    constexpr float k_Ceiling = 0.85f;
    constexpr float k_Recovery = 1 / (0.1f * k_MixRate);
    const float start = m_LimiterGain, frames = float(block.size() / k_MixChannels);
    const float recovered = start + frames * k_Recovery * (1 - start);
    float end = recovered, slope = (recovered - start) / frames;
    for (size_t i = 0; i < block.size(); ++i) {
        if (const float highest = k_Ceiling / std::abs(block[i]); highest < recovered) {
            end = std::min(end, highest);
            // The gain must be down to `highest` by the frame of the peak: from 1, a peak of 1.7
            // in the 100th frame needs 0.5, a slope of -0.005. The steepest demand wins.
            slope = std::min(slope, (highest - start) / float(i / k_MixChannels + 1));
        }
    }
    for (size_t i = 0; i < block.size(); ++i) {
        const float reached = start + slope * float(i / k_MixChannels + 1);
        m_LimiterGain = slope < 0 ? std::max(reached, end) : std::min(reached, end);
        block[i] *= m_LimiterGain;
    }
}

} // namespace engine
