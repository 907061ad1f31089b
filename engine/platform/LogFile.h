// Keeps all that is logged in a file, for whoever has to find out later what went wrong.
#pragma once

#include "engine/core/Files.h"

namespace engine {

class LogFile {
public:
    static constexpr int k_KeptStarts = 5;

    // Begins "Log.txt" there, and keeps those of the last few starts as "Log.1.txt", "Log.2.txt" and so on.
    static void Open(const Path& folder);
    static void Close();
};

} // namespace engine
