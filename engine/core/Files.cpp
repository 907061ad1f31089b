#include "engine/core/Files.h"

#include <algorithm>
#include <fcntl.h>
#include <system_error>
#include <unistd.h>

namespace engine {

namespace {

class OpenFile {
public:
    OpenFile(const Path& path, int flags) : m_Descriptor(::open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (m_Descriptor >= 0)
            ::close(m_Descriptor);
    }
    operator int() const { return m_Descriptor; }

private:
    int m_Descriptor;
};

void Write(const Path& path, std::string_view bytes, bool sync) {
    const auto require = [&](bool done) {
        if (!done)
            throw std::system_error(errno, std::generic_category(), "can't write " + path.string());
    };
    if (path.has_parent_path())
        std::filesystem::create_directories(path.parent_path());
    const OpenFile file(path, O_WRONLY | O_CREAT | O_TRUNC);
    require(file >= 0);
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        require(written >= 0 || errno == EINTR);
        bytes.remove_prefix(std::max<ssize_t>(written, 0));
    }
    require(!sync || ::fdatasync(file) == 0);
}

} // namespace

std::optional<std::string> ReadFile(const Path& path) {
    const OpenFile file(path, O_RDONLY);
    if (file < 0)
        return std::nullopt;
    std::string bytes;
    char buffer[65536];
    for (ssize_t count; (count = ::read(file, buffer, sizeof buffer)) != 0;) {
        if (count > 0)
            bytes.append(buffer, count);
        else if (errno != EINTR)
            return std::nullopt;
    }
    return bytes;
}

void WriteFile(const Path& path, std::string_view bytes) {
    Write(path, bytes, false);
}

void ReplaceFileSafely(const Path& path, std::string_view bytes) {
    const Path fresh = path.string() + ".new";
    Write(fresh, bytes, true);
    std::filesystem::rename(fresh, path);
}

std::vector<Path> FilesBelow(const Path& folder) {
    std::vector<Path> files;
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
        if (entry.is_regular_file())
            files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

} // namespace engine
