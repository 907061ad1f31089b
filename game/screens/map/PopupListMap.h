// The map beside the list of stops. The chosen stop's pin pulses, and a line leads to it from the truck.
#pragma once

#include "game/screens/map/MapInstance.h"

namespace engine {
class Tween;
struct PointerEvent;
struct Rect;
} // namespace engine

namespace game {

class PopupListMap {
    DESCRIBED(PopupListMap)

    // Nothing is built without a viewport, a map factory or content. `window` may be in the middle of scaling in.
    void Build(Component& owner, Object& window, const Vec3& fullScale);
    void Select(const std::string& poiId); // empty: none
    void Destroy();

    // Lets the pins of these stops answer the pointer, with their index; an empty id has no pin.
    void BindPins(std::vector<std::string> poiIds, Delegate<void(int)> onHovered, Delegate<void(int)> onClicked);

private:
    Rect VisibleRect() const;
    void Fit(const Rect& visible);
    int FindPinRow(const PointerEvent& pointer) const;
    void ShowRoute(Ref<Rectangle> pin);
    void Pulse(float from, float to);
    void ResetPin();

    Ref<Rectangle> Viewport;
    Ref<Object> RouteLine; // a template; optional
    float Padding = 14;    // map units round the markers
    float MinScale = 3, MaxScale = 9;
    float ScreenMargin = 30;
    float SelectedPinScale = 1.4f, PinPulse = 0.25f, PinPulseTime = 0.5f;
    float PinHitPadding = 20;

    Ref<Component> m_Owner;
    Ref<MapInstance> m_Instance;
    float m_Scale = 1;
    std::vector<std::string> m_PoiIds;
    Ref<Rectangle> m_Route, m_Pin;
    Vec3 m_PinScale{1}; // at rest
    Ref<Tween> m_Pulse;
};

} // namespace game
