/*
 * Places a fixture's shape by its body's present origin instead of the stored pose.
 */
#include "engine/physics/simulation/Fixture.h"

#include "engine/physics/simulation/Body.h"

namespace engine::physics {

PlacedShape Fixture::PlacedNow() const {
    return {*shape, body ? body->Origin() * local : local};
}

} // namespace engine::physics
