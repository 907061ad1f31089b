// Properties and keywords that hold for all materials, until the run ends.
#pragma once

#include "engine/render/PropertyBlock.h"

namespace engine {

class ShaderGlobals {
public:
    static PropertyBlock& Properties();
    static void SetKeyword(std::string_view keyword, bool on);
    static bool HasKeyword(std::string_view keyword);

    static void Reset();
};

} // namespace engine
