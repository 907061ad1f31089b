// The only source that includes the JSON library, which is heavy to compile.
#include "engine/core/Json.h"
#include "engine/core/Text.h"

#include <nlohmann/json.hpp>

namespace engine {

namespace {

// The library keeps no positions, so the iterator that feeds it counts the lines.
struct LineCountingIterator {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* position;
    // Shared by the copies of an iterator, so that they all count into the builder's place. Null
    // in the end iterator, which is only compared.
    int* line;
    bool afterLineEnd = false;

    const char& operator*() const { return *position; }
    bool operator==(const LineCountingIterator& other) const { return position == other.position; }
    // A line end counts one character late, because the library reads one character past a number.
    LineCountingIterator& operator++() {
        *line += afterLineEnd;
        // With a 1, a line end and a 2, the line is still 1 when the library has taken the line
        // end to finish the first number, and becomes 2 as it takes the next character.
        afterLineEnd = *position++ == '\n';
        return *this;
    }
};

} // namespace

// Turns the library's events into a tree. Put and Open hand their value to Place, which hangs it
// under the innermost open container or makes it the root, and Close steps back out.
class JsonBuilder : public nlohmann::json_sax<nlohmann::json> {
public:
    Json root;
    SourcePlace place;

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(int64_t value) override { return Put(value); }
    bool number_unsigned(uint64_t value) override { return Put(value); }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(Json::Object()); }
    bool start_array(size_t) override { return Open(Json::Array()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(std::string& key) override {
        m_Key = std::move(key);
        return true;
    }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) override {
        const std::string_view message = error.what();
        // Keeps only what follows the first colon and space of the library's message; the place
        // supplies the position.
        const size_t cause = message.find(": ");
        throw JsonError(place, cause == std::string_view::npos ? message : message.substr(cause + 2));
    }

private:
    static constexpr size_t k_DeepestNesting = 200; // whoever reads the value recurses

    Json& Place(Json value) {
        value.m_Source = place;
        // Taking the key also empties it, so the items of an array have none.
        value.m_Key = std::exchange(m_Key, {});
        return m_Open.empty() ? root = std::move(value) : m_Open.back()->m_Children.emplace_back(std::move(value));
    }
    bool Put(Json value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Json container) {
        // The 200th container still opens; one inside it throws.
        if (m_Open.size() == k_DeepestNesting)
            throw JsonError(place, "nested too deeply");
        m_Open.push_back(&Place(std::move(container)));
        return true;
    }
    bool Close() {
        m_Open.pop_back();
        return true;
    }

    // The containers around the current value, outermost first. The pointers hold because only the
    // innermost gets new children; the vector it lies in doesn't grow until it is closed.
    std::vector<Json*> m_Open;
    std::string m_Key;
};

Json Json::Parse(std::string_view text, std::string_view fileName) {
    JsonBuilder builder;
    builder.place = {KeepFileName(fileName), 1};
    const LineCountingIterator begin{text.data(), &builder.place.line}, end{text.data() + text.size(), nullptr};
    // The two flags make anything after the value an error and allow comments.
    nlohmann::json::sax_parse(begin, end, &builder, nlohmann::json::input_format_t::json, true, true);
    return std::move(builder.root);
}

} // namespace engine
