// A list of authored poses, relative to its object.
#pragma once

#include "game/Game.h"

namespace game {

class LocationsContainer : public Component {
    DESCRIBED(LocationsContainer)

    struct LocationPose {
        DESCRIBED(LocationPose)
        Vec3 LocalPosition{0}, LocalEuler{0};
    };

    Vec3 GetWorldLocation(int index) const { return GetObject().PointToWorld(Locations.at(index).LocalPosition); }
    Quat GetWorldRotation(int index) const {
        return GetObject().Rotation() * FromEuler(Locations.at(index).LocalEuler);
    }
    // The fewest and the most poses that it may have.
    virtual Vec2i PointsCountRange() const { return {0, std::numeric_limits<int>::max()}; }

    void Validate(Validation& validation) override;

    std::vector<LocationPose> Locations;
};

} // namespace game
