// The physics service: its settings, and the stages that the frame calls. Queries are in PhysicsQuery.h.
#pragma once

#include "engine/maths/Maths.h"

namespace engine {

class Collider;
class LayerMatrix;

enum class PhysicsMode {
    FixedStep,
    Scripted, // step callbacks go on, but nothing is simulated and forces are dropped
};

class Physics {
public:
    static PhysicsMode Mode();
    static void SetMode(PhysicsMode mode);
    static Vec3 Gravity();
    static void SetGravity(const Vec3& gravity);
    // Into how many parts the solver cuts a step; 4 unless set.
    static void SetInnerSteps(int count);

    static LayerMatrix& Layers();
    // The two neither collide nor trigger, for as long as both exist.
    static void IgnoreCollision(const Collider& one, const Collider& other, bool ignore = true);

    // For the application.
    static void Start();
    static void Stop();
    // Before step callbacks: the objects of interpolated bodies go back to their true poses.
    static void BeginStep();
    // Simulates, then tells of triggers and collisions.
    static void Simulate(float seconds);
    // Before frame callbacks: those objects go to this share of the way from the step before the last to the last.
    static void Interpolate(float fraction);
};

} // namespace engine
