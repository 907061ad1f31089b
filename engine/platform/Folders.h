// Where the game's files are.
#pragma once

#include "engine/core/Files.h"

namespace engine {

class Folders {
public:
    static const Path& SavedData(); // the user's data folder, unless an option has moved it
    static const Path& Cache();     // this and the next lie inside a data folder that has been moved
    static const Path& Desktop();   // empty if there is none
    static Path Shipped();          // read-only: the bundles
    static Path Program();          // the folder of the running program
    static Path Project();          // the sources, if the program stands in its build folder; otherwise empty

    // For the application. An empty path is the user's folder.
    static void SetSavedData(const Path& folder);
};

} // namespace engine
