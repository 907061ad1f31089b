/*
 * Reads each track of a MIDI file into events at absolute ticks, shifts its notes and their
 * loudness, and writes the track back with a new length. Humanise copies the header as it is and
 * leads every track through ReadTrack, Play and WriteTrack in turn. The tempo carries over from
 * one track to the next, while the random numbers start afresh for each.
 */
#include "tools/cook/synth/Players.h"

#include <algorithm>
#include <cstdint>
#include <random>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine::synth {
namespace {

constexpr double k_Late = 0.009;  // s, to either side of the beat
constexpr double k_Strum = 0.004; // s, from the first to the last note of a chord
constexpr int k_Louder = 7;       // of 127, or softer

struct Event {
    int64_t tick;
    std::string bytes; // with its status

    bool IsKind(uint8_t kind) const { return (uint8_t(bytes[0]) & 0xF0) == kind; }
    bool StartsNote() const { return IsKind(0x90) && bytes[2] > 0; }
    // A start with a velocity of 0 is an end by the MIDI standard.
    bool EndsNote() const { return IsKind(0x80) || (IsKind(0x90) && bytes[2] == 0); }
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : m_Bytes(bytes) {}

    bool IsAtEnd() const { return m_Bytes.empty(); }
    // The views given out point into the caller's bytes, which must outlive them.
    std::string_view Take(size_t count) {
        if (count > m_Bytes.size())
            throw std::runtime_error("a MIDI file ends too early");
        const std::string_view taken = m_Bytes.substr(0, count);
        m_Bytes.remove_prefix(count);
        return taken;
    }
    uint32_t Number(size_t bytes) {
        uint32_t number = 0;
        for (const char byte : Take(bytes))
            number = number << 8 | uint8_t(byte);
        return number;
    }
    // Seven bits a byte; the last has no eighth.
    uint32_t Length() {
        // The bytes 0x81 0x48 give 1 * 128 + 72 = 200.
        uint32_t length = 0;
        uint8_t byte = 0x80;
        while (byte & 0x80) {
            byte = uint8_t(Take(1)[0]);
            length = length << 7 | (byte & 0x7F);
        }
        return length;
    }
    uint8_t Next() const { return m_Bytes.empty() ? 0 : uint8_t(m_Bytes.front()); }
    std::string_view Rest() const { return m_Bytes; }

private:
    std::string_view m_Bytes;
};

std::vector<Event> ReadTrack(std::string_view bytes) {
    std::vector<Event> events;
    Reader track(bytes);
    char status = 0;
    for (int64_t tick = 0; !track.IsAtEnd();) {
        tick += track.Length();
        // An event may leave out its status if it repeats the last one. Each stored event gets its
        // status back, so that Play can reorder them freely; the track may grow by this.
        if (track.Next() & 0x80)
            status = track.Take(1)[0];
        const uint8_t kind = uint8_t(status) & 0xF0;
        const std::string_view data = track.Rest();
        if (kind == 0xF0) {
            if (uint8_t(status) == 0xFF)
                track.Take(1);
            track.Take(track.Length());
        } else {
            track.Take(kind == 0xC0 || kind == 0xD0 ? 1 : 2);
        }
        // The data is whatever was taken since the status, so the type and length of a meta event
        // are kept with it.
        events.push_back({tick, status + std::string(data.substr(0, data.size() - track.Rest().size()))});
    }
    return events;
}

void WriteNumber(std::string& bytes, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += char(number >> shift);
}

void WriteLength(std::string& bytes, uint32_t length) {
    // A group is written once it or a higher one has a bit set, so zeros in the middle survive:
    // 16384 becomes 0x81 0x80 0x00.
    for (int shift = 28; shift > 0; shift -= 7)
        if (length >> shift)
            bytes += char(length >> shift | 0x80);
    bytes += char(length & 0x7F);
}

std::string WriteTrack(const std::vector<Event>& events) {
    std::string track;
    int64_t last = 0;
    for (const Event& event : events) {
        // Needs events in the order of time, or the difference would wrap around.
        WriteLength(track, uint32_t(event.tick - std::exchange(last, event.tick)));
        track += event.bytes;
    }
    return track;
}

void Play(std::vector<Event>& events, double ticksPerSecond, uint32_t hand) {
    std::mt19937 random(hand);
    // From 0 to just below 1. The standard fixes the numbers of mt19937 but not those of its
    // distributions, so this way every library plays alike.
    const auto uniform = [&random] { return double(random() >> 8) * 0x1p-24; };
    int64_t beat = -1;
    double lean = 0;
    for (Event& event : events) {
        if (event.StartsNote()) {
            // Notes written on the same tick are one chord and share a lean, drawn once; sums of
            // two draws favour small ones. The written tick is compared before it is moved.
            if (std::exchange(beat, event.tick) != event.tick)
                lean = k_Late * (uniform() + uniform() - 1);
            event.tick += int64_t((lean + k_Strum * uniform()) * ticksPerSecond);
            // At least 1, for 0 would turn the start into an end.
            event.bytes[2] = char(std::clamp(event.bytes[2] + int(k_Louder * (2 * uniform() - 1)), 1, 127));
        } else if (event.EndsNote()) {
            event.tick -= int64_t((k_Late + k_Strum) * ticksPerSecond); // or it would cut off an early next one
        }
        event.tick = std::max<int64_t>(event.tick, 0);
    }
    // The end of the track stays last.
    if (!events.empty())
        std::stable_sort(events.begin(), events.end() - 1,
                         [](const Event& a, const Event& b) { return a.tick < b.tick; });
    if (events.size() > 1)
        events.back().tick = std::max(events.back().tick, events[events.size() - 2].tick);
}

} // namespace

std::string Humanise(std::string_view midi) {
    Reader file(midi);
    if (midi.size() < 14 || !midi.starts_with("MThd"))
        throw std::runtime_error("this is no MIDI file");
    std::string played(file.Take(14));
    const double ticksPerQuarter = double(uint8_t(played[12]) << 8 | uint8_t(played[13]));
    // MIDI's tempo until a track sets one: 120 quarters a minute.
    double ticksPerSecond = 2 * ticksPerQuarter;
    for (uint32_t hand = 0; !file.IsAtEnd(); ++hand) {
        played += file.Take(4);
        std::vector<Event> events = ReadTrack(file.Take(file.Number(4)));
        // The event gives microseconds a quarter: 500000 with 480 ticks a quarter makes 960 ticks
        // a second. The last tempo found applies to the whole track.
        for (const Event& event : events)
            if (event.bytes.starts_with("\xFF\x51\x03"))
                ticksPerSecond = 1e6 * ticksPerQuarter / Reader(std::string_view(event.bytes).substr(3)).Number(3);
        Play(events, ticksPerSecond, hand);
        const std::string track = WriteTrack(events);
        WriteNumber(played, uint32_t(track.size()));
        played += track;
    }
    return played;
}

} // namespace engine::synth
