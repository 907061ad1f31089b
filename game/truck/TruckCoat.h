// Draws the meshes of the truck that it is part of once more, with its own material. It follows the loadout.
#pragma once

#include "engine/render/Drawable.h"
#include "game/Game.h"

namespace engine {
class MeshRenderer;
} // namespace engine

namespace game {

class PlayerSetup;
struct CarSettingsSetup;

class TruckCoat : public Drawable {
    DESCRIBED(TruckCoat)

    // Otherwise it costs nothing.
    virtual bool IsDrawn() const = 0;

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

protected:
    explicit TruckCoat(bool coversWheels);

    void OnFirstFrame() override;
    Ref<PlayerSetup> Setup() const { return m_BoundSetup; }

private:
    void OnCarChanged(const CarSettingsSetup& configuration);

    bool m_CoversWheels;
    Ref<PlayerSetup> m_BoundSetup;
    std::vector<Ref<MeshRenderer>> m_TargetMeshes;
};

} // namespace game
