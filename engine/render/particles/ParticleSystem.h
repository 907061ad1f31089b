// Emits particles at its object and moves them through the world until their life is over. They are drawn with its
// material, which should be a blended one.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/render/Drawable.h"
#include "engine/render/particles/Ranges.h"

namespace engine {

class Mesh;

enum class ParticleShape {
    Puff,   // a square that faces the camera: dust, smoke, mist
    Chunk,  // a tumbling solid: clods, gravel, drops
    Streak, // a thin line along its flight, as long as its size: rain
    Ring,   // lies level: where a drop has struck
};
DESCRIBE_ENUM(ParticleShape, Puff, Chunk, Streak, Ring)

enum class ParticleChildren { Included, Untouched };
DESCRIBE_ENUM(ParticleChildren, Included, Untouched)

struct Particle {
    Vec3 position, velocity;
    Color color;
    float size;          // metres across, at birth
    float age, lifetime; // seconds
    float turn, spin;    // degrees, and degrees a second
};

class ParticleSystem : public Drawable {
    DESCRIBED(ParticleSystem)

    using Children = ParticleChildren;

    ParticleSystem();
    ~ParticleSystem() override;

    void Play(Children children = Children::Included);
    // Ends the emission; the particles that there are live on.
    void Stop(Children children = Children::Included);
    // Removes the particles that there are.
    void Clear(Children children = Children::Included);
    // At once, whether it plays or not.
    void Emit(int count);

    bool IsPlaying() const { return m_IsPlaying; }
    int ParticleCount() const { return int(m_Particles.size()); }
    std::span<const Particle> Particles() const { return m_Particles; }

    Bounds WorldBounds() const override;
    void AddTo(ViewBuilder& view) override;

    // After everything that steers an emitter or moves its object.
    int ExecutionOrder() const override { return 20000; }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    bool playOnEnable = true;
    bool emissionEnabled = true;
    float rateOverTime = 0;     // particles a second
    float rateOverDistance = 0; // particles for each metre that the object moves
    int burst = 0;              // particles at once when it begins to play
    int maxParticles = 200;

    // Particles start within a ball and fly off within a cone.
    float radius = 0.1f;
    Vec3 box{0};           // the size of a box, in the object's space, over which the ball's middle is spread
    Vec3 direction = k_Up; // in the object's space
    float spread = 25;     // degrees from the direction
    FloatRange startLifetime = 1, startSpeed = 1, startSize = 1;
    ColorRange startColor;
    float inheritVelocity = 0; // the share of the object's own

    float gravity = 0; // the share of the earth's; below 0 they rise
    float drag = 0;    // the share of its speed that a particle loses in a second
    float spin = 0;    // at most, degrees a second
    // Factors, over the life from 0 to 1.
    Curve sizeOverLife = Curve::Line(0, 1, 1, 1), alphaOverLife = Curve::Line(0, 1, 1, 0);
    ParticleShape shape = ParticleShape::Puff;

private:
    template <class Action>
    void ForSelfAnd(Children children, const Action& action);
    void Advance(float dt);
    void EmitAlongPath(float dt);
    void Spawn(const Vec3& place);

    std::vector<Particle> m_Particles;
    std::unique_ptr<Mesh> m_Mesh;
    std::optional<Vec3> m_LastPosition;
    Vec3 m_Velocity{};
    float m_Owed = 0; // the part of a particle that the rates have added up to
    bool m_IsPlaying = false;
};

} // namespace engine
