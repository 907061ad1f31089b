// Lays the view that the ComponentChooser beside it has chosen over the glass of the truck's body, whichever is fitted.
// Its object stands in the middle of the cab.
#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/Mesh.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

class ComponentChooser;
struct CarSettingsSetup;

class TruckWindows final : public Drawable {
    DESCRIBED(TruckWindows)

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

private:
    void OnFirstFrame() override;
    void CutPanes(const CarSettingsSetup&);
    void AddGlassOf(const MeshRenderer& body);

    Ref<ComponentChooser> m_Views;
    Mesh m_Panes;
};

} // namespace game
