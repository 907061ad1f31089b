/*
 * Lets the scrap machine nearest to a used scrapyard react, with an animation that depends on the
 * scrap's value.
 */
#include "game/session/points/ScrapMachineController.h"

#include "engine/animation/Animator.h"

namespace game {

DESCRIBE(ScrapMachineController) {
    BASE(Component);
    FIELD(m_Animator);
    FIELD(m_ShortMaxScrap);
    FIELD(m_LongerMaxScrap);
    FIELD(m_MaxDistanceToPOI);
    OPERATION(PlayProcessing);
    OPERATION(PlayFailCheck);
}

void ScrapMachineController::NotifyScrapyardUsed(const Vec3& poiPosition, bool hadScrap, int scrapValue) {
    // The search below needs at least one machine, as the minimum of an empty range is undefined.
    if (AllEnabled().empty())
        return;
    const auto distance = [&](const Component* it) { return Distance(it->GetObject().Position(), poiPosition); };
    ScrapMachineController* nearest = std::ranges::min(AllEnabled(), {}, distance);
    // The reach is that of the nearest machine; one farther away isn't tried instead.
    if (distance(nearest) > nearest->m_MaxDistanceToPOI)
        return;
    if (hadScrap)
        nearest->PlayProcessing(scrapValue);
    else
        nearest->PlayFailCheck();
}

void ScrapMachineController::PlayProcessing(int scrapValue) {
    // With limits of 5 and 25, a value of 5 gives "Enabled", 6 and 25 "EnabledLonger", and 26
    // "EnabledLongest".
    Play(scrapValue > m_LongerMaxScrap ? "EnabledLongest" : scrapValue > m_ShortMaxScrap ? "EnabledLonger" : "Enabled");
}

void ScrapMachineController::Play(std::string_view trigger) {
    if (!m_Animator)
        m_Animator = GetObject().FindInChildren<Animator>();
    if (m_Animator)
        m_Animator->SetTrigger(trigger);
}

} // namespace game
