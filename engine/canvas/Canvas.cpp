/*
 * Draws the enabled canvases into the overlay and finds the graphic under a pixel, by two walks
 * over the same trees of objects. DrawCanvases has the painter record the canvases from back to
 * front, a parent before its children. GraphicAt goes the opposite way, so what was painted last
 * is asked first. The painter, the view and the reading direction are shared through s_State,
 * which Stop resets.
 */
#include "engine/canvas/Canvas.h"

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Painter.h"
#include "engine/platform/Screen.h"

#include <ranges>

namespace engine {

DESCRIBE(Canvas) {
    BASE(Component);
    FIELD(sortingOrder);
    FIELD(keepsPlace);
    FIELD(isInScreenPixels);
}

namespace {

constexpr int k_PageSide = 2048;   // pixels, which every device can take
constexpr size_t k_UsualPages = 8; // a screen of 5120 x 2880 needs two; the others keep what is often shown again

struct State {
    std::unique_ptr<Painter> painter; // made for the first picture, which a headless run may never ask for
    std::vector<Canvas*> sorted;
    Rect view{Vec2(0), Vec2(1)};
    bool isReadFromTheRight = false;
};

State s_State;

Rect ViewInPixels() {
    const Vec2 screen(Screen::Width(), Screen::Height());
    return {glm::round(s_State.view.min * screen), glm::round(s_State.view.max * screen)};
}

// upper_bound puts a canvas after its equals, so those of one order keep the sequence of
// AllEnabled. The span views the shared vector and holds only until the next call.
std::span<Canvas* const> BackToFront() {
    std::vector<Canvas*>& sorted = s_State.sorted;
    sorted.clear();
    for (Canvas* canvas : Canvas::AllEnabled())
        sorted.insert(std::ranges::upper_bound(sorted, canvas->sortingOrder, {}, &Canvas::sortingOrder), canvas);
    return sorted;
}

template <class T>
T* EnabledOn(const Object& object) {
    T* component = object.Get<T>().Get();
    return component && component->IsEnabled() ? component : nullptr;
}

// A child with a Canvas of its own is left out even while that canvas is disabled, so its graphics
// never fall to the canvas above.
bool BelongsToParentsCanvas(const Object& child) {
    return child.IsActiveSelf() && !child.Get<Canvas>();
}

// Stays 1 unless the canvas keeps its place. The group on the canvas's own object isn't counted,
// since PaintTree applies it; two groups above with 0.5 each give 0.25.
float OpacityAbove(const Canvas& canvas) {
    float opacity = 1;
    for (Ref<Object> above = canvas.GetObject().Parent(); canvas.keepsPlace && above; above = above->Parent())
        if (const OpacityGroup* group = EnabledOn<OpacityGroup>(*above))
            opacity *= group->alpha;
    return opacity;
}

void PaintTree(Painter& painter, const Object& object, Placement place, float opacity) {
    if (const OpacityGroup* group = EnabledOn<OpacityGroup>(object))
        opacity *= group->alpha;
    // Leaves before the mask begins its cut, so that BeginCut and EndCut stay paired.
    if (opacity <= 0)
        return;
    // The place is a copy that the children are placed from, so they move along to the whole
    // pixel.
    if (place.keepsToPixels)
        place.MoveToWholePixel();
    const Mask* mask = EnabledOn<Mask>(object);
    if (mask)
        mask->BeginCut(painter, place);
    if (Graphic* graphic = EnabledOn<Graphic>(object)) {
        // The mask has left the painter at its own shape, so the graphic's place is set after it.
        painter.MoveTo(place.ToScreen(), graphic->tint * k_White.WithAlpha(opacity), place.isMirrored);
        graphic->Guarded("Paint", [&] { graphic->Paint(painter, place.area); });
    }
    for (const Ref<Object> child : object.Children())
        if (BelongsToParentsCanvas(*child))
            PaintTree(painter, *child, place.Below(*child), opacity);
    if (mask)
        painter.EndCut();
}

Graphic* FindInTree(const Object& object, const Placement& place, Vec2 pixel) {
    const OpacityGroup* group = EnabledOn<OpacityGroup>(object);
    const Mask* mask = EnabledOn<Mask>(object);
    // Either one rules out the whole tree from here down, not just this object.
    if ((group && !group->blocksPointer) || (mask && !mask->Shows(pixel, place)))
        return nullptr;
    for (const Ref<Object> child : std::views::reverse(object.Children()))
        if (BelongsToParentsCanvas(*child))
            if (Graphic* found = FindInTree(*child, place.Below(*child), pixel))
                return found;
    Graphic* graphic = EnabledOn<Graphic>(object);
    if (!graphic || !graphic->isPointerTarget)
        return nullptr;
    const std::optional<Vec2> point = place.FromScreen(pixel);
    return point && place.area.Grown(graphic->hitPadding).Contains(*point) ? graphic : nullptr;
}

void DrawCanvases(Overlay& overlay) {
    if (Canvas::AllEnabled().empty())
        return;
    if (!s_State.painter)
        s_State.painter = std::make_unique<Painter>(k_PageSide, k_UsualPages);
    // The painter may call this twice for one picture, so the walk must be repeatable.
    s_State.painter->Record(Canvas::PixelsPerUnit(), [](Painter& painter) {
        for (const Canvas* canvas : BackToFront())
            PaintTree(painter, canvas->GetObject(), Placement::Of(canvas->GetObject()), OpacityAbove(*canvas));
    });
    s_State.painter->AddTo(overlay);
}

} // namespace

float Canvas::PixelsPerUnit() {
    // The smaller scale wins, so the reference size fits: a view of 2560 x 1080 gives min(1.33, 1)
    // = 1, and Area is then 2560 x 1080 units.
    const Vec2 scale = ViewInPixels().Size() / k_ReferenceSize;
    return std::min(scale.x, scale.y);
}

Rect Canvas::Area() {
    return {Vec2(0), ViewInPixels().Size() / PixelsPerUnit()};
}

Vec2 Canvas::ToScreen(Vec2 point) {
    return ViewInPixels().min + point * PixelsPerUnit();
}

Vec2 Canvas::FromScreen(Vec2 pixel) {
    return (pixel - ViewInPixels().min) / PixelsPerUnit();
}

void Canvas::SetView(const Rect& view) {
    s_State.view = view;
}

bool Canvas::IsReadFromTheRight() {
    return s_State.isReadFromTheRight;
}

void Canvas::SetReadFromTheRight(bool fromTheRight) {
    s_State.isReadFromTheRight = fromTheRight;
}

Ref<Graphic> Canvas::GraphicAt(Vec2 pixel) {
    for (const Canvas* canvas : std::views::reverse(BackToFront()))
        if (Graphic* found = FindInTree(canvas->GetObject(), Placement::Of(canvas->GetObject()), pixel))
            return found;
    return nullptr;
}

Placement Canvas::Ground() const {
    if (isInScreenPixels)
        return {.area = {Vec2(0), Vec2(Screen::Width(), Screen::Height())}};
    const float scale = PixelsPerUnit();
    // The mapping of ToScreen as a matrix: two columns scale, the last moves the origin to the
    // view's corner.
    return {.area = Area(), .canvasToScreen = Mat3(Vec3(scale, 0, 0), Vec3(0, scale, 0), Vec3(ViewInPixels().min, 1))};
}

void Canvas::Start() {
    Overlay::Drawing.Subscribe(DrawCanvases);
}

void Canvas::Stop() {
    // Comes first, so that no drawing makes a new painter once the state is dropped.
    Overlay::Drawing.Unsubscribe(DrawCanvases);
    s_State = {};
}

} // namespace engine
