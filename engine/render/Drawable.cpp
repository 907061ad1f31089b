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
    OPERATION(IsVisible);
}

bool Drawable::IsVisible() const {
    return IsActiveAndEnabled() && std::ranges::any_of(Camera::AllEnabled(), [this](const Camera* camera) {
               return camera->cullingMask.Has(GetObject().GetLayer()) &&
                      Frustum(camera->ViewToClip() * camera->WorldToView()).Touches(WorldBounds());
           });
}

void Drawable::WatchVisibility() {
    AddOnce(s_Watched, this);
}

void Drawable::ReportVisibility() {
    std::erase(s_Watched, nullptr);
    for (std::size_t i = 0; i < s_Watched.size(); ++i) { // a callback may add to the list
        Drawable* drawable = s_Watched[i].Get();
        if (!drawable || drawable->IsVisible() == drawable->m_WasVisible)
            continue;
        drawable->m_WasVisible = !drawable->m_WasVisible;
        if (drawable->m_WasVisible)
            drawable->GetObject().Notify("OnBecameVisible", [](Component& it) { it.OnBecameVisible(); });
        else
            drawable->GetObject().Notify("OnBecameInvisible", [](Component& it) { it.OnBecameInvisible(); });
    }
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
