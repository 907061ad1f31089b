// Names for files that travel between machines.
#pragma once

#include "engine/core/Files.h"

namespace engine {

// With "_" for every letter that any common file system refuses in a name.
std::string CleanedFileName(std::string_view text);
// The present moment in a pattern of strftime.
std::string LocalTimeText(const char* pattern);
std::string UtcTimeText(const char* pattern);

// Whether folder / name lies strictly inside the folder, whatever the folder is.
bool StaysInside(const Path& name);
// Sorted; neither looks deeper. None if the folder doesn't exist.
std::vector<Path> FilesIn(const Path& folder, std::string_view extension);
std::vector<Path> FoldersIn(const Path& folder);

} // namespace engine
