/*
 * Describes the parts of a graph to the data reader, turns the text of conditions into
 * comparisons, and checks the graph once it is loaded. ReadJson brings each form of a condition to
 * parameter, comparison and number, so HoldsFor needs to know only one. OnLoaded then refuses
 * names of states and parameters that don't exist.
 */
#include "engine/animation/AnimationGraph.h"

#include "engine/core/Text.h"

namespace engine {

DESCRIBE(AnimationGraph::Track) {
    FIELD(object);
    FIELD(field);
    FIELD(keys);
}

DESCRIBE(AnimationGraph::TimedCall) {
    FIELD(time);
    FIELD(object);
    FIELD(call);
}

DESCRIBE(AnimationGraph::State) {
    FIELD(name);
    FIELD(length);
    FIELD(loops);
    FIELD(follows);
    FIELD(tracks);
    FIELD(events);
}

DESCRIBE(AnimationGraph::Transition) {
    FIELD(from);
    FIELD(to);
    FIELD(when);
    FIELD(afterEnd);
    FIELD(blend);
}

DESCRIBE(AnimationGraph::Machine) {
    FIELD(states);
    FIELD(transitions);
}

DESCRIBE(AnimationGraph) {
    BASE(Asset);
    FIELD(parameters);
    FIELD(layers);
}

// "On" becomes "On != 0" and "!On" becomes "On == 0". The longer form needs spaces around the
// comparison: "Speed>=2" is a single word and would be taken for a parameter's name, which
// OnLoaded then looks for.
void AnimationGraph::Condition::ReadJson(const Json& json, Reading&) {
    constexpr std::string_view comparisons[] = {"==", "!=", "<", "<=", ">", ">="};
    const std::vector<std::string_view> words = SplitWords(json.AsString());
    if (words.size() == 1) {
        const bool isNegated = words[0].starts_with('!');
        *this = {std::string(words[0].substr(isNegated)), isNegated ? "==" : "!=", 0};
    } else if (words.size() == 3 && std::ranges::count(comparisons, words[1]) > 0 && ParseNumber(words[2])) {
        *this = {std::string(words[0]), std::string(words[1]), float(*ParseNumber(words[2]))};
    } else {
        json.Fail("a condition reads \"Name\", \"!Name\" or like \"Name >= 2\"");
    }
}

// Writes the long form in every case, so "!On" comes out as "On == 0", which ReadJson accepts.
Json AnimationGraph::Condition::WriteJson() const {
    return Format("{} {} {}", parameter, comparison, number);
}

bool AnimationGraph::Condition::HoldsFor(float value) const {
    if (comparison == "!=")
        return value != number;
    // Equal values satisfy the comparisons that end in "=". For unequal ones the first character
    // decides: 3 against ">= 2" asks for ">" and holds, while "==" begins with neither sign and
    // fails.
    return value == number ? comparison.ends_with('=') : comparison.front() == (value < number ? '<' : '>');
}

// The pointer leads into states, so it is good only until that vector changes. If two states share
// a name, the first is found.
const AnimationGraph::State* AnimationGraph::Machine::Find(std::string_view name) const {
    const auto state = std::ranges::find(states, name, &State::name);
    return state == states.end() ? nullptr : &*state;
}

void AnimationGraph::OnLoaded() {
    const auto require = [this](bool holds, std::string_view what, std::string_view name) {
        if (!holds)
            throw JsonError(Source(), Format("there is no {} \"{}\"", what, name));
    };
    for (Machine& layer : layers) {
        require(!layer.states.empty(), "state in a layer of", Name());
        for (State& state : layer.states) {
            require(state.follows.empty() || parameters.Contains(state.follows), "parameter", state.follows);
            // Events with equal times keep the order in which they were written.
            std::ranges::stable_sort(state.events, {}, &TimedCall::time);
        }
        for (const Transition& transition : layer.transitions) {
            require(transition.from.empty() || layer.Find(transition.from), "state", transition.from);
            require(layer.Find(transition.to), "state", transition.to);
            for (const Condition& condition : transition.when)
                require(parameters.Contains(condition.parameter), "parameter", condition.parameter);
        }
    }
}

} // namespace engine
