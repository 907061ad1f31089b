// The format is a head of fixed length, an index with one line "SIZE PATH" for each file, and the files in that order.
#include "engine/content/bundles/Bundle.h"

#include "engine/core/Text.h"

namespace engine {

namespace {
constexpr std::string_view k_Magic = "bundle1 ";
// That makes 8 + 11 = 19 bytes, so the index begins at byte 19.
constexpr int64_t k_HeadSize = k_Magic.size() + 11; // the index's size in ten digits, and a line end
} // namespace

// Reads only the head and the index, and notes where each file lies; contents stay in the stream
// until Read.
Bundle::Bundle(ByteStream& stream, size_t readSize) : m_Stream(stream), m_ReadSize(readSize) {
    const std::string head = ReadBytes({0, k_HeadSize});
    if (!head.starts_with(k_Magic))
        throw std::runtime_error("this is no bundle");
    // A length that is no number becomes -1, which ReadBytes refuses as damage.
    const std::string index = ReadBytes({k_HeadSize, ParseInteger(head.substr(k_Magic.size())).value_or(-1)});
    // Files follow the index without gaps. With the index "3 a\n5 b\n", 8 bytes long, a starts at
    // 27 and b at 30.
    int64_t start = k_HeadSize + std::ssize(index);
    for (std::string_view line : Split(index, "\n")) {
        if (line.empty())
            continue;
        const size_t blank = line.find(' ');
        const int64_t size = ParseInteger(line.substr(0, blank)).value_or(-1);
        // Compared with what is left, as start + size could overflow.
        if (size < 0 || size > stream.Length() - start)
            throw std::runtime_error("the bundle is cut off or damaged");
        // Only the first blank divides the line, so a path may contain blanks.
        m_Files[std::string(line.substr(blank + 1))] = {start, size};
        start += size;
    }
}

std::vector<std::string> Bundle::Paths() const {
    std::vector<std::string> paths;
    for (const auto& [path, extent] : m_Files)
        paths.push_back(path);
    return paths;
}

std::string Bundle::Read(const std::string& path) {
    const Extent* extent = m_Files.Find(path);
    if (!extent)
        throw std::runtime_error("the bundle has no " + path);
    return ReadBytes(*extent);
}

// The extent is checked before memory is taken for it. The stream may give less than asked for, so
// reading goes on until the span is full, and 0 bytes before that is an error.
std::string Bundle::ReadBytes(Extent extent) {
    if (extent.size < 0 || extent.size > m_Stream.Length() - extent.start)
        throw std::runtime_error("the bundle is cut off or damaged");
    std::string bytes(extent.size, '\0');
    m_Stream.Seek(extent.start, SeekOrigin::Begin);
    for (std::span<char> rest = bytes; !rest.empty();) {
        const size_t count = m_Stream.Read(rest.first(std::min(rest.size(), m_ReadSize)));
        if (count == 0)
            throw std::runtime_error("the bundle can't be read");
        rest = rest.subspan(count);
    }
    return bytes;
}

// Both loops walk the same sorted map, which keeps the index in step with the contents. A path
// must hold no line end.
std::string Bundle::Pack(const std::map<std::string, std::string>& files) {
    std::string index;
    for (const auto& [path, bytes] : files)
        index += Format("{} {}\n", bytes.size(), path);
    std::string bundle = Format("{}{:D10}\n{}", k_Magic, index.size(), index);
    for (const auto& [path, bytes] : files)
        bundle += bytes;
    return bundle;
}

} // namespace engine
