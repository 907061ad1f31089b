// A load somewhere on a vehicle, which its VariableCenterOfMass counts in.
#pragma once

#include "game/Game.h"

namespace game {

class IMassAffector {
public:
    virtual float GetMass() const = 0; // kg
    virtual Vec3 GetWorldCenterOfMass() const = 0;
    virtual Object& GetTransform() const = 0;

protected:
    ~IMassAffector() = default;
};

class MassAffector final : public Component, public IMassAffector {
    DESCRIBED(MassAffector)

    float GetMass() const override { return mass; }
    Vec3 GetWorldCenterOfMass() const override { return GetObject().Position(); }
    Object& GetTransform() const override { return GetObject(); }

    float mass = 100;
};

} // namespace game
