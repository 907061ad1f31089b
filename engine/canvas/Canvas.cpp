#include "engine/canvas/Canvas.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Painter.h"
#include "engine/canvas/Rectangle.h"
#include "engine/platform/Screen.h"

namespace engine {

DESCRIBE(Canvas) {
    BASE(Component);
}

namespace {

constexpr int k_AtlasSize = 2048;

std::unique_ptr<Painter> s_Painter; // made for the first picture, which a headless run may never ask for

void PaintTree(Painter& painter, Object& object, Rect area, Mat3 toPixels, float opacity) {
    if (const Ref<OpacityGroup> group = object.Get<OpacityGroup>(); group && group->IsEnabled())
        opacity *= group->alpha;
    if (!object.IsActiveSelf() || opacity <= 0)
        return;
    if (const Ref<Rectangle> rectangle = object.Get<Rectangle>()) {
        toPixels *= rectangle->ToParent(area);
        area = rectangle->Area(area);
    }
    if (const Ref<Graphic> graphic = object.Get<Graphic>(); graphic && graphic->IsEnabled()) {
        painter.MoveTo(toPixels, opacity);
        graphic->Guarded("Paint", [&] { graphic->Paint(painter, area); });
    }
    for (const Ref<Object> child : object.Children())
        PaintTree(painter, *child, area, toPixels, opacity);
}

void DrawCanvases(Overlay& overlay) {
    if (Canvas::AllEnabled().empty())
        return;
    if (!s_Painter)
        s_Painter = std::make_unique<Painter>(k_AtlasSize);
    const float scale = Canvas::PixelsPerUnit();
    s_Painter->Record(scale, [scale](Painter& painter) {
        for (Canvas* canvas : Canvas::AllEnabled())
            PaintTree(painter, canvas->GetObject(), Canvas::Area(), Mat3(scale, 0, 0, 0, scale, 0, 0, 0, 1), 1);
    });
    overlay.Add(s_Painter->Vertices(), s_Painter->Indices(), &s_Painter->AtlasTexture());
}

} // namespace

float Canvas::PixelsPerUnit() {
    return std::min(Screen::Width() / k_ReferenceSize.x, Screen::Height() / k_ReferenceSize.y);
}

Rect Canvas::Area() {
    return {Vec2(0), Vec2(Screen::Width(), Screen::Height()) / PixelsPerUnit()};
}

void Canvas::Start() {
    Overlay::Drawing.Subscribe(DrawCanvases);
}

void Canvas::Stop() {
    Overlay::Drawing.Unsubscribe(DrawCanvases);
    s_Painter.reset();
}

} // namespace engine
