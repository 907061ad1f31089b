/*
 * Switches Target on or off by comparing the quality level with MinQualityLevel, and listens for
 * level changes just while enabled.
 */
#include "game/performance/cuts/QualityGate.h"

#include "engine/render/Quality.h"
#include "game/foundation/GeneralMediator.h"

namespace game {

DESCRIBE(QualityGate) {
    BASE(Component);
    FIELD(Target);
    FIELD(MinQualityLevel);
}

void QualityGate::OnEnable() {
    GeneralMediator::QualityLevelChanged.Subscribe(this, &QualityGate::OnQualityLevelChanged);
    // Without this call Target would keep its old state until the level next changed.
    OnQualityLevelChanged(Quality::Level());
}

void QualityGate::OnDisable() {
    GeneralMediator::QualityLevelChanged.Unsubscribe(this, &QualityGate::OnQualityLevelChanged);
}

void QualityGate::OnQualityLevelChanged(int level) {
    if (Target)
        Target->SetActive(level >= MinQualityLevel);
}

} // namespace game
