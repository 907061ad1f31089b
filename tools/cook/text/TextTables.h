// Joins the authored text files into the one translation table that the game loads.
#pragma once

#include <filesystem>
#include <string>

namespace engine {

// Each .csv file below the folder has the header "key;data;note" and the codes of the languages that it brings; empty
// lines and lines that begin with "//" are left out. The table has the languages of all files, Arabic in its joined
// forms, and as its notes the file and line of each row, for the content check. Throws std::runtime_error with file and
// line for a wrong header or cell count and a repeated key.
std::string JoinTextTables(const std::filesystem::path& folder);

// The step of the content build: content/text becomes the built-in text "Translations".
void CookTexts(const std::filesystem::path& content, const std::filesystem::path& cooked);

} // namespace engine
