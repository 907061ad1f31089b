// The machine of a scrapyard. It chews for longer the more it is fed, and complains when it gets nothing.
#pragma once

#include "engine/scene/Listed.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {

class ScrapMachineController final : public Listed<ScrapMachineController> {
    DESCRIBED(ScrapMachineController)

    // Goes to the nearest machine, if the point is within its reach.
    static void NotifyScrapyardUsed(const Vec3& poiPosition, bool hadScrap, int scrapValue);

    void PlayProcessing(int scrapValue);
    void PlayFailCheck() { Play("Failsafe"); }

private:
    void Play(std::string_view trigger);

    Ref<Animator> m_Animator; // none: the first below it
    int m_ShortMaxScrap = 5;
    int m_LongerMaxScrap = 25;
    float m_MaxDistanceToPOI = 60; // m
};

} // namespace game
