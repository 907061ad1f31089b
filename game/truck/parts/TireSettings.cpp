/*
 * Describes the meshes, radii and offsets of a set of wheels, in addition to what BaseCarSettings
 * describes.
 */
#include "game/truck/parts/TireSettings.h"

#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(TireSettings) {
    BASE(BaseCarSettings);
    FIELD(LevelForMud);
    FIELD(m_Mesh);
    FIELD(m_MeshPreview);
    FIELD(m_ColliderCenter);
    FIELD(m_ColliderRadius);
    FIELD(m_WheelControllerRadius);
    FIELD(m_VisualOffset);
}

} // namespace game
