// The journal's map. Each opening builds it anew and shows the truck; then the player zooms and moves it.
#pragma once

#include "game/screens/journal/UIJournalViewBase.h"
#include "game/screens/map/MapTicker.h"

namespace engine {
class Rectangle;
class Slider;
class Tween;
struct PointerEvent;
} // namespace engine

namespace game {

class MapInstance;

class UIJournal_MapView final : public UIJournalViewBase {
    DESCRIBED(UIJournal_MapView)

    static constexpr float MinScale = 7, MaxScale = 18;

    UIJournalViewType ViewType() const override { return UIJournalViewType::Map; }
    bool IsAdditionalView() const override { return false; }
    void Open() override;
    void Close() override;
    void RecordIsExtendedViewVisible(bool isVisible) override;
    bool IsShown() const { return m_IsShown; }

    void ZoomSliderValueChanged(float value);
    void BeginDrag() { isMouseDragging = true; } // the scroll view does the moving
    void EndDrag() { isMouseDragging = false; }
    void OnScroll(const PointerEvent& event);
    void OnZoomInPressed();
    void OnZoomOutPressed();

private:
    void OnFrame() override;
    void ClearContent();
    void ApplyDefaultView();
    float ComputeDiscoveredFitScale() const;
    void CenterOnPlayerCar();
    void ZoomByButton(float value);
    void ZoomByTriggers(float seconds);
    void Pan(float seconds);

    Ref<Object> m_Content;
    Ref<Slider> m_ZoomSlider;
    Ref<Rectangle> m_MapScrollArea, m_MapContainer;

    Ref<MapInstance> m_MapInstance;
    float m_CurrentScale = 0;
    Ref<Tween> m_TweenSeq;
    bool m_IsShown = false;
    std::optional<bool> m_IsShown_AnimatorStatus;
    MapTicker m_ZoomTicker{&GameAudioSettings::UIJournalMapZoom, 3};
    MapTicker m_PanTicker{&GameAudioSettings::UIJournalNavigation, 4};
    Vec2 oldAnchPos{0};
    float m_Notches = 0; // of the wheel, not yet a whole one
    bool isTriggerZoom = false, isMouseDragging = false, isMouseScrolling = false, isButtonZooming = false;
};

// The map fills both pages, so its right page is empty; but only with one does the journal's motion reach its end.
class UIJournal_Extended_MapView final : public UIJournalExtendedViewBase {
    DESCRIBED(UIJournal_Extended_MapView)
};

// For finding out whether drags reach the map.
class UIJournal_MapView_MapController final : public Component {
    DESCRIBED(UIJournal_MapView_MapController)

    void OnDragBegin() const { Log::Warning("OnDragBegin"); }
    void OnDragEnd() const { Log::Warning("OnDragEnd"); }
};

} // namespace game
