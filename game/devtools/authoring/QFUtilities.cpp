/*
 * Formats times, and switches shader keywords in a material's list.
 */
#include "game/devtools/authoring/QFUtilities.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(QFUtilities) {
    OPERATION(ConvertTime);
    OPERATION(SetKeyword);
    OPERATION(SetTargetKeyword);
}

// Hours wrap after a day: 90061000 ms are 25 hours, 1 minute and 1 second, and give "1:01:01".
std::string QFUtilities::ConvertTime(int milliseconds) {
    const int seconds = milliseconds / 1000, hours = seconds / 3600 % 24;
    return (hours > 0 ? Format("{}:", hours) : "") + Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60);
}

void QFUtilities::SetKeyword(Material& material, ShaderLightType newType) {
    // Counts along with the list, whose order must therefore be that of ShaderLightType.
    int type = 0;
    for (const char* mode :
         {"SOFT", "HARD", "OVERLAY", "MULTIPLIED", "COLORIZED", "REFLECTION", "UV", "REFLECTION_PROBE", "SIGNS"})
        SetTargetKeyword(material, Format("QF_LIGHT_{}", mode), type++ == int(newType));
}

void QFUtilities::SetTargetKeyword(Material& material, const std::string& keyword, bool state) {
    // Erased even when it is to be set, so that a keyword never stands in the list twice.
    std::erase(material.keywords, keyword);
    if (state)
        material.keywords.push_back(keyword);
}

} // namespace game
