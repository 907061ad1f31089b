/*
 * Fails when the content check returns anything but zero.
 */
#include "engine/scene/ContentCheck.h"
#include "tests/support/TestGame.h"

namespace test {

TEST(Content, PassesTheCheck) {
    TestGame game;
    EXPECT_EQ(ContentCheck::Run(), 0);
}

} // namespace test
