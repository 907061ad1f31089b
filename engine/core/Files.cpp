/*
 * Reads and writes whole files through POSIX descriptors and turns failures into
 * std::system_error. OpenFile closes its descriptor on every way out, also when Require throws.
 * Write serves both writers; the safe one puts its bytes under a temporary name, syncs them, and
 * only then renames. A FolderLock keeps a descriptor of its own open, because the lock lasts as
 * long as that does.
 */
#include "engine/core/Files.h"

#include <algorithm>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace engine {

namespace {

class OpenFile {
public:
    OpenFile(const Path& path, int flags) : m_Descriptor(::open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    // A copy would close the same descriptor twice.
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (m_Descriptor >= 0)
            ::close(m_Descriptor);
    }
    operator int() const { return m_Descriptor; }

private:
    int m_Descriptor;
};

void Require(bool done, const char* verb, const Path& path) {
    // errno is saved first, since building the message may change it. For the same reason callers
    // put no other call between the one that failed and this.
    if (const int cause = errno; !done)
        throw std::system_error(cause, std::generic_category(), std::string("can't ") + verb + " " + path.string());
}

void Write(const Path& path, std::string_view bytes, bool sync) {
    if (path.has_parent_path())
        std::filesystem::create_directories(path.parent_path());
    const OpenFile file(path, O_WRONLY | O_CREAT | O_TRUNC);
    Require(file >= 0, "write", path);
    // A call may take fewer bytes than offered: of 10 it may write 4, and the loop goes on with
    // the other 6. An interrupted call gives -1, which the max turns into 0, so the same bytes are
    // offered again.
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        Require(written >= 0 || errno == EINTR, "write", path);
        bytes.remove_prefix(std::max<ssize_t>(written, 0));
    }
    Require(!sync || ::fdatasync(file) == 0, "write", path);
}

} // namespace

std::optional<std::string> ReadFile(const Path& path) {
    try {
        return ReadFileIfPresent(path);
    } catch (const std::system_error&) {
        return std::nullopt;
    }
}

std::optional<std::string> ReadFileIfPresent(const Path& path) {
    const OpenFile file(path, O_RDONLY);
    if (file < 0 && errno == ENOENT)
        return std::nullopt;
    Require(file >= 0, "read", path);
    std::string bytes;
    char buffer[65536];
    for (ssize_t count; (count = ::read(file, buffer, sizeof buffer)) != 0;) {
        Require(count > 0 || errno == EINTR, "read", path);
        bytes.append(buffer, std::max<ssize_t>(count, 0));
    }
    return bytes;
}

void WriteFile(const Path& path, std::string_view bytes) {
    Write(path, bytes, false);
}

void ReplaceFileSafely(const Path& path, std::string_view bytes) {
    const Path fresh = path.string() + ".new";
    std::filesystem::remove(fresh); // a link there, in a folder from somebody else, would lead the bytes anywhere
    // Synced before the rename, or a crash could leave the path naming a file whose bytes never
    // reached the disk.
    Write(fresh, bytes, true);
    std::filesystem::rename(fresh, path);

    // The new name is an entry of the folder. Some file systems can't sync one, and say so with EINVAL.
    const Path parent = path.has_parent_path() ? path.parent_path() : ".";
    const OpenFile folder(parent, O_RDONLY | O_DIRECTORY);
    Require(folder >= 0 && (::fsync(folder) == 0 || errno == EINVAL), "sync", parent);
}

std::vector<Path> FilesBelow(const Path& folder) {
    std::vector<Path> files;
    std::error_code missing;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
        if (const std::string name = entry.path().filename();
            entry.is_regular_file() && !name.starts_with('.') && !name.starts_with('#') && !name.ends_with('~'))
            files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

FolderLock::FolderLock(const Path& folder) {
    std::filesystem::create_directories(folder);
    m_Descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    Require(m_Descriptor >= 0, "open", folder);
    // Any other failure is that of a file system without locks, which is no reason not to use it.
    if (::flock(m_Descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        ::close(m_Descriptor);
        // No destructor runs for an object whose constructor throws, hence the close by hand.
        throw FolderInUse("another game is running on " + folder.string());
    }
}

bool FolderLock::IsOn(const Path& folder) const {
    struct stat claimed{}, present{};
    // The descriptor stays with the claimed folder even when that is moved or deleted, so another
    // inode or device means that the path now leads elsewhere.
    return ::fstat(m_Descriptor, &claimed) == 0 && ::stat(folder.c_str(), &present) == 0 &&
           claimed.st_ino == present.st_ino && claimed.st_dev == present.st_dev;
}

FolderLock::~FolderLock() {
    ::close(m_Descriptor);
}

} // namespace engine
