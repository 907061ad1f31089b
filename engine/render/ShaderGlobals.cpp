/*
 * Keeps one property block and one table of keywords for the whole process.
 */
#include "engine/render/ShaderGlobals.h"

#include <map>

namespace engine {
namespace {

PropertyBlock s_Properties;
std::map<std::string, bool, std::less<>> s_Keywords; // those that are off stay, so switching allocates nothing

} // namespace

PropertyBlock& ShaderGlobals::Properties() {
    return s_Properties;
}

void ShaderGlobals::SetKeyword(std::string_view keyword, bool on) {
    // The table's std::less<> lets a string_view be looked up without building a string.
    if (const auto known = s_Keywords.find(keyword); known != s_Keywords.end())
        known->second = on;
    else
        s_Keywords.emplace(keyword, on);
}

// A keyword that was never set counts as off.
bool ShaderGlobals::HasKeyword(std::string_view keyword) {
    const auto known = s_Keywords.find(keyword);
    return known != s_Keywords.end() && known->second;
}

// Forgets the keywords too, so the next SetKeyword of each inserts it anew.
void ShaderGlobals::Reset() {
    s_Properties.Clear();
    s_Keywords.clear();
}

} // namespace engine
