// Plays an AnimationGraph on its object. It forgets states and parameters when the object is deactivated.
#pragma once

#include "engine/animation/AnimatorLayer.h"

#include <map>

namespace engine {

class Animator : public Component {
    DESCRIBED(Animator)

    // Setting a parameter that the graph lacks does nothing; reading one gives 0.
    bool HasParameter(std::string_view name) const;
    float Parameter(std::string_view name) const;
    void SetFloat(std::string_view name, float value);
    void SetInteger(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetBool(std::string_view name, bool value) { SetFloat(name, value ? 1 : 0); }
    void SetTrigger(std::string_view name) { SetBool(name, true); }
    void ResetTrigger(std::string_view name) { SetBool(name, false); }

    bool HasState(std::string_view name) const;
    // From its start, in every layer that has it.
    void Play(std::string_view state);
    // Of the first layer.
    std::string_view CurrentState();
    // Happens by itself in every frame while enabled.
    void Advance(float seconds);

    // For the application.
    static void AdvanceAll();

    Ref<AnimationGraph> graph; // read on first use
    bool usesUnscaledTime = false;

private:
    void OnEnable() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    std::vector<AnimatorLayer> BindLayers() const;
    std::span<AnimatorLayer> Layers();
    void TakeTransition(AnimatorLayer& layer);

    Ref<AnimationGraph> m_BoundGraph;
    std::vector<AnimatorLayer> m_Layers;
    std::map<std::string, float, std::less<>> m_Parameters;
};

} // namespace engine
