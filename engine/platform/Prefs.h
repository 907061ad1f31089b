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
    static void SetFloat(std::string_view key, float value);
    static void SetString(std::string_view key, std::string value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);

    // Writes the file if anything has changed. False if the changes are not in it; the reason has been logged.
    static bool Flush();

    // For the application. A damaged file is reported and set aside, and the store starts empty. With a file
    // that can't be read, or in a folder that another game holds, it says so and never writes.
    static void Open(const Path& folder);
    static void Close(); // lets go of the folder
    static bool IsReadOnly();
    static Path File();
};

} // namespace engine
