/*
 * Keeps the picture within a range of aspect ratios by putting bars on two sides of a screen that
 * is too wide or too tall. Refresh works out the bars and the view whenever the screen size
 * changes, and ApplyToCameras hands the view to the registered cameras and the canvas. The view is
 * static, so a camera that registers later gets it as well. While there are bars, their tint is
 * checked in every late frame, as the fog may change.
 */
#include "game/ui/layers/LetterboxFrame.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Rectangle.h"
#include "engine/core/Lists.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/lighting/Atmosphere.h"

namespace game {

DESCRIBE(LetterboxFrame) {
    BASE(Component);
    FIELD(FullscreenClearCamera);
    FIELD(CanvasRoot);
    FIELD(SideA);
    FIELD(SideB);
    FIELD(DesignLength);
    FIELD(GameOverlapPixels);
    FIELD(TintWithFogColor);
    FIELD(FogTintBrightness);
    FIELD(MinTintBrightness);
    FIELD(FixedTint);
    STATE(m_HasBars);
    OPERATION(GetViewPixelSize);
}

namespace {
constexpr Vec4 k_WholeScreen{0, 0, 1, 1};
}

void LetterboxFrame::Register(Ref<Camera> camera) {
    AddOnce(s_Cameras, camera);
    ApplyToCameras(s_ViewRect);
}

Vec2i LetterboxFrame::GetViewPixelSize() {
    return {RoundToInt(s_ViewRect[2] * Screen::Width()), RoundToInt(s_ViewRect[3] * Screen::Height())};
}

void LetterboxFrame::OnEnable() {
    s_Active = this;
    // Forces the next UpdateTint to colour the bars, even if the tint is the same as before.
    m_LastTint.reset();
    Refresh();
}

void LetterboxFrame::OnDisable() {
    // If another frame has taken over, its view must stay.
    if (s_Active != this)
        return;
    s_Active = nullptr;
    ApplyToCameras(k_WholeScreen);
}

void LetterboxFrame::OnLateFrame() {
    if (m_LastScreenSize != Vec2i(Screen::Width(), Screen::Height()))
        Refresh();
    if (m_HasBars && CanvasRoot)
        UpdateTint();
}

void LetterboxFrame::Refresh() {
    const Vec2i screen = m_LastScreenSize = {Screen::Width(), Screen::Height()};
    // The pixels beyond the allowed shape, negative where there is room. If k_MaxAspect were 2, a
    // screen of 2400 x 1000 would have 400 too many across, which makes two bars of 200. Bars
    // thinner than k_MinBarPixels are left out, and the view fills the screen.
    const Vec2i extra = screen - Vec2i(RoundToInt(screen.y * k_MaxAspect), RoundToInt(screen.x / k_MinAspect));
    Vec2i bar(0);
    if (extra.x >= 2 * k_MinBarPixels)
        bar.x = extra.x / 2;
    else if (extra.y >= 2 * k_MinBarPixels)
        bar.y = extra.y / 2;

    m_HasBars = bar != Vec2i(0);
    if (FullscreenClearCamera)
        FullscreenClearCamera->SetEnabled(m_HasBars);
    if (CanvasRoot)
        CanvasRoot->SetActive(m_HasBars);
    if (m_HasBars && SideA && SideB)
        PlaceSides(bar);
    // Position and size as shares of the screen: 200 / 2400 and 0, then 2000 / 2400 and 1 in that
    // example.
    ApplyToCameras(m_HasBars ? Vec4(Vec2(bar) / Vec2(screen), Vec2(screen - 2 * bar) / Vec2(screen)) : k_WholeScreen);
}

void LetterboxFrame::PlaceSides(Vec2i bar) {
    // The axis on which the bars lie: 0 for left and right, 1 for above and below. The other axis
    // gives the scale, so that a side spans the screen's full length.
    const int across = bar.x > 0 ? 0 : 1;
    const float scale = m_LastScreenSize[1 - across] / DesignLength;
    const auto place = [&](Rectangle& side, float direction) {
        side.anchoredPosition = Vec2(0);
        // Measured from the centre to the edge of the view, 1200 - 200 = 1000 in the example, and
        // then inwards by the overlap.
        side.anchoredPosition[across] = direction * (m_LastScreenSize[across] / 2.0f - bar[across] - GameOverlapPixels);
        side.GetObject().SetLocalEuler({0, 0, across * 90});
        side.GetObject().SetLocalScale({direction * scale, scale, 1});
    };
    place(*SideA, across == 0 ? -1 : 1); // left or above
    place(*SideB, across == 0 ? 1 : -1);
}

Color LetterboxFrame::WantedTint() const {
    if (!TintWithFogColor || Atmosphere::AllEnabled().empty())
        return FixedTint;
    const Color fog = Atmosphere::AllEnabled().back()->fogColor * FogTintBrightness;
    const float mean = (fog.r + fog.g + fog.b) / 3;
    if (mean >= MinTintBrightness)
        return fog.WithAlpha(1);
    // Brightens dark fog but keeps its hue: a mean of 0.1 with a minimum of 0.2 doubles each
    // channel. Black has no hue to scale and would divide by zero, so it becomes grey.
    return (mean > 1e-4f ? fog * (MinTintBrightness / mean) : k_White * MinTintBrightness).WithAlpha(1);
}

void LetterboxFrame::UpdateTint() {
    const Color tint = WantedTint();
    if (std::exchange(m_LastTint, tint) == tint)
        return;
    CanvasRoot->VisitTree([&](Object& object) {
        if (const Ref<Graphic> graphic = object.Get<Graphic>())
            graphic->tint = tint;
    });
}

void LetterboxFrame::ApplyToCameras(const Vec4& viewRect) {
    s_ViewRect = viewRect;
    std::erase_if(s_Cameras, [](const Ref<Camera>& camera) { return !camera; });
    // A camera that renders into a target of its own fills it entirely, as the bars are only on
    // the screen.
    for (const Ref<Camera>& camera : s_Cameras)
        camera->viewport = camera->target ? k_WholeScreen : viewRect;
    // The canvas takes two corners instead of a corner and a size.
    Canvas::SetView({Vec2(viewRect), Vec2(viewRect) + Vec2(viewRect[2], viewRect[3])});
}

} // namespace game
