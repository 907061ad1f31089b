/*
 * Builds the map when the page opens, destroys it when the page closes, and zooms and pans it in
 * between. Wheel, buttons and triggers do not scale the map themselves: they set the slider, whose
 * handler ZoomSliderValueChanged resizes container, map and markers and keeps the middle in place.
 * Panning moves the container's anchoredPosition, which is also compared with the frame before to
 * choose the sounds. Open and RecordIsExtendedViewVisible both apply the default view, which sets
 * the zoom first and the position after it.
 */
#include "game/screens/map/UIJournal_MapView.h"

#include "engine/animation/Tween.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/maths/Bounds.h"
#include "game/audio/AudioManager.h"
#include "game/input/InputController.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/progression/content/ContentCollection.h"
#include "game/screens/map/EditorMapController.h"
#include "game/screens/map/MapFactory.h"
#include "game/screens/map/MapMarkerCollector.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIJournal_MapView) {
    BASE(UIJournalViewBase);
    FIELD(m_Content);
    FIELD(m_ZoomSlider);
    FIELD(m_MapScrollArea);
    FIELD(m_MapContainer);
    STATE(m_CurrentScale);
    OPERATION(IsShown);
    OPERATION(BeginDrag);
    OPERATION(EndDrag);
    OPERATION(OnScroll);
    OPERATION(OnZoomInPressed);
    OPERATION(OnZoomOutPressed);
}

DESCRIBE(UIJournal_Extended_MapView) {
    BASE(UIJournalExtendedViewBase);
}

DESCRIBE(UIJournal_MapView_MapController) {
    BASE(Component);
    OPERATION(OnDragBegin);
    OPERATION(OnDragEnd);
}

namespace {

constexpr float k_ShowSeconds = 0.2f;
constexpr float k_WheelStep = 0.1f, k_ButtonStep = 0.2f, k_TriggerRate = 0.5f; // of the slider; a second
constexpr float k_PanSpeed = 1000;                                             // canvas units a second
constexpr float k_FastestPan = 3600, k_SlowestGlide = 60;                      // likewise, for its sound
constexpr float k_FitPadding = 30;                                             // map units

Ref<ContentCollection> Content() {
    return ContentManager::ActiveInstance() ? ContentManager::ActiveInstance()->Content() : nullptr;
}

} // namespace

void UIJournal_MapView::Open() {
    if (std::exchange(m_IsShown, true))
        return;
    ClearContent();
    m_ZoomSlider->onValueChanged.Subscribe(this, &UIJournal_MapView::ZoomSliderValueChanged);
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    const auto markers =
        MapMarkerCollector::CollectForPreview(Content(), logic ? logic->ActiveMission() : nullptr, true);
    m_MapInstance =
        UIManager::MapFactory()->GenerateMapHierarchy(m_MapContainer->GetObject(), markers, Content(), false);
    ApplyDefaultView();
}

void UIJournal_MapView::Close() {
    if (!std::exchange(m_IsShown, false))
        return;
    m_ZoomSlider->onValueChanged.Unsubscribe(this, &UIJournal_MapView::ZoomSliderValueChanged);
    ClearContent();
}

void UIJournal_MapView::ClearContent() {
    if (m_TweenSeq)
        m_TweenSeq->Kill(); // a hiding that ended later would take the next map with it
    if (m_MapInstance)
        std::exchange(m_MapInstance, nullptr)->GetObject().Destroy();
    m_Content->SetLocalScale(Vec3(0));
    m_Content->SetActive(false);
    // Unset equals neither true nor false, so the next RecordIsExtendedViewVisible runs whatever
    // it is given, and OnFrame does not hold still meanwhile.
    m_IsShown_AnimatorStatus.reset();
    m_ZoomTicker.Reset();
    m_PanTicker.Reset();
    isTriggerZoom = isMouseDragging = false;
}

void UIJournal_MapView::RecordIsExtendedViewVisible(bool isVisible) {
    UIJournalViewBase::RecordIsExtendedViewVisible(isVisible);
    if (std::exchange(m_IsShown_AnimatorStatus, isVisible) == isVisible)
        return;
    // Has to come before the content is activated: a hiding that completed later would switch it
    // off again.
    if (m_TweenSeq)
        m_TweenSeq->Complete();
    if (isVisible) {
        m_Content->SetActive(true);
        Layout::Rebuild(m_MapScrollArea->GetObject());
        ApplyDefaultView();
    }
    m_TweenSeq = Tween::Start(*this, TweenClock::Unscaled)
                     .To<Vec3>([this] { return m_Content->LocalScale(); },
                               [this](Vec3 scale) { m_Content->SetLocalScale(scale); }, Vec3(isVisible), k_ShowSeconds)
                     .OnComplete([=, this] { m_Content->SetActive(isVisible); });
}

void UIJournal_MapView::ApplyDefaultView() {
    if (!m_MapInstance)
        return;
    const Ref<Rectangle> sheet = m_MapInstance->SheetRect();
    const float value = sheet ? 0 : InverseLerp(MinScale, MaxScale, ComputeDiscoveredFitScale());
    // Set without notice and then handed to the handler directly, so the scale is applied even if
    // the slider already stands there. A fit of 12.5 gives (12.5 - 7) / (18 - 7) = 0.5.
    m_ZoomSlider->SetValueWithoutNotice(value);
    ZoomSliderValueChanged(value);
    // Only after the zoom, which multiplies the position it finds. A sheet at (10, 4) is centred
    // by moving the container to (-70, -28) at scale 7.
    if (sheet)
        m_MapContainer->anchoredPosition = -sheet->anchoredPosition * MinScale;
    else
        CenterOnPlayerCar();
}

float UIJournal_MapView::ComputeDiscoveredFitScale() const {
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    if (!logic || !Content())
        return MinScale;
    Bounds box;
    for (const auto& [name, scene] : Content()->Scenes) {
        if (!scene || !logic->IsSceneDiscovered(name))
            continue;
        for (const POI& point : scene->POIs)
            box.Include(EditorMapController::WorldToMapPosition(*scene, point.MapPosition()));
        for (const SceneGatePOI& gate : scene->SceneGates)
            box.Include(EditorMapController::WorldToMapPosition(*scene, gate.PositionOnScene));
        if (scene->POIs.empty() && scene->SceneGates.empty())
            box.Include(Vec3(scene->LocalToMapMat[3]));
    }
    // The padding is shared by both sides and keeps a single point from dividing by zero. An area
    // of 1200 by 800 and a box of 70 by 50 give 12 and 10, and the smaller wins so that both
    // directions fit.
    const Vec2 scales = m_MapScrollArea->Size() / (Vec2(box.Size()) + k_FitPadding);
    return box.IsEmpty() ? MinScale : Clamp(std::min(scales.x, scales.y), MinScale, MaxScale);
}

// Works with m_CurrentScale, so the zoom has to be set before. The placed marker is preferred;
// without one the position comes from the content, and if that is unknown too the map stays where
// it is.
void UIJournal_MapView::CenterOnPlayerCar() {
    if (const MapInstance::PlacedMarker* truck = m_MapInstance->FindMarker(MapMarkerKind::PlayerCar)) {
        if (truck->Rect())
            m_MapContainer->anchoredPosition = -truck->Rect()->anchoredPosition * m_CurrentScale;
    } else if (const std::optional<Vec2> position = MapMarkerCollector::TryGetPlayerCarMapPosition(Content())) {
        m_MapContainer->anchoredPosition = -*position * m_CurrentScale;
    }
}

void UIJournal_MapView::ZoomSliderValueChanged(float value) {
    const float scale = Lerp(MinScale, MaxScale, value);
    // From 7 to 14 a position of (-70, 28) becomes (-140, 56). Before the first zoom the scale is
    // 0 and there is no ratio to apply.
    if (m_CurrentScale > 0)
        m_MapContainer->anchoredPosition *= scale / m_CurrentScale; // what is in the middle stays there
    m_CurrentScale = scale;
    m_MapContainer->SetSize(scale * m_MapScrollArea->Size());
    m_MapInstance->GetObject().SetLocalScale(Vec3(scale));
    m_MapInstance->ApplyMarkerZoom(scale);
    if (isTriggerZoom)
        m_ZoomTicker.TickIfDue();
}

void UIJournal_MapView::OnFrame() {
    if (!m_IsShown || m_IsShown_AnimatorStatus == false) // who leaves it may hold the throttle already
        return;
    ZoomByTriggers(Clock::UnscaledFrameTime());
    Pan(Clock::UnscaledFrameTime());
}

void UIJournal_MapView::ZoomByTriggers(float seconds) {
    const float in = InputController::MenuInput().ZoomIn.Value(), out = InputController::MenuInput().ZoomOut.Value();
    // Set before SetValue, whose handler reads it. Full pressure takes the slider from end to end
    // in two seconds.
    isTriggerZoom = in != 0 || out != 0;
    m_ZoomTicker.Advance(std::max(in, out), seconds);
    m_ZoomSlider->SetValue(m_ZoomSlider->Value() + (in - out) * seconds * k_TriggerRate);
}

void UIJournal_MapView::Pan(float seconds) {
    Vec2& position = m_MapContainer->anchoredPosition;
    const Vec2 stick(InputController::MenuInput().AxisHorizontal.Value(),
                     InputController::MenuInput().AxisVertical.Value());
    // The stick's step is added only at the end, so it shows up in the next frame's distance.
    const float moved = Distance(std::exchange(oldAnchPos, position), position);
    m_PanTicker.Advance(InverseLerp(0, k_FastestPan * seconds, moved), seconds);

    // What zooming alone has moved makes no sound.
    const bool isPanning = stick != Vec2(0) || isMouseDragging;
    const bool isZooming = isMouseScrolling || isTriggerZoom || isButtonZooming;
    // While the player pans, 0.01 unit is enough for a tick; a map gliding on its own must exceed
    // 60 units a second and not be zooming.
    if (isPanning ? moved > 0.01f : moved > k_SlowestGlide * seconds && !isZooming)
        m_PanTicker.TickIfDue();
    isMouseScrolling = isButtonZooming = false;
    position -= stick * seconds * k_PanSpeed;
}

void UIJournal_MapView::OnScroll(const PointerEvent& event) {
    m_Notches += event.scroll.y; // a touch pad sends small parts of one
    // Three scrolls of 0.4 add up to 1.2: one notch moves the slider by 0.1 and 0.2 waits. Cutting
    // towards zero treats both directions alike.
    const float whole = std::trunc(m_Notches);
    if (whole == 0)
        return;
    m_Notches -= whole;
    const float value = Clamp01(m_ZoomSlider->Value() + whole * k_WheelStep);
    if (!Near(value, m_ZoomSlider->Value()))
        m_ZoomTicker.Tick();
    m_ZoomSlider->SetValue(value);
    isMouseScrolling = true;
}

void UIJournal_MapView::OnZoomInPressed() {
    // A rest shorter than half a step is joined to this one: 0.75 becomes 0.95 and so 1, while
    // 0.65 stops at 0.85.
    const float value = m_ZoomSlider->Value() + k_ButtonStep;
    ZoomByButton(value > 1 - k_ButtonStep / 2 ? 1 : value);
}

void UIJournal_MapView::OnZoomOutPressed() {
    const float value = m_ZoomSlider->Value() - k_ButtonStep;
    ZoomByButton(value < k_ButtonStep / 2 ? 0 : value);
}

void UIJournal_MapView::ZoomByButton(float value) {
    // Compared before the value is set. At an end the callers pass exactly 0 or 1, so plain
    // equality finds that nothing would move.
    AudioManager::Play(value == m_ZoomSlider->Value() ? &GameAudioSettings::UIJournalMapZoomClickDeny
                                                      : &GameAudioSettings::UIJournalMapZoomClick);
    m_ZoomSlider->SetValue(value);
    isButtonZooming = true;
}

} // namespace game
