/*
 * Plays one state machine. The constructor resolves the tracks and calls of all states at once, so
 * playing needs no lookups by name, and an object that isn't there shows up before its state is
 * ever entered. Tracks feed channels, one for each animated field, which states share; that is
 * what allows blending from one state to another. Enter only sets the starting point, and Advance
 * does the writing and calling. The machine must outlive the layer, which points into its states
 * and curves.
 */
#include "engine/animation/AnimatorLayer.h"

#include "engine/core/Text.h"
#include "engine/scene/ContentReading.h"

namespace engine {

namespace {

// An empty path means the root itself.
Object& Below(Object& root, const std::string& path) {
    const Ref<Object> object = path.empty() ? &root : root.FindChild(path);
    if (!object)
        throw std::runtime_error(Format("\"{}\" has no child \"{}\"", root.Name(), path));
    return *object;
}

} // namespace

// The machine needs at least one state, as the first is where the layer begins.
AnimatorLayer::AnimatorLayer(const AnimationGraph::Machine& machine, Object& root)
    : m_Machine(machine), m_State(&machine.states.front()) {
    for (const State& state : machine.states) {
        for (const AnimationGraph::Track& track : state.tracks)
            BindTrack(state, track, Below(root, track.object));
        for (const AnimationGraph::TimedCall& call : state.events)
            BindCall(state, call, Below(root, call.object));
    }
}

void AnimatorLayer::BindTrack(const State& state, const AnimationGraph::Track& track, Object& object) {
    const auto [field, part] = AnimatedValue::SplitPart(track.field);
    const auto isSame = [&](const Channel& it) { return it.object == &object && it.field == field; };
    // If no channel matches, this is the index that the new one is about to get.
    const size_t channel = std::ranges::find_if(m_Channels, isSame) - m_Channels.begin();
    if (channel == m_Channels.size()) {
        const AnimatedValue value(object, field);
        m_Channels.push_back({&object, field, value, value.Rest()});
    }
    m_Tracks.push_back({&state, &track.keys, channel, part});
}

// The text must be a component key and an operation joined by one dot, such as "Door.Open"; with
// more or fewer parts it throws.
void AnimatorLayer::BindCall(const State& state, const AnimationGraph::TimedCall& call, Object& object) {
    const std::vector<std::string_view> names = Split(call.call, ".");
    const Ref<Component> target = names.size() == 2 ? FindComponentByKey(object, names[0]) : nullptr;
    const OperationInfo* operation = target ? target->Type()->FindOperation(names[1]) : nullptr;
    if (!operation || !operation->parameters.empty())
        throw std::runtime_error(Format("\"{}\" has no operation \"{}\" without arguments", object.Name(), call.call));
    m_Calls.push_back({&state, call.time, target, operation});
}

// The blend starts from what is shown now, even halfway through another blend, so an interrupted
// transition doesn't jump.
void AnimatorLayer::Enter(const State& state, float blendSeconds, float startSeconds) {
    m_State = &state;
    m_Time = startSeconds;
    m_BlendSeconds = blendSeconds;
    ++m_EntryCount;
    for (Channel& channel : m_Channels)
        channel.blendStart = channel.shown;
}

void AnimatorLayer::Advance(float seconds) {
    // The time isn't wrapped when a state loops: transitions need the total progress, and
    // MakeCalls needs to tell the rounds apart.
    const double before = std::exchange(m_Time, m_Time + seconds);
    WriteValues();
    MakeCalls(before, m_Time);
}

void AnimatorLayer::WriteValues() {
    const float length = m_State->length;
    // In a looping state of 2 s, 5 s reads the curves at 1 s.
    const float time = float(m_State->loops && length > 0 ? std::fmod(m_Time, length) : m_Time);
    // Fields that the current state has no track for go back to their resting value, as do the
    // parts of a field that no track sets.
    for (Channel& channel : m_Channels)
        channel.wanted = channel.value.Rest();
    for (const BoundTrack& track : m_Tracks) {
        if (track.state != m_State)
            continue;
        Vec4& wanted = m_Channels[track.channel].wanted;
        if (track.part)
            wanted[*track.part] = track.keys->Evaluate(time);
        else
            wanted = Vec4(track.keys->Evaluate(time));
    }
    // At 0.1 s of a 0.4 s blend, a value is a quarter of the way from blendStart to wanted.
    for (Channel& channel : m_Channels) {
        const Vec4 value =
            IsBlending() ? Lerp(channel.blendStart, channel.wanted, float(m_Time / m_BlendSeconds)) : channel.wanted;
        // Only changes are written: a written pose moves colliders and wakes bodies.
        if (std::exchange(channel.shown, value) != value)
            channel.value.Set(value);
    }
}

// Makes the calls from the first moment up to, but not including, the second. One that falls
// exactly on the second waits for the next advance, so none is made twice.
void AnimatorLayer::MakeCalls(double from, double to) {
    const State& state = *m_State;
    const int entry = m_EntryCount; // a call may enter another state, whose turn comes with the next advance
    const bool repeats = state.loops && state.length > 0;
    // A call at the very end of a round may still be due when the next round has begun.
    double roundStart = repeats ? std::max(0.0, std::floor(from / state.length) - 1) * state.length : 0;
    // With a length of 2 s and an advance from 4.0 to 4.2, the rounds tried start at 2 and 4. A
    // call at 2 s is due at 4.0 through the earlier round, which the later one alone would miss.
    do {
        for (const BoundCall& call : m_Calls) {
            const double time = roundStart + call.time;
            // The entry count is compared as well as the state, since a call may enter the same
            // state again. A target may also be gone by now.
            if (call.state != &state || time < from || time >= to || entry != m_EntryCount || !call.target)
                continue;
            Reading reading;
            call.target->Guarded("an animation event",
                                 [&] { call.operation->Call(call.target->Reflect().address, {}, reading); });
        }
        roundStart += state.length;
    } while (repeats && roundStart < to);
}

} // namespace engine
