// What an Animator plays: parameters, and layers that each are a small state machine. In a data file:
//
//   "Blinker": {"type": "AnimationGraph", "parameters": {"On": "Bool"}, "layers": [{
//       "states": [{"name": "Dark"},
//                  {"name": "Lit", "length": 1, "loops": true,
//                   "tracks": [{"object": "Lamp", "field": "Light.intensity", "keys": [[0, 0], [0.5, 2], [1, 0]]}],
//                   "events": [{"time": 0.5, "call": "SoundSource.Play"}]}],
//       "transitions": [{"to": "Lit", "when": ["On"]}, {"from": "Lit", "to": "Dark", "when": ["!On"], "blend": 0.2}]}]}
//
// A layer starts in its first state. Objects are paths from the animator's own; AnimatedValue.h lists the fields.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/scene/Asset.h"

namespace engine {

enum class ParameterKind { Bool, Integer, Float, Trigger };
DESCRIBE_ENUM(ParameterKind, Bool, Integer, Float, Trigger)

class AnimationGraph : public Asset {
    DESCRIBED(AnimationGraph)

    struct Track {
        DESCRIBED(Track)
        std::string object, field;
        Curve keys; // over the state's seconds
    };
    struct TimedCall {
        DESCRIBED(TimedCall)
        float time = 0;
        std::string object;
        std::string call; // "Class.Operation", without arguments
    };
    struct State {
        DESCRIBED(State)
        std::string name;
        float length = 0; // seconds
        bool loops = false;
        std::string follows;       // a parameter that, from 0 to 1, moves it through its length in place of time
        std::vector<Track> tracks; // what only other states of the layer move is as it was authored
        std::vector<TimedCall> events;
    };
    // "Name", "!Name", or "Name OP NUMBER" with one of == != < <= > >=. All parameters start as 0.
    struct Condition {
        void ReadJson(const Json& json, Reading&);
        Json WriteJson() const;
        bool HoldsFor(float value) const;

        std::string parameter;
        std::string comparison = "!=";
        float number = 0;
    };
    // The first one whose conditions all hold is taken, and uses up the triggers among them.
    struct Transition {
        DESCRIBED(Transition)
        std::string from; // empty: any other state
        std::string to;
        std::vector<Condition> when;
        bool afterEnd = false; // not before the state has played once
        float blend = 0;       // seconds
    };
    struct Machine {
        DESCRIBED(Machine)
        const State* Find(std::string_view name) const;

        std::vector<State> states;
        std::vector<Transition> transitions;
    };

    OrderedMap<std::string, ParameterKind> parameters;
    std::vector<Machine> layers;

private:
    void OnLoaded() override;
};

} // namespace engine
