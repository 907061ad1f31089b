/*
 * Notes callbacks as "name.callback" in one list shared by all probes, then runs the hook of that
 * name, so whatever a hook sets off is listed after it.
 */
#include "tests/engine/scene/Probe.h"

namespace test {

namespace {
std::vector<std::string> s_Calls;
}

DESCRIBE(Probe) {
    BASE(Component);
    FIELD(order);
    FIELD(other);
    FIELD(asset);
    FIELD(wired);
    OPERATION(Note);
}

STARTUP_HOOK(Registration, [] { s_Calls.clear(); });

std::string Probe::TakeCalls() {
    return Join(std::exchange(s_Calls, {}), " ");
}

void Probe::Note(const std::string& what) {
    s_Calls.push_back(Name() + '.' + what);
    if (on.contains(what))
        on[what]();
}

} // namespace test
