/*
 * Keeps two lists of what falls due in game time, calls and destructions, which RunDue works
 * through. Cancelled and finished calls only lose their owner at first; RunDue erases them after
 * its loops, so indices hold while callbacks run.
 */
#include "engine/scene/DelayedCalls.h"

#include "engine/core/Clock.h"

namespace engine {

namespace {

struct Call {
    Ref<Component> owner; // none once the call is over
    double due;
    std::optional<float> period;
    Delegate<void()> call;
};

struct Destruction {
    Ref<Object> object;
    double due;
};

std::vector<Call> s_Calls;
std::vector<Destruction> s_Destructions;

} // namespace

void DelayedCalls::Add(Component& owner, float delay, std::optional<float> period, Delegate<void()> call) {
    s_Calls.push_back({&owner, Clock::ExactGameTime() + delay, period, std::move(call)});
}

void DelayedCalls::AddDestruction(Object& object, float delay) {
    s_Destructions.push_back({&object, Clock::ExactGameTime() + delay});
}

void DelayedCalls::Cancel(const Component& owner) {
    for (Call& call : s_Calls)
        if (call.owner == &owner)
            call.owner = nullptr;
}

// By index and on copies, because what is called may add to the lists.
void DelayedCalls::RunDue() {
    // One reading of the clock serves the whole pass.
    const double now = Clock::ExactGameTime();
    // The count is fixed beforehand: calls added during the pass wait for the next RunDue.
    for (size_t i = 0, count = s_Calls.size(); i < count; ++i) {
        if (!Clock::HasCome(s_Calls[i].due, now) || !s_Calls[i].owner)
            continue;
        // The entry is rescheduled or ended before the call runs, so a Cancel from inside the call
        // has the last word. A late repeating call isn't made up for: due at 10 with period 0.5,
        // run at 12, it is next due at 12.
        const Call due = s_Calls[i];
        if (due.period)
            s_Calls[i].due = std::max(due.due + *due.period, now);
        else
            s_Calls[i].owner = nullptr;
        if (!due.owner->IsDestroyed() && due.call)
            due.owner->Guarded("a delayed call", due.call);
    }
    // Here the size is read anew each time, so destructions added meanwhile are looked at in the
    // same pass.
    for (size_t i = 0; i < s_Destructions.size(); ++i)
        if (Clock::HasCome(s_Destructions[i].due, now) && s_Destructions[i].object)
            s_Destructions[i].object->Destroy();
    std::erase_if(s_Calls, [](const Call& call) { return !call.owner; });
    std::erase_if(s_Destructions, [](const Destruction& destruction) { return !destruction.object; });
}

void DelayedCalls::Clear() {
    s_Calls.clear();
    s_Destructions.clear();
}

} // namespace engine
