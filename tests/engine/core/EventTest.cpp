/*
 * Pins down what an event does when its subscribers change, also in the middle of a raise, and how
 * a Ref behaves once its entity is gone. Listeners add their letter to a shared string, so its
 * content shows who was called and in which order.
 */
#include "engine/core/Event.h"
#include "tests/support/AllocationCount.h"

#include <gmock/gmock.h>

namespace engine {

namespace {
struct Listener : Entity {
    Listener(std::string& calls, char letter) : calls(calls), letter(letter) {}
    void Hear() { calls += letter; }
    std::string& calls;
    char letter;
};
} // namespace

TEST(Event, KeepsDuplicatesAndUnsubscribesTheLast) {
    std::string calls;
    Listener a(calls, 'a'), b(calls, 'b'), stranger(calls, '?');
    Event<> event;
    for (Listener* listener : {&a, &b, &a, &b})
        event.Subscribe(listener, &Listener::Hear);
    // Of a, b, a, b this takes out the second a, which leaves a, b, b. The stranger was never
    // subscribed, and removing it changes nothing.
    event.Unsubscribe(&a, &Listener::Hear);
    event.Unsubscribe(&stranger, &Listener::Hear);

    const test::AllocationCount allocations;
    event.Raise();
    EXPECT_EQ(allocations.Get(), 0u);
    EXPECT_EQ(calls, "abb");
}

TEST(Event, ARaiseCallsThoseItBeganWithUnlessTheyAreGone) {
    std::string calls;
    Listener left(calls, 'l'), joined(calls, 'j');
    auto gone = std::make_unique<Listener>(calls, 'g');
    Event<> event;
    // The first raise still reaches left, skips the destroyed listener and leaves out joined; the
    // second finds joined alone.
    event.Subscribe([&] {
        event.Clear();
        event.Subscribe(&joined, &Listener::Hear);
        gone.reset();
    });
    event.Subscribe(&left, &Listener::Hear);
    event.Subscribe(gone.get(), &Listener::Hear);
    event.Raise();
    event.Raise();
    EXPECT_EQ(calls, "lj");
}

TEST(Ref, ReadsAsNoneButKeepsItsIdentityWhenItsPlaceIsReused) {
    auto first = std::make_unique<Entity>();
    const Ref<Entity> ref = first.get(), twin = ref;
    first.reset();
    Entity second;
    EXPECT_FALSE(ref);
    // Equality goes by identity, not by what the reference now yields.
    EXPECT_EQ(ref, twin);
    EXPECT_NE(ref, Ref(&second));
    EXPECT_THROW(ref->Identity(), std::runtime_error);
}

} // namespace engine
