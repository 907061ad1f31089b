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
    OPERATION(IsVisible);
}

bool Drawable::IsVisible() const {
    return std::ranges::any_of(Camera::AllEnabled(), [this](const Camera* camera) { return IsInViewOf(*camera); });
}

bool Drawable::IsInViewOf(const Camera& camera) const {
    return IsActiveAndEnabled() && camera.cullingMask.Has(GetObject().GetLayer()) &&
           Frustum(camera.ViewToClip() * camera.WorldToView()).Touches(WorldBounds());
}

void Drawable::WatchVisibility() {
    AddOnce(s_Watched, this);
}

void Drawable::AnnounceRendering(Camera& camera) {
    for (std::size_t i = 0; i < s_Watched.size(); ++i) // a handler may add to the list
        if (Drawable* drawable = s_Watched[i].Get(); drawable && drawable->IsInViewOf(camera))
            drawable->Guarded("aboutToRender", [&] { drawable->aboutToRender.Raise(camera); });
}

void Drawable::ReportVisibility() {
    std::erase(s_Watched, nullptr);
    // Once for all that are watched: a frustum costs far more than a test against it.
    static std::vector<std::pair<LayerMask, Frustum>> s_Views;
    s_Views.clear();
    for (const Camera* camera : Camera::AllEnabled())
        s_Views.emplace_back(camera->cullingMask, Frustum(camera->ViewToClip() * camera->WorldToView()));
    const auto isVisible = [](const Drawable& drawable) {
        return drawable.IsActiveAndEnabled() && std::ranges::any_of(s_Views, [&](const auto& view) {
                   return view.first.Has(drawable.GetObject().GetLayer()) &&
                          view.second.Touches(drawable.WorldBounds());
               });
    };

    for (std::size_t i = 0; i < s_Watched.size(); ++i) { // a callback may add to the list
        Drawable* drawable = s_Watched[i].Get();
        if (!drawable || isVisible(*drawable) == drawable->m_WasVisible)
            continue;
        drawable->m_WasVisible = !drawable->m_WasVisible;
        if (drawable->m_WasVisible)
            drawable->GetObject().Notify("OnBecameVisible", [](Component& it) { it.OnBecameVisible(); });
        else
            drawable->GetObject().Notify("OnBecameInvisible", [](Component& it) { it.OnBecameInvisible(); });
    }
}

ShadowCasting Drawable::GetShadowCasting() const {
    return !castShadows ? ShadowCasting::Off : onlyShadows ? ShadowCasting::ShadowsOnly : ShadowCasting::On;
}

void Drawable::SetShadowCasting(ShadowCasting casting) {
    castShadows = casting != ShadowCasting::Off;
    onlyShadows = casting == ShadowCasting::ShadowsOnly;
}

PropertyBlock& Drawable::Properties(int slot) {
    if (slot >= std::ssize(m_SlotProperties))
        m_SlotProperties.resize(slot + 1);
    return m_SlotProperties.at(slot);
}

const PropertyBlock* Drawable::FindProperties(int slot) const {
    return slot < std::ssize(m_SlotProperties) ? &m_SlotProperties[slot] : nullptr;
}

} // namespace engine
