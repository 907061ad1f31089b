// An author's notes on how a wire's mesh is stretched between poles. It does nothing by itself.
#pragma once

#include "game/Game.h"

namespace engine {
class Mesh;
} // namespace engine

namespace game {

class ElectricLinesAligner final : public Component {
    DESCRIBED(ElectricLinesAligner)

    enum class Axis { PositiveX, NegativeX, PositiveY, NegativeY, PositiveZ, NegativeZ };

    Ref<Mesh> targetMesh;
    Axis transformationAxis = Axis::PositiveZ;
    float endSliceFraction = 0.001f;
};
DESCRIBE_ENUM(ElectricLinesAligner::Axis, PositiveX, NegativeX, PositiveY, NegativeY, PositiveZ, NegativeZ)

} // namespace game
