/*
 * Renders small photos from recipe text and checks single pixels, the file format and the error
 * messages. Take parses the text and renders the one photo named Test/It, and At picks a pixel
 * from the row-major result.
 */
#include "tools/cook/photos/PhotoBook.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

// The model book is empty, so a recipe has to build its subject from blocks of its own, and any
// 'use' in it fails.
PhotoData Take(const std::string& recipes) {
    return PhotoBook({}, RecipeLine::Split(recipes, "photos.txt")).Take("Test/It");
}

PhotoData::Pixel At(const PhotoData& photo, int x, int y) {
    return photo.pixels[y * photo.width + x];
}

TEST(Photo, FramesTheModelUnmirroredWithTheNearestFacesInFrontAndSoftEdges) {
    // Seen from z = -9, the red box at x = -1 must appear on the left. The green box stands behind
    // the blue one and comes last in the recipe, so it stays hidden by depth and not by order.
    const PhotoData photo = Take("view test size=64,32 eye=0,0,-9\n"
                                 "= Test/It box ff0000 size=1 at=-1,0,0\n"
                                 "box 0000ff size=1 at=1,0,0\n"
                                 "box 00ff00 size=.5 at=1,.25,2\n");
    const auto [left, right] = std::pair(At(photo, 12, 16), At(photo, 52, 16));
    EXPECT_TRUE(left[0] > 100 && left[2] < 60 && left[3] == 255);
    EXPECT_TRUE(right[2] > 100 && right[1] < 60);
    // The gap between the boxes and the margin beside them stay fully transparent.
    EXPECT_EQ(At(photo, 32, 16)[3], 0);
    EXPECT_EQ(At(photo, 0, 16)[3], 0);
    EXPECT_TRUE(std::ranges::any_of(photo.pixels, [](const auto& pixel) { return pixel[3] > 0 && pixel[3] < 255; }));
}

TEST(Photo, ComesBackFromItsFileAndADamagedOneIsRefused) {
    const PhotoData photo = Take("view test size=300,20 disc=336699\n= Test/It blob ffffff size=1\n");
    const std::string bytes = photo.Write();
    EXPECT_EQ(PhotoData::Read(bytes).value().pixels, photo.pixels);
    // That is less than one byte for each of the 6000 pixels, which have four channels.
    EXPECT_LT(bytes.size(), photo.pixels.size());
    EXPECT_FALSE(PhotoData::Read(bytes.substr(0, bytes.size() - 1)));
    std::string wider = bytes;
    ++wider[4];
    EXPECT_FALSE(PhotoData::Read(wider));
}

TEST(Photo, NamesTheLineOfAMistake) {
    for (const char* mistake :
         {"\nview test lense=3", "\n= Test/It", "\n= Test/It use nothing", "\nview test size=0,9"})
        EXPECT_THAT([&] { Take(mistake); }, testing::ThrowsMessage<RecipeError>(testing::HasSubstr("photos.txt:2")));
}

} // namespace
} // namespace engine
