// Whole files in and out.
#pragma once

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Path = std::filesystem::path;

// None if it can't be read, for whatever reason.
std::optional<std::string> ReadFile(const Path& path);
// None only if there is no such file; any other failure throws with its cause.
std::optional<std::string> ReadFileIfPresent(const Path& path);

// Both create the folders on the way and throw when they fail.
void WriteFile(const Path& path, std::string_view bytes);
// Whenever the process or the machine dies, the path holds either the old or the new bytes.
void ReplaceFileSafely(const Path& path, std::string_view bytes);

// All files below a folder, sorted, but for hidden ones and editors' copies ("Truck.json~", "#Truck.json#"). None if it
// doesn't exist.
std::vector<Path> FilesBelow(const Path& folder);

struct FolderInUse : std::runtime_error {
    using runtime_error::runtime_error;
};

// Claims a folder, which it creates, for as long as it and its process live. Throws FolderInUse if somebody else holds
// it.
class FolderLock {
public:
    explicit FolderLock(const Path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    // Whether the path still leads to the folder that was claimed.
    bool IsOn(const Path& folder) const;

private:
    int m_Descriptor;
};

} // namespace engine
