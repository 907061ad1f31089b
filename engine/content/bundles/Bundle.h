// An archive of content files, read from a stream as they are asked for.
#pragma once

#include "engine/content/bundles/ByteStream.h"
#include "engine/core/OrderedMap.h"

#include <map>

namespace engine {

class Bundle {
public:
    static constexpr size_t k_DefaultReadSize = 1 << 20;

    // The stream must outlive the bundle; no single read asks it for more than readSize. Throws if it holds no bundle.
    explicit Bundle(ByteStream& stream, size_t readSize = k_DefaultReadSize);

    std::vector<std::string> Paths() const;
    std::string Read(const std::string& path); // throws if there is no such file

    // The bytes of a bundle with these files.
    static std::string Pack(const std::map<std::string, std::string>& files);

private:
    struct Extent {
        int64_t start = 0, size = 0;
    };
    std::string ReadBytes(Extent extent);

    ByteStream& m_Stream;
    size_t m_ReadSize;
    OrderedMap<std::string, Extent> m_Files;
};

} // namespace engine
