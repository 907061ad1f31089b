/*
 * Only lists the fields for the type's description; no behaviour is defined here.
 */
#include "game/world/scenery/DesignIdentifier.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(DesignIdentifier) {
    BASE(Component);
    FIELD(m_ObjectType);
    FIELD(m_CustomMaterial);
    FIELD(m_CustomMesh);
    FIELD(m_IncludeChildren);
}

} // namespace game
