// A source of input in the scene, and the ways in which the answers of all sources of one kind are combined.
#pragma once

#include "game/Game.h"

namespace game {

// Providers enter the shared list on creation and leave it on destruction. The queries walk that
// list and skip those that aren't of the requested Source.
class InputProvider : public Component {
    DESCRIBED(InputProvider)

    static int InstanceCount() { return int(Instances.size()); }

    // The sum isn't limited: 0.7 and 0.6 give 1.3. Without a source it is 0.
    template <class Source>
    static float Sum(float (Source::*query)() const) {
        float sum = 0;
        for (const Ref<InputProvider>& provider : Instances)
            if (const auto* source = dynamic_cast<const Source*>(provider.Get()))
                sum += (source->*query)();
        return sum;
    }

    // Stops at the first source that says yes, so later ones aren't asked.
    template <class Source>
    static bool Any(bool (Source::*query)() const) {
        for (const Ref<InputProvider>& provider : Instances)
            if (const auto* source = dynamic_cast<const Source*>(provider.Get()); source && (source->*query)())
                return true;
        return false;
    }

    // The given value is the lower bound, and the answer when no source exceeds it.
    template <class Source>
    static int Largest(int (Source::*query)() const, int largest) {
        for (const Ref<InputProvider>& provider : Instances)
            if (const auto* source = dynamic_cast<const Source*>(provider.Get()))
                largest = std::max(largest, (source->*query)());
        return largest;
    }

    // A derived class that overrides this or OnDestroy must call the base, or the list goes wrong.
    void OnCreate() override { Instances.push_back(this); }
    void OnDestroy() override { std::erase(Instances, this); }

    static inline PerRun<std::vector<Ref<InputProvider>>> Instances;

protected:
    InputProvider() = default;
};

} // namespace game
