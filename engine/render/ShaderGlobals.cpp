#include "engine/render/ShaderGlobals.h"

#include <set>

namespace engine {
namespace {

PropertyBlock s_Properties;
std::set<std::string, std::less<>> s_Keywords;

} // namespace

PropertyBlock& ShaderGlobals::Properties() {
    return s_Properties;
}

void ShaderGlobals::SetKeyword(std::string_view keyword, bool on) {
    if (on)
        s_Keywords.emplace(keyword);
    else
        s_Keywords.erase(std::string(keyword));
}

bool ShaderGlobals::HasKeyword(std::string_view keyword) {
    return s_Keywords.contains(keyword);
}

void ShaderGlobals::Reset() {
    s_Properties.Clear();
    s_Keywords.clear();
}

} // namespace engine
