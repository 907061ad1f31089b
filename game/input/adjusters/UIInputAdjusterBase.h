// The base of interface parts that change with the player's device. They follow it also while disabled.
#pragma once

#include "game/input/DeviceDetection.h"

namespace game {

class UIInputAdjusterBase : public Component {
    DESCRIBED(UIInputAdjusterBase)

    using InputDeviceType = DeviceDetection::InputDeviceType;

    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;

protected:
    virtual void OnDetectedDeviceChanged(InputDeviceType device) = 0;

    static void SetAllActive(std::span<const Ref<Object>> objects, bool active);
};

} // namespace game
