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
    // From its start, or from that share of its length, in every layer that has it.
    void Play(std::string_view state) { PlayFrom(state, 0); }
    void PlayFrom(std::string_view state, float progress);
    // Of the first layer.
    std::string_view CurrentState();
    float StateSeconds(); // since it was entered
    float StateLength();
    float Progress(); // 1 once it has played; it goes on counting
    bool IsInTransition();
    // Happens by itself in every frame while enabled.
    void Advance(float seconds);

    // For the application.
    static void AdvanceAll();

    Ref<AnimationGraph> graph; // read on first use
    bool usesUnscaledTime = false;
    float speed = 1; // of the advance in every frame; 0 holds the pose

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
