// How a number counts up when coins or scrap come in: its plate swells, the number runs, and the plate settles.
#pragma once

#include "game/Game.h"

namespace engine {
class Tween;
}

namespace game {

class UICurrencyGainAnimation {
    DESCRIBED(UICurrencyGainAnimation)

    float Duration() const { return m_CountDuration + m_ScaleOutTime; }
    // The getter reads the number on show, and the setter writes it.
    void Insert(Tween& sequence, float atTime, Ref<Object> root, std::function<int()> getter,
                std::function<void(int)> setter, int target) const;

private:
    float m_CountDuration = 1; // seconds
    float m_ScaleUp = 1.25f;
    float m_ScaleInTime = 0.12f;
    float m_ScaleOutTime = 0.25f;
};

} // namespace game
