// Small aids for those who edit materials.
#pragma once

#include "game/Game.h"

namespace engine {
class Material;
} // namespace engine

namespace game {

enum class ShaderLightType { Soft, Hard, Overlay, Multiplied, Colorized, Reflection, UV, ReflectionProbe, Signs };
DESCRIBE_ENUM(ShaderLightType, Soft, Hard, Overlay, Multiplied, Colorized, Reflection, UV, ReflectionProbe, Signs)

class QFUtilities {
    DESCRIBED(QFUtilities)

    static std::string ConvertTime(int milliseconds); // "1:02:05", or "02:05" within the first hour of a day
    static void SetKeyword(Material& material, ShaderLightType newType); // its keyword on, those of the others off
    static void SetTargetKeyword(Material& material, const std::string& keyword, bool state);
};

} // namespace game
