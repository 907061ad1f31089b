/*
 * Builds a map with the fast travel pins, fits it into the visible part of its viewport, and keeps
 * the chosen pin and the line from the truck in step with the list. Build comes first, since
 * BindPins and Select look up their pins in the map it makes; a new Build destroys the old map.
 * The scale found while fitting is shared by what follows: pins and line are sized against it so
 * that they keep their size on the screen. Pointer events are answered with row indices into the
 * ids given to BindPins.
 */
#include "game/screens/map/PopupListMap.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/pointer/PointerTrigger.h"
#include "engine/maths/Bounds.h"
#include "game/progression/ContentManager.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/map/MapFactory.h"
#include "game/screens/map/MapMarkerCollector.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(PopupListMap) {
    FIELD(Viewport);
    FIELD(RouteLine);
    FIELD(Padding);
    FIELD(MinScale);
    FIELD(MaxScale);
    FIELD(ScreenMargin);
    FIELD(SelectedPinScale);
    FIELD(PinPulse);
    FIELD(PinPulseTime);
    FIELD(PinHitPadding);
}

namespace {

constexpr float k_EndMargin = 20;

void ShowChosen(Rectangle& pin, bool isChosen) {
    if (const Ref<Object> look = pin.GetObject().FindChild("Chosen"))
        look->SetActive(isChosen);
}

} // namespace

void PopupListMap::Build(Component& owner, Object& window, const Vec3& fullScale) {
    Destroy();
    m_Owner = &owner;
    const Ref<MapFactory> factory = UIManager::MapFactory();
    const Ref<ContentManager> story = ContentManager::ActiveInstance();
    // Leaves the instance null, in which case Select does nothing and BindPins attaches no
    // handlers.
    if (!Viewport || !factory || !story || !story->Content())
        return;
    m_Instance = factory->GenerateMapHierarchy(
        Viewport->GetObject(), MapMarkerCollector::CollectForFastTravel(story->Content()), story->Content(), true);

    const Vec3 scaleNow = window.LocalScale();
    // Fitting converts screen corners into the viewport's own units, which depend on the window's
    // scale. It is therefore measured at full size, and the scale of the moment is put back
    // afterwards.
    window.SetLocalScale(fullScale);
    Fit(VisibleRect());
    window.SetLocalScale(scaleNow);

    if (RouteLine) {
        m_Route = RouteLine->Copy(&m_Instance->GetObject())->Get<Rectangle>();
        // Anchored in the middle, so that ShowRoute can place it by the midpoint between truck and
        // pin.
        m_Route->anchorMin = m_Route->anchorMax = m_Route->pivot = Vec2(0.5f);
        m_Route->GetObject().SetLocalScale(Vec3(1 / m_Scale)); // its size counts on the screen, as a marker's does
        m_Route->GetObject().SetActive(false);
        m_Instance->PlaceBelowMarkers(m_Route->GetObject());
    }
}

// The part of the viewport that is on the screen, from the viewport's middle.
Rect PopupListMap::VisibleRect() const {
    const Rect whole = Viewport->LocalRect(), screen = Canvas::Area();
    // The margin is taken from the screen's edges, not the viewport's. If the viewport spans -200
    // to 200 and the screen -150 to 500 in the same units, -120 to 200 remains.
    const Rect seen{glm::max(whole.min, Viewport->PointFromCanvas(screen.min) + ScreenMargin),
                    glm::min(whole.max, Viewport->PointFromCanvas(screen.max) - ScreenMargin)};
    // A viewport that is practically off the screen would give a useless scale, so its whole area
    // is used instead.
    const Rect used = seen.Size().x > 1 && seen.Size().y > 1 ? seen : whole;
    return {used.min - whole.Center(), used.max - whole.Center()};
}

void PopupListMap::Fit(const Rect& visible) {
    Bounds box;
    for (const MapInstance::PlacedMarker& placed : m_Instance->Markers())
        if (placed.Rect())
            box.Include(Vec3(placed.Rect()->anchoredPosition, 0));
    // The tighter direction decides. Pins spread over 50 by 30 need 78 by 58 with padding; in a
    // window of 468 by 290 that allows 6 and 5, so the scale is 5.
    const Vec2 scales = visible.Size() / (Vec2(box.Size()) + 2 * Padding);
    m_Scale = Clamp(std::min(scales.x, scales.y), MinScale, MaxScale);
    m_Instance->GetObject().SetLocalScale(Vec3(m_Scale));
    // The pins are in the middle, unless that leaves the window empty beyond an end of the map.
    Rectangle& map = *m_Instance->Get<Rectangle>();
    Vec2 shift = -Vec2(box.Center()) * m_Scale;
    // The slack is half of the map's excess width plus the end margin. A map 1080 wide in a window
    // of 468 may shift by 326 either way. A map too narrow to have slack is not held back.
    if (const float slack = (map.Size().x * m_Scale - visible.Size().x) / 2 + k_EndMargin; slack > 0)
        shift.x = Clamp(shift.x, -slack, slack);
    map.anchoredPosition = visible.Center() + shift;
    m_Instance->ApplyMarkerZoom(m_Scale);
}

void PopupListMap::BindPins(std::vector<std::string> poiIds, Delegate<void(int)> onHovered,
                            Delegate<void(int)> onClicked) {
    m_PoiIds = std::move(poiIds);
    // An id's index is its row, so ids without a pin are skipped but keep their place in the list.
    for (const std::string& id : m_PoiIds) {
        const MapInstance::PlacedMarker* pin =
            m_Instance && !id.empty() ? m_Instance->FindMarker(MapMarkerKind::FastTravel, id) : nullptr;
        if (!pin)
            continue;
        // Inactive graphics are included because the chosen look is hidden until its pin is
        // selected.
        for (const Ref<Graphic>& graphic : pin->object->FindAllInChildren<Graphic>(Search::IncludeInactive)) {
            graphic->isPointerTarget = true;
            graphic->hitPadding = {PinHitPadding, PinHitPadding, PinHitPadding, PinHitPadding};
        }
        const Ref<PointerTrigger> trigger = pin->object->Add<PointerTrigger>();
        using enum PointerTrigger::Moment;
        // The handlers receive the row nearest to the pointer, not that of the pin which caught
        // the event. They capture this, so the object must stay in place while the pins exist.
        for (const auto& [moment, handler] : {std::pair(Enter, onHovered), std::pair(Click, onClicked)})
            trigger->On(moment).Subscribe(
                [this, handler](const PointerEvent& pointer) { handler(FindPinRow(pointer)); });
    }
}

// Where the enlarged pins overlap, the one that stands nearest is meant.
int PopupListMap::FindPinRow(const PointerEvent& pointer) const {
    // Stays -1 if no row has a pin. Distances are measured on the screen, like the pointer's
    // position, and the first row wins a tie.
    int nearest = -1;
    float least = k_Infinity;
    for (int row = 0; row < std::ssize(m_PoiIds); ++row) {
        const auto* pin =
            m_PoiIds[row].empty() ? nullptr : m_Instance->FindMarker(MapMarkerKind::FastTravel, m_PoiIds[row]);
        if (!pin || !pin->Rect())
            continue;
        if (const float distance = Distance(Canvas::ToScreen(pin->Rect()->CanvasRect().Center()), pointer.position);
            distance < least)
            std::tie(nearest, least) = std::pair(row, distance);
    }
    return nearest;
}

void PopupListMap::Select(const std::string& poiId) {
    if (!m_Instance)
        return;
    const MapInstance::PlacedMarker* stop = m_Instance->FindMarker(MapMarkerKind::FastTravel, poiId);
    const Ref<Rectangle> pin = stop ? stop->Rect() : nullptr;
    // Selecting the same pin again leaves its pulse running undisturbed; only the route is laid
    // anew.
    if (pin != m_Pin) {
        ResetPin();
        m_Pin = pin;
        if (pin) {
            // Must be set before Pulse, which multiplies it. A base scale of 1 on a map at scale 5
            // rests at 0.2 and pulses between 0.28 and 0.33 with the default settings.
            m_PinScale = stop->baseScale / m_Scale;
            // The enlarged pin is moved behind its siblings in order, so that it is drawn over
            // them.
            pin->GetObject().SetAsLastSibling();
            ShowChosen(*pin, true);
            Pulse(SelectedPinScale, SelectedPinScale + PinPulse);
        }
    }
    ShowRoute(pin);
}

// Each run ends by starting the reverse one, so the pulse goes on until ResetPin kills it. The
// tween uses m_Pin, which therefore must not be cleared while it runs.
void PopupListMap::Pulse(float from, float to) {
    const auto scale = [=, this](float share) { m_Pin->GetObject().SetLocalScale(m_PinScale * Lerp(from, to, share)); };
    scale(0);
    m_Pulse =
        Tween::Start(*m_Owner, TweenClock::Unscaled).Drive(scale, PinPulseTime, Ease::InOutSine).OnComplete([=, this] {
            Pulse(to, from);
        });
}

void PopupListMap::ShowRoute(Ref<Rectangle> pin) {
    if (!m_Route)
        return;
    const MapInstance::PlacedMarker* truck = m_Instance->FindMarker(MapMarkerKind::PlayerCar);
    const bool isShown = pin && truck && truck->Rect();
    m_Route->GetObject().SetActive(isShown);
    if (!isShown)
        return;
    const Vec2 from = truck->Rect()->anchoredPosition, way = pin->anchoredPosition - from;
    m_Route->anchoredPosition = from + way / 2.0f;
    // The line's own scale is the inverse of the map's, so its width is multiplied by the map
    // scale. From (0, 0) to (30, 40) at scale 5 it is 250 wide, covers 50 map units and is centred
    // on (15, 20).
    m_Route->SetWidth(Length(way) * m_Scale);
    m_Route->GetObject().SetLocalEuler({0, 0, std::atan2(way.y, way.x) * k_RadiansToDegrees});
}

void PopupListMap::ResetPin() {
    // The tween goes first, before the pin it scales is let go.
    if (m_Pulse)
        m_Pulse->Kill();
    if (!m_Pin)
        return;
    ShowChosen(*m_Pin, false);
    std::exchange(m_Pin, nullptr)->GetObject().SetLocalScale(m_PinScale);
}

void PopupListMap::Destroy() {
    // The pin is put back to rest while its map still exists.
    ResetPin();
    m_Route = nullptr;
    if (m_Instance)
        std::exchange(m_Instance, nullptr)->GetObject().Destroy();
}

} // namespace game
