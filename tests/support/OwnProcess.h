// Tests with a window run in a process of their own: SDL shuts down the EGL display that headless pictures keep.
#pragma once

#include <gtest/gtest.h>

namespace test {

inline void ExpectToPassAlone(void (*test)()) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT((test(), _exit(testing::Test::HasFailure())), testing::ExitedWithCode(0), "");
}

} // namespace test
