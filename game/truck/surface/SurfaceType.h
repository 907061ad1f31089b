// The kinds of ground that can be painted into a scene. A terrain's settings say what each means to a wheel.
#pragma once

#include "engine/core/Describe.h"

namespace game {

enum class SurfaceType {
    CentralRoad,
    Roadside,
    Grass,
    Mud,
    Ice,
    Coal,
    RailwayGravel,
    WaterSurface,
    MetalSurface,
    ConcreteSurface,
    DenseGreenery,
    Grains,
    BumpWood,
    TunnelBumpWood,
    Potholes,
    SlippySand,
    SlippySandNoSkids,
    AsphaltGravel,
    LargeTrunk,
    Wooden,
    Ceramic,
    DryGrass,
    Rock
};
DESCRIBE_ENUM(SurfaceType, CentralRoad, Roadside, Grass, Mud, Ice, Coal, RailwayGravel, WaterSurface, MetalSurface,
              ConcreteSurface, DenseGreenery, Grains, BumpWood, TunnelBumpWood, Potholes, SlippySand, SlippySandNoSkids,
              AsphaltGravel, LargeTrunk, Wooden, Ceramic, DryGrass, Rock)

} // namespace game
