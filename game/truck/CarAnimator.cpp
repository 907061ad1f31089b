/*
 * Copies the state of the player's truck into animator parameters, and switches lamp shadows off
 * at the lowest quality level. The frame callbacks drive the first part, reading what PlayerCar
 * publishes. The second part runs on enabling and again at each change of quality, and depends on
 * the shadow modes noted before the first change.
 */
#include "game/truck/CarAnimator.h"

#include "engine/animation/Animator.h"
#include "engine/render/Quality.h"
#include "game/foundation/GeneralMediator.h"
#include "game/performance/cuts/LightCullRange.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(CarAnimator) {
    BASE(Component);
    FIELD(DisableLights);
    FIELD(ShadowCastingLights);
    OPERATION(PlayCarBodyFastSound);
}

void CarAnimator::OnCreate() {
    // May be null; UpdateParams then does nothing.
    m_Animator = Get<Animator>();
}

void CarAnimator::OnEnable() {
    GeneralMediator::QualityLevelChanged.Subscribe(this, &CarAnimator::ApplyLightShadows);
    // The event reports only later changes, so the present level is applied by hand.
    ApplyLightShadows(Quality::Level());
    LightCullRange::Register(GetObject().FindAllInChildren<Light>(Search::IncludeInactive));
}

void CarAnimator::OnDisable() {
    GeneralMediator::QualityLevelChanged.UnsubscribeAllOf(this);
}

// The animator passes over parameters that its graph lacks.
void CarAnimator::UpdateParams() const {
    // A truck outside the active car's object, such as an enemy's, gets no parameters, or it would
    // mimic the player's.
    const Ref<PlayerCar> car = PlayerCar::ActiveInstance();
    if (!m_Animator || !car || !GetObject().IsInside(car->GetObject()))
        return;
    // A whole number of m/s, so 12.6 becomes 13. The speed has no sign; driving backwards shows
    // only in "Reverse".
    m_Animator->SetInteger("CarSpeed", RoundToInt(car->VehicleSpeedms));
    m_Animator->SetBool("EngineOn", car->EngineIsRunning);
    m_Animator->SetBool("Reverse", car->GearNumber < 0);
    m_Animator->SetBool("Break", car->BrakeLightsActive);
    m_Animator->SetBool("FrontManual", car->FrontLightsActive && !DisableLights);
    m_Animator->SetBool("EngineStarting", car->EngineIsStarting);
    // Without a setup this is false.
    m_Animator->SetBool("Day", car->Setup() && car->Setup()->CarBrightness == SceneBrightnessLevel::Bright);
}

void CarAnimator::ApplyLightShadows(int qualityLevel) {
    // The first call notes the authored modes before anything is overwritten, so that a return
    // from level 0 can restore them. A light that is null still gets an entry, which keeps both
    // lists aligned by index.
    if (m_DefaultLightShadows.size() != ShadowCastingLights.size()) {
        m_DefaultLightShadows.clear();
        for (const Ref<Light>& light : ShadowCastingLights)
            m_DefaultLightShadows.push_back(light ? light->shadows : LightShadows::None);
    }
    for (size_t i = 0; i < ShadowCastingLights.size(); ++i)
        if (const Ref<Light> light = ShadowCastingLights[i])
            light->shadows = qualityLevel == 0 ? LightShadows::None : m_DefaultLightShadows[i];
}

// Does nothing while there is no active car. The sound is that of the player's car, whichever
// truck's animation raised the event.
void CarAnimator::PlayCarBodyFastSound() const {
    if (const Ref<PlayerCar> car = PlayerCar::ActiveInstance())
        car->PlayCarBodyFast();
}

} // namespace game
