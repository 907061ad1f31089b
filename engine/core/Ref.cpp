/*
 * Turns the use of an absent Ref into a runtime_error that names the target's class.
 */
#include "engine/core/Ref.h"

#include "engine/core/Text.h"

#include <stdexcept>

namespace engine {

void ThrowAbsent(const std::type_info& pointerType) {
    std::string name = ClassName(pointerType);
    name.pop_back(); // the star
    throw std::runtime_error("an absent " + name + " was used");
}

} // namespace engine
