/*
 * Turns a fragment's bytes back into frames. The constructor reads the header, whose version then
 * steers each TryReadFrame through the shared TransferFrame, with Source as the reading side.
 * Frames of versions without times get estimated ones, which depend on the frames before them, so
 * a fragment has to be read from its start and in order.
 */
#include "game/session/replay/format/FragmentReader.h"

#include "game/session/replay/format/FrameLayout.h"

namespace game::Autoplay {

namespace {

constexpr float k_LongestGap = 3600;   // seconds
constexpr float k_LargestNumber = 1e6; // beyond any place, speed or time of a run

struct Source {
    void operator()(auto&... values) { (Read(values), ...); }
    void LowByte(uint16_t& value) { value = Take<uint8_t>(); }
    template <class T>
    void Count(auto& list) {
        const size_t count = Take<T>();
        // An element takes at least one byte, so a larger count must be damage. Checking first
        // avoids a huge allocation.
        if (count > file.Remaining())
            throw std::runtime_error("the file ends too early");
        list.resize(count);
    }

    template <class T>
    T Take() {
        T value;
        file.Bytes(&value, sizeof value);
        return value;
    }
    template <class T>
    void Read(T& plain) {
        plain = Take<T>();
    }
    void Read(float& number) {
        number = Take<float>();
        // Negated so that NaN, which fails every comparison, is refused as well.
        if (!(std::abs(number) < k_LargestNumber))
            throw std::runtime_error(Format("it holds the number {}", number));
    }
    void Read(Vec2& vector) { (*this)(vector.x, vector.y); }
    void Read(Vec3& vector) { (*this)(vector.x, vector.y, vector.z); }
    void Read(Quat& rotation) { (*this)(rotation.x, rotation.y, rotation.z, rotation.w); }
    void Read(std::string& text) {
        Count<uint16_t>(text);
        file.Bytes(text.data(), text.size());
    }

    BinaryReader& file;
};

} // namespace

FragmentReader::FragmentReader(const Path& path) : m_Path(path), m_File(path) {
    std::string text;
    Source{m_File}.Count<uint32_t>(text);
    m_File.Bytes(text.data(), text.size());
    const std::optional<FragmentHeader> header = ReadRecord<FragmentHeader>(text);
    if (!header)
        throw std::runtime_error("it has no header");
    m_Header = *header;
    // A header without a usable step, such as one of version 0, is taken to have 60 steps a
    // second.
    m_InputInterval = m_Step = m_Header.meta.fixedDeltaTime > 0 ? m_Header.meta.fixedDeltaTime : 1.0f / 60;
}

std::optional<ReplayFrame> FragmentReader::TryReadFrame() {
    // Only an end between two frames is a proper one; a file cut off within a frame throws.
    if (m_File.Remaining() == 0)
        return std::nullopt;
    ReplayFrame frame;
    Source source{m_File};
    TransferFrame(source, frame, FormatVersion());
    // TransferFrame reads any kind but Input as physics, so the kind is made to agree.
    if (frame.Kind != FrameKind::Input)
        frame.Kind = FrameKind::Physics;
    if (!HasRecordedTime())
        frame.Time = EstimateTime(frame.Kind);
    if (!(std::abs(frame.Time - m_LastTime) <= k_LongestGap))
        throw std::runtime_error(Format("frame {} lies more than an hour from the one before", frame.Index));
    m_LastTime = frame.Time;
    return frame;
}

// Spreads the inputs between two physics steps over one step: with a step of 0.02 s and 4 inputs,
// the interval becomes 0.005 s for the inputs that follow. With no inputs, or more than
// DrivingRunMaxInputs, the old interval stays.
float FragmentReader::EstimateTime(FrameKind kind) {
    if (kind == FrameKind::Input) {
        ++m_InputsSincePhysics;
        return m_LastTime + m_InputInterval;
    }
    if (const int inputs = std::exchange(m_InputsSincePhysics, 0); inputs >= 1 && inputs <= DrivingRunMaxInputs)
        m_InputInterval = m_Step / float(inputs);
    // The larger of the two keeps time rising when the inputs have already run past the next step.
    return m_LastPhysicsTime = std::max(m_LastPhysicsTime + m_Step, m_LastTime + m_InputInterval);
}

} // namespace game::Autoplay
