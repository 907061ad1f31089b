/*
 * Checks that an empty argument is refused where a folder is needed, yet accepted for the cloud
 * folder, where it switches the cloud off.
 */
#include "engine/platform/Options.h"

#include <gmock/gmock.h>

namespace test {

using engine::Options;

TEST(Options, AnEmptyFolderIsNotTheUsersOwn) {
    for (const char* option : {"--data", "--drive"})
        EXPECT_THROW(Options::Parse(std::array{option, ""}), std::runtime_error) << option;
    EXPECT_EQ(Options::Parse(std::array{"--data", "mine"}).dataFolder, "mine");
    EXPECT_EQ(Options::Parse(std::array{"--cloud", ""}).cloudFolder, ""); // no cloud
}

} // namespace test
