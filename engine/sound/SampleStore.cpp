#include "engine/sound/SampleStore.h"

#include "engine/content/bundles/Catalogue.h"

namespace engine {

namespace {

constexpr size_t k_Budget = 14 << 20; // bytes; only what sounds may go beyond it

std::unique_ptr<OpenedBundle> s_Bundle;
std::vector<std::shared_ptr<const Waveform>> s_Held;

// The longest go first: one stem is as large as a hundred knocks.
void MakeRoom(size_t bytes) {
    std::ranges::sort(s_Held, std::greater(), [](const auto& waveform) { return waveform->samples.size(); });
    for (auto held = s_Held.begin(); held != s_Held.end() && SampleStore::BytesHeld() + bytes > k_Budget;)
        held = held->use_count() == 1 ? s_Held.erase(held) : held + 1;
}

} // namespace

std::shared_ptr<const Waveform> SampleStore::Load(const std::string& clipName) {
    if (!s_Bundle)
        s_Bundle = Catalogue::OpenSounds();
    const std::string file = s_Bundle->Get().Read(clipName + ".wav");
    MakeRoom(file.size());
    return s_Held.emplace_back(std::make_shared<Waveform>(Waveform::Decode(std::as_bytes(std::span(file)))));
}

size_t SampleStore::BytesHeld() {
    size_t bytes = 0;
    for (const auto& waveform : s_Held)
        bytes += std::span(waveform->samples).size_bytes();
    return bytes;
}

void SampleStore::Stop() {
    s_Held.clear();
    s_Bundle.reset();
}

} // namespace engine
