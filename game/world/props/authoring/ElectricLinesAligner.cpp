/*
 * Registers the mesh, axis and slice fraction by name, and adds no behaviour.
 */
#include "game/world/props/authoring/ElectricLinesAligner.h"

#include "engine/render/Mesh.h"

namespace game {

DESCRIBE(ElectricLinesAligner) {
    BASE(Component);
    FIELD(targetMesh);
    FIELD(transformationAxis);
    FIELD(endSliceFraction);
}

} // namespace game
