// A road along z that eases into a slope and out of it again.
#pragma once

#include "engine/render/Mesh.h"
#include "game/Game.h"

namespace game {

class PrevGeneratorCurvyRoad final : public Component {
    DESCRIBED(PrevGeneratorCurvyRoad)

    void Generate();
    void Clear();

    float initialSegmentLength = 10, slopeSegmentLength = 10, finalSegmentLength = 10;
    float slopeAngle = 30;
    int smoothingSegments = 5; // on either side of the slope
    float smoothingSegmentLength = 2;
    float roadWidth = 5;

private:
    void GenerateRoadMesh();

    std::unique_ptr<Mesh> m_Mesh;
};

} // namespace game
