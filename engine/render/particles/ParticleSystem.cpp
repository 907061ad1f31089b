/*
 * Simulates particles in world space and turns them into triangles for each view that needs them.
 * OnEnable makes the mesh that AddTo later fills, and may start the emission. Each late frame ages
 * and moves what is in m_Particles, drops what has expired and then, while the system plays, adds
 * new particles along the way that the object came. Bursts, direct calls of Emit and the rates all
 * end in Spawn, which keeps the limit on their number.
 */
#include "engine/render/particles/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/render/Mesh.h"
#include "engine/render/device/ViewBuilder.h"

namespace engine {
namespace {

constexpr float k_Gravity = 9.81f;
constexpr float k_TeleportSpeed = 120; // m/s; what moves faster was put there, and leaves no trail

// Evenly spread over the cap of a ball, so many degrees around the axis.
Vec3 RandomDirection(const Vec3& axis, float degrees) {
    // Equal steps along the axis cut equal areas from a ball, so an evenly drawn cosine keeps
    // directions from crowding around the axis. 0 degrees gives the axis alone, 180 the whole
    // ball.
    const float along = Random::Range(std::cos(degrees * k_DegreesToRadians), 1.0f);
    // The max keeps a rounding error from putting a negative number under the root.
    const float around = Random::Range(0.0f, 2 * k_Pi), aside = std::sqrt(std::max(0.0f, 1 - along * along));
    return FromToRotation(k_Forward, axis) * Vec3(aside * std::cos(around), aside * std::sin(around), along);
}

Vec3 RandomPointIn(const Vec3& box) {
    return box * (Vec3{Random::Value(), Random::Value(), Random::Value()} - 0.5f);
}

void AddPuff(Mesh& mesh, const Particle& particle, float size, const Color& color, const Quat& eye) {
    const Quat facing = eye * AngleAxis(particle.turn, k_Forward);
    // Towards the eye, so that the ground cuts less of it off.
    const Vec3 middle = particle.position - eye * k_Forward * (0.6f * size);
    // Counts on one blend for each vertex: their number is then the index of the next vertex.
    const auto first = std::uint32_t(mesh.Blends().size());
    for (const Vec2& uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
        mesh.AddVertex(middle + facing * Vec3((uv - 0.5f) * size, 0), k_Up, {uv, color});
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first, first + 2, first + 3);
}

void AddStreak(Mesh& mesh, const Particle& particle, float size, const Color& color, const Quat& eye) {
    constexpr float k_HalfWidth = 0.022f; // of its length
    const Vec3 heading = Normalized(particle.velocity);
    // At right angles to both the view and the flight, so that the sliver turns its width to the
    // eye. A size of 2 makes its front 0.088 wide.
    const Vec3 aside = Normalized(Cross(eye * k_Forward, heading)) * (k_HalfWidth * size);
    const auto left = mesh.AddVertex(particle.position - aside, k_Up, {Vec2(0.5f), color});
    const auto tail = mesh.AddVertex(particle.position - heading * size, k_Up, {Vec2(0.5f), color});
    const auto right = mesh.AddVertex(particle.position + aside, k_Up, {Vec2(0.5f), color});
    mesh.AddTriangle(left, tail, right);
}

void AddRing(Mesh& mesh, const Particle& particle, float size, const Color& color) {
    constexpr std::uint32_t k_Corners = 8;
    const auto first = std::uint32_t(mesh.Blends().size());
    for (std::uint32_t i = 0; i < k_Corners; ++i) {
        const Vec3 out = AngleAxis(particle.turn + 360.0f * i / k_Corners, k_Up) * k_Forward * (size / 2);
        mesh.AddVertex(particle.position + out * 0.72f, k_Up, {Vec2(0.5f), color});
        mesh.AddVertex(particle.position + out, k_Up, {Vec2(0.5f), color});
    }
    for (std::uint32_t i = 0; i < k_Corners; ++i) {
        // Each corner has its inner vertex at an even offset and its outer one right after it. The
        // remainder closes the ring: corner 7 joins corner 0.
        const std::uint32_t here = first + 2 * i, next = first + 2 * ((i + 1) % k_Corners);
        mesh.AddTriangle(here, here + 1, next + 1);
        mesh.AddTriangle(here, next + 1, next);
    }
}

// An octahedron.
void AddChunk(Mesh& mesh, const Particle& particle, float size, const Color& color) {
    // Two angles that grow at different rates make it tumble instead of spinning about one axis.
    const Mat3 axes = glm::mat3_cast(FromEuler(particle.turn, 1.7f * particle.turn, 0));
    const VertexBlend blend{Vec2(0.5f), color};
    for (int face = 0; face < 8; ++face) {
        // The three bits of face choose the signs: 5 is binary 101 and gives (-1, 1, -1).
        const Vec3 side(face & 1 ? -1 : 1, face & 2 ? -1 : 1, face & 4 ? -1 : 1);
        const Vec3 normal = Normalized(axes * side + 2.0f * k_Up); // leaning up: no face of a speck is black
        std::array<std::uint32_t, 3> corners;
        for (int axis = 0; axis < 3; ++axis)
            corners[axis] = mesh.AddVertex(particle.position + axes[axis] * (side[axis] * size / 2), normal, blend);
        // An odd number of negative signs mirrors the triangle and so reverses its winding. The
        // swap restores it, so that culling treats all eight faces alike.
        if (side.x * side.y * side.z < 0)
            std::swap(corners[0], corners[1]);
        mesh.AddTriangle(corners[0], corners[1], corners[2]);
    }
}

// The figures are the vertices and triangles that one particle adds in the functions above, and
// have to follow any change there.
std::unique_ptr<Mesh> MeshFor(ParticleShape shape, size_t particles) {
    auto mesh = std::make_unique<Mesh>();
    switch (shape) {
    case ParticleShape::Puff:
        mesh->Reserve(4 * particles, 2 * particles);
        break;
    case ParticleShape::Chunk:
        mesh->Reserve(24 * particles, 8 * particles);
        break;
    case ParticleShape::Streak:
        mesh->Reserve(3 * particles, particles);
        break;
    case ParticleShape::Ring:
        mesh->Reserve(16 * particles, 16 * particles);
        break;
    }
    return mesh;
}

} // namespace

DESCRIBE(ParticleSystem) {
    BASE(Drawable);
    FIELD(playOnEnable);
    FIELD(emissionEnabled);
    FIELD(rateOverTime);
    FIELD(rateOverDistance);
    FIELD(burst);
    FIELD(maxParticles);
    FIELD(radius);
    FIELD(box);
    FIELD(direction);
    FIELD(spread);
    FIELD(startLifetime);
    FIELD(startSpeed);
    FIELD(startSize);
    FIELD(startColor);
    FIELD(inheritVelocity);
    FIELD(gravity);
    FIELD(drag);
    FIELD(spin);
    FIELD(sizeOverLife);
    FIELD(alphaOverLife);
    FIELD(shape);
    OPERATION(Play);
    OPERATION(Stop);
    OPERATION(Emit);
    OPERATION(IsPlaying);
    OPERATION(ParticleCount);
}

ParticleSystem::ParticleSystem() {
    castShadows = false;
}

// Stands here because the header only declares Mesh, and unique_ptr needs the whole type to delete
// it.
ParticleSystem::~ParticleSystem() = default;

template <class Action>
void ParticleSystem::ForSelfAnd(Children children, const Action& action) {
    action(*this);
    // A system without child objects is spared the search. The comparison below keeps the action
    // from running twice on this one if the search returns it too.
    if (children == Children::Included && !GetObject().Children().empty())
        for (const Ref<ParticleSystem>& system : GetObject().FindAllInChildren<ParticleSystem>())
            if (system != this)
                action(*system);
}

void ParticleSystem::Play(Children children) {
    ForSelfAnd(children, [](ParticleSystem& system) {
        // The exchange lets a system that already plays go on undisturbed, without a second burst.
        if (!system.IsActiveAndEnabled() || std::exchange(system.m_IsPlaying, true))
            return;
        // The way that the object made while the system was stopped must not be filled with
        // particles.
        system.m_LastPosition.reset();
        if (system.emissionEnabled)
            system.Emit(system.burst);
    });
}

void ParticleSystem::Stop(Children children) {
    ForSelfAnd(children, [](ParticleSystem& system) { system.m_IsPlaying = false; });
}

void ParticleSystem::Clear(Children children) {
    ForSelfAnd(children, [](ParticleSystem& system) { system.m_Particles.clear(); });
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; ++i)
        Spawn(GetObject().Position());
}

Bounds ParticleSystem::WorldBounds() const {
    Bounds bounds;
    for (const Particle& particle : m_Particles) {
        // The margin below covers what a shape reaches beyond its position: a streak's tail lies
        // one size behind, and a puff's middle is moved 0.6 of its size towards the eye.
        const float size = particle.size * sizeOverLife.Evaluate(particle.age / particle.lifetime);
        bounds.Include(Bounds::Around(particle.position, Vec3(2 * size)));
    }
    return bounds;
}

void ParticleSystem::AddTo(ViewBuilder& view) {
    const Bounds bounds = WorldBounds();
    if (!view.Needs(*this, bounds))
        return;
    // Filled anew for each view, since puffs and streaks depend on the eye's rotation.
    m_Mesh->Clear();
    for (const Particle& particle : m_Particles) {
        // Spawn admits no lifetime of 0 and Advance removes what has reached its end, so life
        // stays from 0 to just below 1.
        const float life = particle.age / particle.lifetime, size = particle.size * sizeOverLife.Evaluate(life);
        const Color color = particle.color.WithAlpha(Clamp01(particle.color.a * alphaOverLife.Evaluate(life)));
        switch (shape) {
        case ParticleShape::Puff:
            AddPuff(*m_Mesh, particle, size, color, view.From().rotation);
            break;
        case ParticleShape::Chunk:
            AddChunk(*m_Mesh, particle, size, color);
            break;
        case ParticleShape::Streak:
            AddStreak(*m_Mesh, particle, size, color, view.From().rotation);
            break;
        case ParticleShape::Ring:
            AddRing(*m_Mesh, particle, size, color);
            break;
        }
    }
    // The vertices are in world space already, hence the identity matrix.
    view.Add(*this, Mat4(1), bounds, *m_Mesh);
}

void ParticleSystem::OnEnable() {
    Drawable::OnEnable();
    // A negative limit would become a huge size when converted, so it counts as 0.
    m_Particles.reserve(std::max(0, maxParticles));
    if (!m_Mesh)
        m_Mesh = MeshFor(shape, std::max(0, maxParticles));
    // Systems on child objects follow their own playOnEnable.
    if (playOnEnable)
        Play(Children::Untouched);
}

void ParticleSystem::OnDisable() {
    Drawable::OnDisable();
    // Reset so that Play, when the system is enabled again, starts afresh with a burst.
    m_IsPlaying = false;
    m_Particles.clear();
}

void ParticleSystem::OnLateFrame() {
    const float dt = Clock::FrameTime();
    // EmitAlongPath divides by the frame's time.
    if (dt <= 0)
        return;
    // Moves the old particles first, so that those born in this frame stay where they were spawned
    // until the next. It runs when stopped too, which lets the remaining ones live out.
    Advance(dt);
    if (m_IsPlaying)
        EmitAlongPath(dt);
}

void ParticleSystem::Advance(float dt) {
    // Floored at 0, so that strong drag stops a particle and cannot throw it back: a drag of 3
    // over 0.5 s would otherwise leave -0.5 of the velocity.
    const float kept = std::max(0.0f, 1 - drag * dt);
    for (Particle& particle : m_Particles) {
        particle.age += dt;
        particle.velocity = (particle.velocity - k_Up * (gravity * k_Gravity * dt)) * kept;
        particle.position += particle.velocity * dt;
        particle.turn += particle.spin * dt;
    }
    std::erase_if(m_Particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

// Spreads this frame's particles over the way that the object came, so that a fast one leaves no clumps.
void ParticleSystem::EmitAlongPath(float dt) {
    const Vec3 to = GetObject().Position();
    // In the first frame after Play there is no last position; the way is then 0 long and the
    // velocity 0.
    Vec3 from = std::exchange(m_LastPosition, to).value_or(to);
    // In a frame of 0.02 s, more than 2.4 m counts as a jump.
    if (Distance(from, to) > k_TeleportSpeed * dt)
        from = to;
    // Position and velocity are kept up to date before the check on emissionEnabled, so that
    // switching it on does not fill the way made in the meantime.
    m_Velocity = (to - from) / dt;

    const float due = rateOverTime * dt + rateOverDistance * Distance(from, to);
    if (!emissionEnabled || !(due > 0))
        return;
    // Bounds the loop below, however long the frame or the way was.
    m_Owed = std::min(m_Owed + due, float(maxParticles));
    while (m_Owed >= 1) {
        m_Owed -= 1;
        // What is still owed tells how far back a particle belongs. With 0.3 left over and 2.5
        // due, the two spawn at 1.8 / 2.5 = 0.72 and 0.8 / 2.5 = 0.32 of the way back, and 0.8 is
        // carried on. The next frame, with as much due, begins at 2.3 / 2.5 = 0.92, so the spacing
        // of 0.4 runs on across frames.
        Spawn(Lerp(to, from, m_Owed / due));
    }
}

void ParticleSystem::Spawn(const Vec3& place) {
    const float lifetime = startLifetime.Pick();
    // When the system is full the new particle is dropped; no older one makes room.
    if (ParticleCount() >= maxParticles || !(lifetime > 0))
        return;
    const Vec3 heading = RandomDirection(GetObject().Rotation() * direction, spread);
    const Vec3 offset = RandomDirection(k_Up, 180);
    const Vec3 middle = box == Vec3(0) ? place : place + GetObject().DirectionToWorld(RandomPointIn(box));
    // The cube root spreads the points evenly through the ball's volume: half the radius holds an
    // eighth of it, and a draw of 0.125 gives just 0.5.
    m_Particles.push_back({.position = middle + offset * (radius * std::cbrt(Random::Value())),
                           .velocity = heading * startSpeed.Pick() + m_Velocity * inheritVelocity,
                           .color = startColor.Pick(),
                           .size = startSize.Pick(),
                           .age = 0,
                           .lifetime = lifetime,
                           .turn = Random::Range(0.0f, 360.0f),
                           .spin = Random::Range(-spin, spin)});
}

} // namespace engine
