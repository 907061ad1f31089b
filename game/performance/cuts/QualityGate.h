// Keeps an object active only from some quality level up.
#pragma once

#include "game/Game.h"

namespace game {

class QualityGate final : public Component {
    DESCRIBED(QualityGate)

    void OnEnable() override;
    void OnDisable() override;

    Ref<Object> Target;
    int MinQualityLevel = 1;

private:
    void OnQualityLevelChanged(int level);
};

} // namespace game
