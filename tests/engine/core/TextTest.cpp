/*
 * Compares formatted strings and UTF-8 conversions with their exact results.
 */
#include "engine/core/Text.h"
#include "engine/scene/Layers.h"

#include <gmock/gmock.h>

namespace engine {

TEST(Text, FormatsPlacesAndStyles) {
    // Covers edges such as 2.5 without decimals, which gives the even 2, -0.01, which loses its
    // minus once it rounds to zero, and {7}, which has no argument and stays as it is.
    const std::pair<std::string, std::string> cases[] = {
        {Format("{1} {0} {1}", "a", 2), "2 a 2"},
        {Format("{} {} {{}} {7}", true, Layer::Ground), "true Ground {} {7}"},
        {Format("{0:F2} {0:F0} {1:F1}", 2.5, -0.01), "2.50 2 0.0"},
        {Format("{0:0.##} {1:0.##} {2:0.0#} {3:00} {4:D3}", 59.94, 60.0, 1, 7, -5), "59.94 60 1.0 07 -005"},
        {Format("{} {} {}", 0.1f, 100000.0f, 638'000'000'000'000'001), "0.1 100000 638000000000000001"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);
}

TEST(Text, ConvertsUtf8AndReplacesWhatIsBroken) {
    EXPECT_EQ(ToCodePoints("aé日😀"), U"aé日😀");
    EXPECT_EQ(ToUtf8(U"aé日😀"), "aé日😀");
    // The literal is split because b would otherwise be read as another hex digit. The cut
    // sequence becomes one replacement and the stray byte another.
    EXPECT_EQ(ToCodePoints("a\xe6\x97"
                           "b\x80"),
              U"a\ufffdb\ufffd");
    // The first sequence encodes a surrogate, the second a value just past U+10FFFF.
    EXPECT_EQ(ToCodePoints("\xed\xa0\x80 \xf4\x90\x80\x80"), U"\ufffd \ufffd") << "which no JSON file may hold";
}

} // namespace engine
