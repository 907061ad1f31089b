// The preference store: ints, floats and strings by key, held in memory and flushed to one file.
// A key that holds another type reads as missing.
#pragma once

#include "engine/core/Files.h"
#include "engine/core/Json.h"

namespace engine {

class Prefs {
public:
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetString(std::string_view key, std::string_view fallback = {});
    static Json Get(std::string_view key); // whatever it holds; null if missing

    static void SetInt(std::string_view key, int value);
    // Doesn't count as a change: the value gets into the file with the next one that does.
    static void SetIntInPassing(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetString(std::string_view key, std::string value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);

    // What kept the changes out of the file.
    enum class Trouble {
        None,
        DiskFull,
        Unreachable,      // the folder or the file can't be read or written
        HeldElsewhere,    // another game runs on the folder
        ChangedElsewhere, // one has saved there since this one has read the file
    };

    // Writes the file if anything has changed. False if the changes are not in it; the reason has been logged. The next
    // flush tries again, and takes a folder over that another game has left as it was.
    static bool Flush();
    // The same, but finds out in any case whether it can. A file that needs no change keeps its date.
    static Trouble TryToSave();
    // What the last failed flush met, once.
    static Trouble TakeTrouble();
    static bool IsSaved(); // all changes are in the file
    // Whether a damaged file has been set aside, once.
    static bool TakeDamagedFile();

    // For the application. A damaged file is reported and set aside, and the store starts empty. One that can't be read
    // is never written over.
    static void Open(const Path& folder);
    static void Close(); // lets go of the folder
    static Path File();
};

} // namespace engine
