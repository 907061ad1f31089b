// Says what an object is to whoever designs the valley. It does nothing in the game.
#pragma once

#include "game/Game.h"

namespace engine {
class Material;
class Mesh;
} // namespace engine

namespace game {

enum class DesignObjectType { Mesh, Collider, CameraVolume, SurfaceVolume, OtherVolume };
DESCRIBE_ENUM(DesignObjectType, Mesh, Collider, CameraVolume, SurfaceVolume, OtherVolume)

class DesignIdentifier final : public Component {
    DESCRIBED(DesignIdentifier)

    using ObjectType = DesignObjectType;

    static bool IsRendered(int renderFlag, ObjectType type) { return renderFlag >> int(type) & 1; }

private:
    ObjectType m_ObjectType = ObjectType::Mesh;
    Ref<Material> m_CustomMaterial;
    Ref<Mesh> m_CustomMesh;
    bool m_IncludeChildren = false;
};

} // namespace game
