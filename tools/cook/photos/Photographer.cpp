/*
 * Draws a shape twice on the CPU, once from the eye and once from the sun, and colours each sample
 * of the first view by asking the second whether something stands in the light. Sight serves both
 * views: its constructor settles the projection and then draws the faces, and its queries read the
 * finished samples. TakePhoto prepares a sunny and a shaded colour for each face, picks one per
 * sample, and halves the oversized picture down to the size of the shot.
 */
#include "tools/cook/photos/Photographer.h"

#include "engine/maths/Bounds.h"

namespace engine {

namespace {

constexpr float k_Margin = 1.08f;    // of a framed shape
constexpr float k_SunDistance = 20;  // in sizes of the shape: far enough for parallel rays
constexpr int k_ShadowMapSize = 512; // texels
constexpr float k_ShadowOffset = 2;  // texels off the face, so that it doesn't shade itself
constexpr int k_LargestFine = 400;   // pixels; up to this height a photo takes 16 samples for each, above it 4
constexpr float k_Sheen = 0.022f;    // so that a black tyre reads on a dark plate
constexpr Vec3 k_Sun{1.05f, 0.95f, 0.8f}, k_Sky{0.5f, 0.54f, 0.6f}, k_Bounce{0.36f, 0.31f, 0.27f};

// What an eye sees of a shape: the nearest face at each sample.
class Sight {
public:
    Sight(const Shape& shape, Vec3 eye, Vec3 aim, Vec3 up, float lens, Vec2i size)
        : m_Eye(eye), m_ToWorld(glm::mat3_cast(LookRotation(aim - eye, up))), m_ToView(glm::transpose(m_ToWorld)),
          m_Size(size), m_Samples(size_t(size.x) * size.y) {
        // Frame projects with the zoom of 1 and the shift of 0 that the members start with, so it
        // must run before either is set. With a lens, half the height spans half the angle: 90
        // degrees over 512 samples give a zoom of 256.
        if (lens > 0)
            m_Zoom = float(size.y) / 2 / std::tan(lens / 2 * k_DegreesToRadians);
        else
            Frame(shape);
        m_Shift += Vec2(size) / 2.0f;
        for (size_t i = 0; i < shape.faces.size(); ++i)
            if (Dot(shape.faces[i].Cross(), eye - shape.faces[i].corners[0]) > 0)
                Draw(shape.faces[i], int(i));
    }

    int FaceAt(int x, int y) const { return m_Samples[y * m_Size.x + x].face; } // -1 for none
    // Undoes Project for the middle of a sample. It divides by nearness, so the sample must have a
    // face; an empty one holds 0.
    Vec3 PointAt(int x, int y) const {
        const Vec2 slope = (Vec2(x, y) + 0.5f - m_Shift) / m_Zoom;
        return m_Eye + m_ToWorld * Vec3(slope, 1) / m_Samples[y * m_Size.x + x].nearness;
    }
    bool Hides(Vec3 point) const {
        const Vec3 at = Project(point);
        const Vec2i cell = glm::clamp(Vec2i(at), Vec2i(0), m_Size - 1);
        return m_Samples[cell.y * m_Size.x + cell.x].nearness > at.z;
    }
    float SampleWidthAt(Vec3 point) const { return Distance(point, m_Eye) / m_Zoom; }

private:
    struct Sample {
        float nearness = 0; // 1 / depth, which runs evenly across the picture
        int face = -1;
    };

    Vec3 Project(Vec3 point) const {
        const Vec3 view = m_ToView * (point - m_Eye);
        return {Vec2(view) / view.z * m_Zoom + m_Shift, 1 / view.z};
    }

    void Frame(const Shape& shape) {
        Bounds seen;
        for (const Face& face : shape.faces)
            for (const Vec3& corner : face.corners)
                seen.Include(Project(corner));
        const Vec2 zooms = Vec2(m_Size) / (Vec2(seen.max - seen.min) * k_Margin);
        m_Zoom = std::min(zooms.x, zooms.y);
        m_Shift = -Vec2(seen.min + seen.max) / 2.0f * m_Zoom;
    }

    void Draw(const Face& face, int index) {
        const Vec3 a = Project(face.corners[0]), b = Project(face.corners[1]), c = Project(face.corners[2]);
        const Vec3 normal = Cross(b - a, c - a);
        // A face seen edge-on has almost no area here, and the gradient would divide by it. A face
        // with a corner behind the eye is left out whole, not clipped.
        if (std::abs(normal.z) < 1e-4f || std::min({a.z, b.z, c.z}) <= 0)
            return;
        const Vec2 gradient = -Vec2(normal) / normal.z;
        // The first sample whose middle is at or past a position: 2.3 gives 2, with its middle at
        // 2.5, and 2.6 gives 3. As the end of a loop it leaves a middle right on the far edge to
        // the neighbouring face.
        const auto firstSample = [](float from, int count) { return CeilToInt(Clamp(from - 0.5f, 0, float(count))); };
        const int top = firstSample(std::max({a.y, b.y, c.y}), m_Size.y);
        for (int y = firstSample(std::min({a.y, b.y, c.y}), m_Size.y); y < top; ++y) {
            const float line = float(y) + 0.5f;
            float left = k_Infinity, right = -k_Infinity;
            for (auto [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
                if (from.y > to.y)
                    std::swap(from, to); // so that two faces agree on the edge between them
                // The half-open range counts a corner on the line once and passes over level
                // edges, which would divide by 0.
                if (from.y <= line && line < to.y) {
                    const float x = from.x + (to.x - from.x) * (line - from.y) / (to.y - from.y);
                    left = std::min(left, x), right = std::max(right, x);
                }
            }
            for (int x = firstSample(left, m_Size.x), end = firstSample(right, m_Size.x); x < end; ++x) {
                const float nearness = a.z + gradient.x * (float(x) + 0.5f - a.x) + gradient.y * (line - a.y);
                if (Sample& sample = m_Samples[y * m_Size.x + x]; nearness > sample.nearness)
                    sample = {nearness, index};
            }
        }
    }

    Vec3 m_Eye;
    Mat3 m_ToWorld, m_ToView;
    Vec2i m_Size;
    float m_Zoom = 1; // samples for a slope of 1
    Vec2 m_Shift{0};
    std::vector<Sample> m_Samples;
};

PhotoData::Pixel Displayed(Vec3 linear) {
    const Vec3 shown = glm::round(glm::pow(glm::clamp(linear, 0.0f, 1.0f), Vec3(1 / 2.2f)) * 255.0f);
    return {uint8_t(shown.r), uint8_t(shown.g), uint8_t(shown.b), 255};
}

PhotoData::Pixel Lit(const Paint& paint, Vec3 normal, float sun) {
    const bool shines = paint.slot == ColorSlot::Glow || paint.slot == ColorSlot::Lamp;
    // Sky and bounce blend by tilt: only k_Sky for a face that looks up, only k_Bounce for one
    // that looks down, half of each for a wall. What shines ignores the sun, so its sunny and
    // shaded colours are equal.
    const Vec3 light = shines ? Vec3(1.2f) : k_Sun * sun + glm::mix(k_Bounce, k_Sky, 0.5f + normal.y / 2);
    const Vec3 color = (paint.color * paint.shade + k_Sheen) * light;
    // The curve flattens towards the top and reaches full white at a colour of 1.25.
    return Displayed(color * 1.25f / (1.0f + 0.45f * color)); // what is bright keeps its shading
}

// Measures from the rectangle that lies a radius inside the edges. With a radius of 10, the point
// (2, 2) is nearest to (10, 10), and 128 is more than 100, so it is cut off. The radius may be at
// most half the shorter side.
bool IsInsideCorners(Vec2 point, Vec2 size, float radius) {
    return LengthSquared(point - glm::clamp(point, Vec2(radius), size - radius)) <= Square(radius);
}

} // namespace

PhotoData TakePhoto(const Shape& shape, const Shot& shot) {
    Bounds bounds;
    for (const Face& face : shape.faces)
        for (const Vec3& corner : face.corners)
            bounds.Include(corner);
    const Vec3 middle = (bounds.min + bounds.max) / 2.0f, toSun = Normalized(shot.toSun);
    const float extent = Distance(bounds.min, bounds.max);

    // The longer side decides: 400 x 300 gets 4 x 4 samples a pixel, 500 x 300 gets 2 x 2.
    const int fineness = std::max(shot.size.x, shot.size.y) <= k_LargestFine ? 4 : 2;
    const Vec2i size = shot.size * fineness;
    const Vec3 aim = shot.lens > 0 ? shot.aim : middle;
    // With a lens, toEye is the way to the eye in the shape's own units; without one it is scaled
    // by the diagonal of the bounds.
    const Sight seen(shape, aim + shot.toEye * (shot.lens > 0 ? 1 : extent), aim, shot.up, shot.lens, size);
    const Sight sun(shape, middle + toSun * extent * k_SunDistance, middle, k_Up, 0, Vec2i(k_ShadowMapSize));

    struct Shading {
        PhotoData::Pixel sunny, shaded;
        Vec3 offset;
    };
    // In the order of shape.faces, for FaceAt gives an index into both.
    std::vector<Shading> shadings;
    for (const Face& face : shape.faces) {
        const Vec3 normal = glm::normalize(face.Cross());
        const float facing = std::max(Dot(normal, toSun), 0.0f);
        shadings.push_back({Lit(face.paint, normal, facing), Lit(face.paint, normal, facing * (1 - shot.shadows)),
                            normal * k_ShadowOffset * sun.SampleWidthAt(middle)});
    }

    const PhotoData::Pixel ground = shot.ground ? Displayed(*shot.ground) : PhotoData::Pixel{};
    PhotoData photo{size.x, size.y, std::vector<PhotoData::Pixel>(size_t(size.x) * size.y)};
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            if (shot.cornerRadius > 0 && !IsInsideCorners(Vec2(x, y) + 0.5f, size, shot.cornerRadius * float(fineness)))
                continue;
            PhotoData::Pixel& pixel = photo.pixels[y * size.x + x] = ground;
            if (const int face = seen.FaceAt(x, y); face >= 0) {
                const auto& [sunny, shaded, offset] = shadings[face];
                // Equal colours need no look at the sun's view, which spares faces turned away
                // from it and those that shine. The offset lifts the point off its own face first.
                pixel = sunny != shaded && sun.Hides(seen.PointAt(x, y) + offset) ? shaded : sunny;
            }
        }
    }
    // Each step halves the width, so the fineness has to be a power of two: 256 pixels start as
    // 1024 samples and pass through 512.
    while (photo.width > shot.size.x)
        photo = photo.Halved();
    return photo;
}

} // namespace engine
