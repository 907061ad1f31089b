// A fresh folder that is deleted with all it holds.
#pragma once

#include "engine/core/Files.h"

#include <cstdlib>

namespace test {

class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string pattern = std::filesystem::temp_directory_path() / "haulage-XXXXXX";
        if (!::mkdtemp(pattern.data()))
            throw std::runtime_error("can't make " + pattern);
        path = pattern;
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    ~TemporaryFolder() { std::filesystem::remove_all(path); }

    engine::Path path;
};

} // namespace test
