/*
 * Works out which drawables the cameras have in view, and keeps their shadow settings and property
 * blocks. For watched ones, each camera's AnnounceRendering sets marks in s_InView, which runs
 * parallel to s_Watched by index. ReportVisibility must follow once the frame's cameras are
 * through: it compares the marks with what each drawable last reported, notifies of changes and
 * clears the marks.
 */
#include "engine/render/Drawable.h"

#include "engine/core/Lists.h"
#include "engine/render/Material.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/camera/Frustum.h"

namespace engine {

DESCRIBE(Drawable) {
    BASE(Component);
    FIELD(materials);
    FIELD(castShadows);
    FIELD(onlyShadows);
    FIELD(isThin);
    OPERATION(IsVisible);
}

namespace {

// What a camera has in view. Making one costs far more than asking it.
struct Sight {
    explicit Sight(const Camera& camera)
        : layers(camera.cullingMask), frustum(camera.ViewToClip() * camera.WorldToView()) {}

    bool Holds(const Drawable& drawable) const {
        return drawable.IsActiveAndEnabled() && layers.Has(drawable.GetObject().GetLayer()) &&
               frustum.Touches(drawable.WorldBounds());
    }

    LayerMask layers;
    Frustum frustum;
};

// For each of the watched, whether a camera of this frame has had it in view.
std::vector<bool> s_InView;

} // namespace

bool Drawable::IsVisible() const {
    return std::ranges::any_of(Camera::AllEnabled(),
                               [this](const Camera* camera) { return Sight(*camera).Holds(*this); });
}

// The first material alone decides; an empty first slot counts like no material.
bool Drawable::CanBeCovered() const {
    return materials.empty() || !materials[0] || materials[0]->shading == Shading::Lit;
}

void Drawable::WatchVisibility() {
    AddOnce(s_Watched, this);
}

void Drawable::AnnounceRendering(Camera& camera) {
    const Sight sight(camera);
    for (std::size_t i = 0; i < s_Watched.size(); ++i) { // a handler may add to the list
        s_InView.resize(s_Watched.size());
        if (Drawable* drawable = s_Watched[i].Get(); drawable && sight.Holds(*drawable)) {
            s_InView[i] = true;
            drawable->Guarded("aboutToRender", [&] { drawable->aboutToRender.Raise(camera); });
        }
    }
}

void Drawable::ReportVisibility() {
    // If no camera has announced anything, all marks start out false here, and what was visible
    // gets reported as invisible.
    s_InView.resize(s_Watched.size());
    // The bound is the number of marks, so a drawable added by a callback waits for the next
    // report.
    for (std::size_t i = 0; i < s_InView.size(); ++i) { // a callback may add to the list
        Drawable* drawable = s_Watched[i].Get();
        const bool isVisible = drawable && s_InView[i] && drawable->IsActiveAndEnabled();
        // The new state is stored before anyone is notified, and only a change goes further.
        if (!drawable || std::exchange(drawable->m_WasVisible, isVisible) == isVisible)
            continue;
        if (isVisible)
            drawable->GetObject().Notify("OnBecameVisible", [](Component& it) { it.OnBecameVisible(); });
        else
            drawable->GetObject().Notify("OnBecameInvisible", [](Component& it) { it.OnBecameInvisible(); });
    }
    // Dead entries go only now, together with the marks: removed earlier, they would shift the
    // indices that both lists share.
    std::erase(s_Watched, nullptr);
    s_InView.clear();
}

ShadowCasting Drawable::GetShadowCasting() const {
    // Without castShadows the answer is Off, whatever onlyShadows says.
    return !castShadows ? ShadowCasting::Off : onlyShadows ? ShadowCasting::ShadowsOnly : ShadowCasting::On;
}

void Drawable::SetShadowCasting(ShadowCasting casting) {
    castShadows = casting != ShadowCasting::Off;
    onlyShadows = casting == ShadowCasting::ShadowsOnly;
}

// Grows the list up to the slot asked for, which may move the blocks: a reference got earlier may
// dangle once a higher slot is asked for. A negative slot makes at() throw.
PropertyBlock& Drawable::Properties(int slot) {
    if (slot >= std::ssize(m_SlotProperties))
        m_SlotProperties.resize(slot + 1);
    return m_SlotProperties.at(slot);
}

// Never grows the list, unlike Properties; null means that the slot was never reached.
const PropertyBlock* Drawable::FindProperties(int slot) const {
    return slot < std::ssize(m_SlotProperties) ? &m_SlotProperties[slot] : nullptr;
}

// Slots that exist but hold nothing don't count against it.
bool Drawable::IsPlain() const {
    return materials.empty() && m_Properties.IsEmpty() &&
           std::ranges::all_of(m_SlotProperties, &PropertyBlock::IsEmpty);
}

} // namespace engine
