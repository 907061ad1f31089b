// The orientations in which packages are tried on the grid, as Euler angles in degrees.
#pragma once

#include "game/Game.h"

namespace game {

class UIPackingPanelView {
public:
    // Every way that a shape can lie.
    static constexpr Vec3i AllPossibleRotations[] = {
        {0, 0, 0},    {0, 0, 90},   {0, 0, 180},   {0, 0, 270},   {90, 0, 0},    {90, 0, 90},
        {90, 0, 180}, {90, 0, 270}, {180, 0, 0},   {180, 0, 90},  {180, 0, 180}, {180, 0, 270},
        {270, 0, 0},  {270, 0, 90}, {270, 0, 180}, {270, 0, 270}, {0, 90, 0},    {0, 90, 90},
        {0, 90, 180}, {0, 90, 270}, {0, 270, 0},   {0, 270, 90},  {0, 270, 180}, {0, 270, 270},
    };
    // One for each way of laying a box's three extents along the axes.
    static constexpr Vec3i DirectionlessRotations[] = {
        {0, 0, 0}, {0, 90, 0}, {0, 0, 90}, {90, 0, 0}, {90, 90, 0}, {0, 90, 90},
    };
    // For cubes.
    static constexpr Vec3i SingleDimensionRotations[] = {{0, 0, 0}};
};

} // namespace game
