// The categories of truck parts, and how far the player has got with one part.
#pragma once

#include "game/Game.h"

namespace game {

enum class CarPartType {
    None = -1,
    Engine,
    Steering,
    Suspension,
    Wheels,
    Brakes,
    CarBody,
    BodyColor,
    CargoSpace,
    Skills
};
DESCRIBE_ENUM(CarPartType, None, Engine, Steering, Suspension, Wheels, Brakes, CarBody, BodyColor, CargoSpace, Skills)

enum class CarPartStatus { Locked, Available, Ready }; // Available: for sale. Ready: owned.
DESCRIBE_ENUM(CarPartStatus, Locked, Available, Ready)

// The categories of which a truck has exactly one part.
inline constexpr std::array k_SinglePartCategories{
    CarPartType::Engine, CarPartType::Steering, CarPartType::Suspension, CarPartType::Wheels,
    CarPartType::Brakes, CarPartType::CarBody,  CarPartType::BodyColor,  CarPartType::CargoSpace};

} // namespace game
