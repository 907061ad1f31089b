/*
 * Drives the layers of a graph for every enabled animator. Once a frame AdvanceAll walks the list
 * that OnEnable and OnDisable maintain; each animator then lets every layer take at most one
 * transition before moving its time. Parameters of all kinds are kept as floats by name and shared
 * by the layers. The layers are built by the first method that asks Layers() for them, so a graph
 * assigned after that has no effect on an animator already bound to another.
 */
#include "engine/animation/Animator.h"

#include "engine/core/Clock.h"
#include "engine/scene/Validation.h"

namespace engine {

DESCRIBE(Animator) {
    BASE(Component);
    FIELD(graph);
    FIELD(usesUnscaledTime);
    FIELD(speed);
    OPERATION(Parameter);
    OPERATION(SetFloat);
    OPERATION(SetBool);
    OPERATION(SetTrigger);
    OPERATION(Play);
    OPERATION(CurrentState);
}

namespace {
// Animators switch others on and off while the list is walked: one that leaves only empties its place.
std::vector<Ref<Animator>> s_Enabled;
} // namespace

bool Animator::HasParameter(std::string_view name) const {
    return graph && std::ranges::any_of(graph->parameters, [&](const auto& it) { return it.first == name; });
}

float Animator::Parameter(std::string_view name) const {
    const auto found = m_Parameters.find(name);
    return found == m_Parameters.end() ? 0 : found->second;
}

// The graph is searched only when a name is set for the first time; from then on the stored entry
// answers.
void Animator::SetFloat(std::string_view name, float value) {
    if (const auto found = m_Parameters.find(name); found != m_Parameters.end())
        found->second = value;
    else if (HasParameter(name))
        m_Parameters.emplace(name, value);
}

bool Animator::HasState(std::string_view name) const {
    return graph && std::ranges::any_of(graph->layers, [&](const auto& layer) { return layer.Find(name) != nullptr; });
}

void Animator::PlayFrom(std::string_view state, float progress) {
    for (AnimatorLayer& layer : Layers())
        if (const AnimationGraph::State* found = layer.Machine().Find(state))
            layer.Enter(*found, 0, progress * found->length);
}

// Like the getters below, this may be the call that binds the layers, so it isn't const and can
// throw when the graph doesn't fit.
std::string_view Animator::CurrentState() {
    return Layers().empty() ? std::string_view() : m_Layers.front().Current().name;
}

float Animator::StateSeconds() {
    return Layers().empty() ? 0 : m_Layers.front().Seconds();
}

float Animator::StateLength() {
    return Layers().empty() ? 0 : m_Layers.front().Current().length;
}

// Without layers it reads as finished, so code that waits for 1 isn't held up.
float Animator::Progress() {
    return Layers().empty() ? 1 : m_Layers.front().Progress();
}

bool Animator::IsInTransition() {
    return !Layers().empty() && m_Layers.front().IsBlending();
}

void Animator::Advance(float seconds) {
    for (AnimatorLayer& layer : Layers()) {
        TakeTransition(layer);
        const AnimationGraph::State& state = layer.Current();
        // A state that follows a parameter ignores the frame's time: the parameter is the wanted
        // share of its length, and the step is what is missing to get there. At 0.8 s of a 2 s
        // state, a parameter of 0.5 gives a step of 0.2 s. The step may be negative, and then no
        // timed calls are made.
        layer.Advance(state.follows.empty() ? seconds : Parameter(state.follows) * state.length - layer.Seconds());
    }
}

void Animator::TakeTransition(AnimatorLayer& layer) {
    const std::string& current = layer.Current().name;
    const auto holds = [this](const AnimationGraph::Condition& it) { return it.HoldsFor(Parameter(it.parameter)); };
    for (const AnimationGraph::Transition& transition : layer.Machine().transitions) {
        // A transition without a source leaves any state but its own target, or it would enter
        // that target anew in every frame.
        const bool leavesCurrent = transition.from.empty() ? transition.to != current : transition.from == current;
        if (!leavesCurrent || (transition.afterEnd && layer.Progress() < 1) ||
            !std::ranges::all_of(transition.when, holds))
            continue;
        // Triggers are used up only by a transition that is taken; until then they stay set. A
        // layer further on in the same advance already reads 0.
        for (const AnimationGraph::Condition& condition : transition.when)
            if (m_BoundGraph->parameters[condition.parameter] == ParameterKind::Trigger)
                ResetTrigger(condition.parameter);
        layer.Enter(*layer.Machine().Find(transition.to), transition.blend);
        // The first fitting transition in the machine's order wins.
        return;
    }
}

void Animator::AdvanceAll() {
    // The count is taken beforehand: an animator enabled during the walk is appended and has its
    // first turn in the next frame.
    for (size_t i = 0, count = s_Enabled.size(); i < count; ++i)
        if (Animator* animator = s_Enabled[i].Get())
            animator->Guarded("animating", [animator] {
                const float seconds = animator->usesUnscaledTime ? Clock::UnscaledFrameTime() : Clock::FrameTime();
                animator->Advance(animator->speed * seconds);
            });
    std::erase_if(s_Enabled, [](Ref<Animator> it) { return !it; });
}

void Animator::OnEnable() {
    s_Enabled.push_back(this);
}

void Animator::OnDisable() {
    std::ranges::replace(s_Enabled, Ref<Animator>(this), Ref<Animator>());
    // Disabling just the component keeps states and parameters, so it resumes where it stopped.
    if (GetObject().IsActive())
        return;
    for (auto& [name, value] : m_Parameters)
        value = 0;
    // Only the state is reset here; no value is written until the next advance. If one of the
    // layer's own timed calls led here, entering also ends its remaining calls of that moment.
    if (m_BoundGraph)
        for (AnimatorLayer& layer : m_Layers)
            layer.Enter(layer.Machine().states.front(), 0);
}

void Animator::Validate(Validation& validation) {
    try {
        // The layers are built only for the errors this may throw; the result is dropped and the
        // animator stays unbound.
        BindLayers();
    } catch (const std::runtime_error& error) {
        validation.Error("{}", error.what());
    }
}

std::vector<AnimatorLayer> Animator::BindLayers() const {
    std::vector<AnimatorLayer> layers;
    if (graph)
        for (const AnimationGraph::Machine& machine : graph->layers)
            layers.emplace_back(machine, GetObject());
    return layers;
}

// While there is no graph, each call tries again, so one may be assigned late. If binding throws,
// the list stays empty and later calls return it without another attempt.
std::span<AnimatorLayer> Animator::Layers() {
    if (!m_BoundGraph) {
        m_Layers.clear();
        m_BoundGraph = graph; // first, so that a graph that doesn't fit is reported only once
        m_Layers = BindLayers();
    }
    return m_Layers;
}

} // namespace engine
