/*
 * Shrinks pictures and packs them as runs of equal pixels, with run lengths and colours in two
 * lists of the same size. Reading checks both lists against the size in the head before it unpacks
 * them, and that head can also be read alone.
 */
#include "engine/content/PhotoData.h"

#include "engine/content/PackedBytes.h"

#include <algorithm>
#include <numeric>

namespace engine {

namespace {

constexpr std::uint32_t k_Mark = 0x314f4850; // "PHO1"
constexpr int k_LongestSide = 8192;

// The limit on both sides keeps width times height within an int: 8192 * 8192 is 67108864.
std::optional<std::array<int, 2>> ReadHead(PackedReader& reader) {
    std::uint32_t mark = 0;
    std::array<int, 2> size{};
    const bool sound = reader.Value(mark) && mark == k_Mark && reader.Value(size) &&
                       std::ranges::all_of(size, [](int side) { return side > 0 && side <= k_LongestSide; });
    return sound ? std::optional(size) : std::nullopt;
}

} // namespace

PhotoData PhotoData::Halved() const {
    // Odd sides round up, so 5 becomes 3; the last row or column is then counted twice by the
    // clamps below.
    PhotoData half{(width + 1) / 2, (height + 1) / 2};
    half.pixels.reserve(std::size_t(half.width) * half.height);
    for (int y = 0; y < height; y += 2) {
        const Pixel *lower = &pixels[y * width], *upper = &pixels[std::min(y + 1, height - 1) * width];
        for (int x = 0; x < width; x += 2) {
            const int next = std::min(x + 1, width - 1);
            int red = 0, green = 0, blue = 0, alpha = 0;
            for (const Pixel* pixel : {lower + x, lower + next, upper + x, upper + next}) {
                const auto [r, g, b, a] = *pixel;
                // Colours are weighted by alpha, so clear pixels don't tint the mean. One pixel
                // with red 200 and alpha 255 beside three clear ones gives 51000 / 255 = 200, at
                // alpha 63.
                red += r * a, green += g * a, blue += b * a, alpha += a;
            }
            const auto mean = [alpha](int sum) { return std::uint8_t(alpha > 0 ? sum / alpha : 0); };
            half.pixels.push_back({mean(red), mean(green), mean(blue), std::uint8_t(alpha / 4)});
        }
    }
    // Blocks without any alpha came out black, so the outline needs its colours anew.
    half.Bleed();
    return half;
}

void PhotoData::Bleed() {
    // Acts only if exactly one of the two is clear. That one keeps alpha 0, so the colour spreads
    // no further than one pixel.
    const auto share = [](Pixel& a, Pixel& b) {
        if ((a[3] == 0) != (b[3] == 0))
            a[3] == 0 ? a = {b[0], b[1], b[2], 0} : b = {a[0], a[1], a[2], 0};
    };
    for (int y = 0, i = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x, ++i) {
            if (x > 0)
                share(pixels[i], pixels[i - 1]);
            if (y > 0)
                share(pixels[i], pixels[i - width]);
        }
    }
}

std::string PhotoData::Write() const {
    std::vector<std::uint8_t> lengths;
    std::vector<Pixel> colors;
    for (const Pixel& pixel : pixels) {
        // A length must fit a byte, so 300 equal pixels become runs of 255 and 45.
        if (colors.empty() || colors.back() != pixel || lengths.back() == UINT8_MAX) {
            colors.push_back(pixel);
            lengths.push_back(0);
        }
        ++lengths.back();
    }
    PackedWriter writer;
    writer.Value(k_Mark);
    writer.Value(std::array{width, height});
    writer.Values(lengths);
    writer.Values(colors);
    return writer.Take();
}

std::optional<PhotoData> PhotoData::Read(std::string_view bytes) {
    PackedReader reader(bytes);
    const std::optional<std::array<int, 2>> size = ReadHead(reader);
    std::vector<std::uint8_t> lengths;
    std::vector<Pixel> colors;
    if (!size || !reader.Values(lengths) || !reader.Values(colors) || !reader.AtEnd())
        return std::nullopt;
    PhotoData photo{(*size)[0], (*size)[1]};
    const std::size_t count = std::size_t(photo.width) * photo.height;
    // The start value makes the sum a size_t; it must match the size exactly, or the picture would
    // have missing or surplus pixels.
    if (lengths.size() != colors.size() || std::accumulate(lengths.begin(), lengths.end(), std::size_t(0)) != count)
        return std::nullopt;
    photo.pixels.reserve(count);
    for (std::size_t run = 0; run < lengths.size(); ++run)
        photo.pixels.insert(photo.pixels.end(), lengths[run], colors[run]);
    return photo;
}

std::optional<std::array<int, 2>> PhotoData::ReadSize(std::string_view bytes) {
    PackedReader reader(bytes);
    return ReadHead(reader);
}

} // namespace engine
