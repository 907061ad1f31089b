// One state machine of an animator, bound to the objects that it moves and calls.
#pragma once

#include "engine/animation/AnimatedValue.h"
#include "engine/animation/AnimationGraph.h"

namespace engine {

class AnimatorLayer {
public:
    using State = AnimationGraph::State;

    // Throws std::runtime_error for an object, field or operation that isn't there.
    AnimatorLayer(const AnimationGraph::Machine& machine, Object& root);

    void Enter(const State& state, float blendSeconds, float startSeconds = 0);
    // Writes the values of the new moment, then makes the calls that were passed.
    void Advance(float seconds);

    const AnimationGraph::Machine& Machine() const { return m_Machine; }
    const State& Current() const { return *m_State; }
    float Seconds() const { return float(m_Time); }
    bool IsBlending() const { return m_Time < m_BlendSeconds; }
    // 1 after the state has played once; it goes on counting.
    float Progress() const { return m_State->length > 0 ? float(m_Time / m_State->length) : 1; }

private:
    struct Channel {
        Ref<Object> object;
        std::string_view field;
        AnimatedValue value;
        Vec4 shown, blendStart, wanted;
    };
    struct BoundTrack {
        const State* state;
        const Curve* keys;
        size_t channel;
        std::optional<int> part;
    };
    struct BoundCall {
        const State* state;
        float time;
        Ref<Component> target;
        const OperationInfo* operation;
    };

    void BindTrack(const State& state, const AnimationGraph::Track& track, Object& object);
    void BindCall(const State& state, const AnimationGraph::TimedCall& call, Object& object);
    void WriteValues();
    void MakeCalls(double from, double to);

    const AnimationGraph::Machine& m_Machine;
    std::vector<Channel> m_Channels;
    std::vector<BoundTrack> m_Tracks;
    std::vector<BoundCall> m_Calls;

    const State* m_State;
    double m_Time = 0;
    float m_BlendSeconds = 0;
    int m_EntryCount = 0;
};

} // namespace engine
