/*
 * Sorts the words of a recipe line into options and points. The constructor stores the options and
 * remembers where the points begin; the Take methods then remove what they read, so that TakeRest,
 * called last, hands over the unknown ones. Points reads its words straight from the line, which
 * is held by reference and must outlive this object.
 */
#include "tools/cook/models/BlockLine.h"

namespace engine {

BlockLine::BlockLine(const RecipeLine& line) : m_Line(line) {
    // Stepping on before the test skips the colon too: in "box red size=1 : 0,0" the points begin
    // at word 4. Without a colon this ends at the line's size, and there are no points.
    while (m_FirstPoint < line.Size()) {
        const std::string& word = line.Word(m_FirstPoint++);
        if (word == ":")
            break;
        const size_t equals = word.find('=');
        // Only the first "=" splits, a flag gets an empty value, and the last of repeated keys
        // wins.
        m_Options[word.substr(0, equals)] = equals == std::string::npos ? "" : word.substr(equals + 1);
    }
}

std::optional<std::string> BlockLine::TakeWord(std::string_view key) {
    const auto option = m_Options.extract(std::string(key));
    return option ? std::optional(option.mapped()) : std::nullopt;
}

std::vector<float> BlockLine::TakeNumbers(std::string_view key, size_t fewest, size_t most) {
    const auto option = m_Options.find(key);
    // Callers read an empty result as a missing key, which holds as long as `fewest` is at least
    // 1.
    if (option == m_Options.end())
        return {};
    std::vector<float> numbers = m_Line.ToNumbers(option->second);
    if (numbers.size() < fewest || numbers.size() > most)
        m_Line.Fail("\"" + option->first + "\" has the wrong count of numbers");
    m_Options.erase(option);
    return numbers;
}

float BlockLine::TakeNumber(std::string_view key, float fallback) {
    const std::vector<float> numbers = TakeNumbers(key, 1, 1);
    return numbers.empty() ? fallback : numbers[0];
}

int BlockLine::TakeCount(std::string_view key, int fallback, int fewest, int most) {
    const float count = TakeNumber(key, float(fallback));
    // The fallback must lie in the range too. The test comes before the fraction is cut off: with
    // a most of 8, 7.9 gives 7 but 8.5 fails.
    if (count < float(fewest) || count > float(most))
        m_Line.Fail("\"" + std::string(key) + "\" must be from " + std::to_string(fewest) + " to " +
                    std::to_string(most));
    return int(count);
}

std::optional<Vec2> BlockLine::TakeVec2(std::string_view key) {
    const std::vector<float> numbers = TakeNumbers(key, 2, 2);
    return numbers.empty() ? std::nullopt : std::optional(Vec2(numbers[0], numbers[1]));
}

std::optional<Vec3> BlockLine::TakeVec3(std::string_view key) {
    const std::vector<float> numbers = TakeNumbers(key, 1, 3);
    if (numbers.empty())
        return std::nullopt;
    // TakeNumbers lets any count from one to three through, so two are refused here.
    if (numbers.size() == 2)
        m_Line.Fail("\"" + std::string(key) + "\" has the wrong count of numbers");
    return numbers.size() == 1 ? Vec3(numbers[0]) : Vec3(numbers[0], numbers[1], numbers[2]);
}

std::vector<std::vector<float>> BlockLine::Points(size_t fewestPoints, size_t fewest, size_t most) const {
    std::vector<std::vector<float>> points;
    for (size_t i = m_FirstPoint; i < m_Line.Size(); ++i) {
        std::vector<float> point = m_Line.ToNumbers(m_Line.Word(i));
        if (point.size() < fewest || point.size() > most)
            m_Line.Fail("the point \"" + m_Line.Word(i) + "\" has the wrong count of numbers");
        // Only neighbours are compared, so a list may end where it began, as the profile of a ring
        // does.
        if (!points.empty() && point == points.back())
            m_Line.Fail("the point \"" + m_Line.Word(i) + "\" stands twice in a row");
        points.push_back(std::move(point));
    }
    if (points.size() < fewestPoints)
        m_Line.Fail("a " + m_Line.Keyword() + " needs " + std::to_string(fewestPoints) + " points");
    return points;
}

} // namespace engine
