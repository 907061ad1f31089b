/*
 * Keeps a derived component in step with the detected device: it subscribes from creation to
 * destruction and passes on the last detected device each time it is enabled.
 */
#include "game/input/adjusters/UIInputAdjusterBase.h"

namespace game {

DESCRIBE(UIInputAdjusterBase) {
    BASE(Component);
}

void UIInputAdjusterBase::OnCreate() {
    DeviceDetection::DetectedDeviceChanged.Subscribe(this, &UIInputAdjusterBase::OnDetectedDeviceChanged);
}

void UIInputAdjusterBase::OnEnable() {
    OnDetectedDeviceChanged(DeviceDetection::LastDetectedDevice());
}

void UIInputAdjusterBase::OnDestroy() {
    DeviceDetection::DetectedDeviceChanged.Unsubscribe(this, &UIInputAdjusterBase::OnDetectedDeviceChanged);
}

void UIInputAdjusterBase::SetAllActive(std::span<const Ref<Object>> objects, bool active) {
    // Empty references in the list are passed over.
    for (const Ref<Object>& object : objects)
        if (object)
            object->SetActive(active);
}

} // namespace game
