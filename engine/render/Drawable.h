// The base of all components that show triangles, while they are enabled.
#pragma once

#include "engine/core/Event.h"
#include "engine/maths/Bounds.h"
#include "engine/render/PropertyBlock.h"
#include "engine/scene/Listed.h"

namespace engine {

class Material;
class ViewBuilder;

// The numbers stand in content files.
enum class ShadowCasting { Off = 0, On = 1, ShadowsOnly = 3 };
DESCRIBE_ENUM(ShadowCasting, Off, On, ShadowsOnly)

class Drawable : public Listed<Drawable> {
    DESCRIBED(Drawable)

    virtual Bounds WorldBounds() const = 0;
    // Whether an enabled camera has it in view.
    bool IsVisible() const;
    // From now on the components of its object get OnBecameVisible and OnBecameInvisible. Unwatched drawables cost a
    // frame without a picture nothing.
    void WatchVisibility();
    // Of a watched one: raised by each camera that has it in view, before it is drawn, so its mesh may still change.
    Event<Camera&> aboutToRender;
    // For the renderer.
    static void AnnounceRendering(Camera& camera);
    static void ReportVisibility();

    ShadowCasting GetShadowCasting() const;
    void SetShadowCasting(ShadowCasting casting);

    // For all of its materials, and for one of them; the latter wins.
    PropertyBlock& Properties() { return m_Properties; }
    PropertyBlock& Properties(int slot);
    const PropertyBlock& Properties() const { return m_Properties; }
    const PropertyBlock* FindProperties(int slot) const;
    // Without materials and properties, so that what shows the same mesh looks the same.
    bool IsPlain() const;
    // Glares and particles owe their shape to their material: covered with another, they would show as squares.
    bool CanBeCovered() const;

    // Asked only when a picture is really drawn.
    virtual void AddTo(ViewBuilder& view) = 0;

    // The triangles are drawn once with each. Without any they are drawn in their own colours.
    std::vector<Ref<Material>> materials;
    bool castShadows = true;
    bool onlyShadows = false; // itself it isn't seen
    bool isThin = false;      // as stems are, which would flicker in a coarse picture

private:
    PropertyBlock m_Properties;
    std::vector<PropertyBlock> m_SlotProperties;
    bool m_WasVisible = false;

    static inline std::vector<Ref<Drawable>> s_Watched;
};

} // namespace engine
