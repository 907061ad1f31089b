/*
 * Links each RunStatic into one chain as it is constructed; Reset walks it.
 */
#include "engine/core/PerRun.h"

#include <utility>

namespace engine {

static RunStatic* s_First = nullptr;

RunStatic::RunStatic(const char* owner, void (*reset)(RunStatic&))
    : m_Owner(owner), m_Reset(reset), m_Next(std::exchange(s_First, this)) {}

void RunStatic::Reset(const char* owner) {
    // Owners are told apart by address; null matches all.
    for (RunStatic* each = s_First; each; each = each->m_Next)
        if (!owner || owner == each->m_Owner)
            each->m_Reset(*each);
}

} // namespace engine
