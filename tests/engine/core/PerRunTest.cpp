/*
 * Checks that values kept for one run fall back to their initial ones, either for one class or for
 * all together.
 */
#include "engine/core/PerRun.h"
#include "engine/core/Event.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

struct Owner {
    static inline PerRun<float, Owner> speed = -1, wanted = 5;
    static inline PerRun<Event<>, Owner> started;
    // Names no owner in its type, so resetting Owner passes it by although it is declared there.
    static inline PerRun<std::map<int, std::unique_ptr<int>>> others;
};

TEST(PerRun, BeginsAnewWithItsClassOrWithAll) {
    int heard = 0;
    Owner::speed = Owner::wanted;
    Owner::started.Subscribe([&] { ++heard; });
    Owner::others[1];

    RunStatic::ResetAllOf<Owner>();
    Owner::started.Raise();
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(Owner::speed, -1);
    EXPECT_EQ(Owner::others.size(), 1u);

    RunStatic::ResetAll();
    EXPECT_TRUE(Owner::others.empty());
}

} // namespace
} // namespace engine
