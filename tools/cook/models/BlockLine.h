// One line of a model recipe, taken apart: "block colour key=value flag ... : point point ...".
#pragma once

#include "engine/maths/Maths.h"
#include "tools/cook/models/RecipeLine.h"

#include <map>
#include <optional>

namespace engine {

// Each option is taken once; what nobody took is left to be complained about.
class BlockLine {
public:
    explicit BlockLine(const RecipeLine& line);

    const RecipeLine& Source() const { return m_Line; }

    bool TakeFlag(std::string_view key) { return TakeWord(key).has_value(); }
    std::optional<std::string> TakeWord(std::string_view key); // empty for a flag
    // None, or from `fewest` to `most` numbers.
    std::vector<float> TakeNumbers(std::string_view key, size_t fewest, size_t most);
    float TakeNumber(std::string_view key, float fallback);
    int TakeCount(std::string_view key, int fallback, int fewest, int most);
    std::optional<Vec2> TakeVec2(std::string_view key);
    // One number stands for all three.
    std::optional<Vec3> TakeVec3(std::string_view key);
    std::map<std::string, std::string, std::less<>> TakeRest() { return std::move(m_Options); }

    // At least `fewestPoints`, each of `fewest` to `most` numbers.
    std::vector<std::vector<float>> Points(size_t fewestPoints, size_t fewest, size_t most) const;

private:
    const RecipeLine& m_Line;
    std::map<std::string, std::string, std::less<>> m_Options;
    size_t m_FirstPoint = 2;
};

} // namespace engine
