/*
 * Round-trips a 2 by 2 preview through a written and read record, and checks the values for colour
 * and alpha come back unchanged even where alpha is 0.
 */
#include "game/foundation/SerializedTexture.h"

#include <gmock/gmock.h>

namespace test {

using namespace game;

TEST(SerializedTexture, KeepsEveryPixelThroughARecordAndReadsDamagedBytesAsNone) {
    SerializedTexture saved(64);
    EXPECT_FALSE(saved.GetPreview());
    saved.SaveToBytes({2, 2, {{1, 2, 3, 4}, {250, 6, 7, 0}, {9, 10, 11, 255}, {0, 14, 15, 16}}});

    std::optional<SerializedTexture> loaded = ReadRecord<SerializedTexture>(WriteRecord(saved));
    const std::span<const uint8_t> pixels = loaded->GetPreview()->Pixels();
    EXPECT_EQ(std::vector(pixels.begin(), pixels.end()),
              (std::vector<uint8_t>{1, 2, 3, 4, 250, 6, 7, 0, 9, 10, 11, 255, 0, 14, 15, 16}));

    // The stored bytes are forced to a length of 20, so the record itself still reads but yields
    // no preview.
    saved.EncodedPreviewTexture.resize(20);
    EXPECT_FALSE(ReadRecord<SerializedTexture>(WriteRecord(saved))->GetPreview());
}

} // namespace test
