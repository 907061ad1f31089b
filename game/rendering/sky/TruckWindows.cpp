#include "game/rendering/sky/TruckWindows.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/device/ViewBuilder.h"
#include "game/rendering/sky/ComponentChooser.h"
#include "game/truck/PlayerSetup.h"

namespace game {

DESCRIBE(TruckWindows) {
    BASE(Drawable);
}

void TruckWindows::OnFirstFrame() {
    m_Views = Get<ComponentChooser>();
    if (const Ref<PlayerSetup> setup = GetObject().FindInParents<PlayerSetup>()) {
        setup->OnConfigurationUpdated.Subscribe(this, &TruckWindows::CutPanes);
        CutPanes(setup->Configuration);
    }
}

void TruckWindows::CutPanes(const CarSettingsSetup&) {
    const PlayerSetup& setup = *GetObject().FindInParents<PlayerSetup>(Search::IncludeInactive);
    m_Panes.Clear();
    for (const Ref<Drawable>& drawable : setup.GetAllRenderers(false))
        if (const auto part = drawable.As<MeshRenderer>(); part && part->mesh && part->GetObject().IsActiveSelf())
            AddGlassOf(*part);
}

// A pane's brightness, such as that of a painted glint, goes into its colour.
void TruckWindows::AddGlassOf(const MeshRenderer& body) {
    const Mat4 toOwn = glm::inverse(GetObject().WorldMatrix()) * body.GetObject().WorldMatrix();
    const MeshData& data = body.mesh->Data();
    for (size_t first = 0; first < data.indices.size(); first += 3) {
        const MeshVertex& last = data.vertices[data.indices[first + 2]];
        if (last.slot != ColorSlot::Glass)
            continue;
        std::array<uint32_t, 3> corners;
        for (size_t i = 0; i < corners.size(); ++i)
            corners[i] = m_Panes.AddVertex(toOwn * Vec4(data.vertices[data.indices[first + i]].position, 1), k_Up,
                                           {.color = k_White * (last.shade / MeshVertex::k_ShadeOne)});
        m_Panes.AddTriangle(corners[0], corners[1], corners[2]);
    }
}

Bounds TruckWindows::WorldBounds() const {
    return m_Panes.LocalBounds().Transformed(GetObject().WorldMatrix());
}

void TruckWindows::AddTo(ViewBuilder& view) {
    const Ref<Camera> camera = m_Views ? m_Views->ActiveCamera() : nullptr;
    if (!camera)
        return;
    Properties().Set("_MainTex", Ref<Texture>(camera->target));
    view.Add(*this, GetObject().WorldMatrix(), WorldBounds(), m_Panes);
}

} // namespace game
