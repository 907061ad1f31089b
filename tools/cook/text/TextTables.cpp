/*
 * Gathers the rows of all .csv files below a folder and writes them as one table. In each file the
 * first line that is neither empty nor a comment is the header, which tells the language of each
 * later cell. Write has to come after the last AddFile, since any file may bring a new language
 * column. Rows come out sorted by key, whatever the order of the files.
 */
#include "tools/cook/text/TextTables.h"

#include "engine/core/Files.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "tools/cook/text/ArabicShaping.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <span>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {

constexpr std::string_view k_Header = "key;data;note";
constexpr size_t k_FirstLanguageCell = 3;

// Copies the cells, because the header has to outlive the line buffer that the next read
// overwrites.
std::vector<std::string> Cells(std::string_view line) {
    const std::vector<std::string_view> cells = Split(line, ";");
    return {cells.begin(), cells.end()};
}

class JoinedTable {
public:
    void AddFile(const Path& path, const std::string& name) {
        std::ifstream file(path);
        std::vector<std::string> header;
        int number = 0;
        for (std::string line; std::getline(file, line);) {
            // Skipped lines are counted too, so the number matches what an editor shows.
            const std::string place = name + ":" + std::to_string(++number);
            if (number == 1 && line.starts_with("\xEF\xBB\xBF")) // spreadsheets begin with that, and end with this
                line.erase(0, 3);
            // Left in place, it would stick to the last language code or text, and a blank line
            // would not count as empty.
            if (line.ends_with('\r'))
                line.pop_back();
            if (line.empty() || line.starts_with("//"))
                continue;
            if (header.empty())
                header = ReadHeader(line, place);
            else
                AddRow(header, Cells(line), place);
        }
    }

    // A row's place goes where the authored note stood. A language that the row has no text for
    // still gets its empty cell, so all rows have the same number of cells.
    std::string Write() const {
        std::string table(k_Header);
        for (const std::string& language : m_Languages)
            table += ";" + language;
        for (const auto& [key, row] : m_Rows) {
            table += "\n" + key + ";" + row.data + ";" + row.place;
            for (const std::string& language : m_Languages)
                table += ";" + (row.texts.contains(language) ? ShapeArabic(row.texts.at(language)) : "");
        }
        return table;
    }

private:
    struct Row {
        std::string place;
        std::string data;
        std::map<std::string, std::string> texts;
    };

    // Returns the columns in this file's own order, while `m_Languages` collects the codes of all
    // files. The semicolon in the test demands a fourth column, so a header without languages is
    // refused.
    std::vector<std::string> ReadHeader(const std::string& line, const std::string& place) {
        if (!line.starts_with(std::string(k_Header) + ";"))
            throw std::runtime_error(place + ": the header must be key;data;note and the language codes");
        const std::vector<std::string> header = Cells(line);
        for (const std::string& language : std::span(header).subspan(k_FirstLanguageCell))
            AddOnce(m_Languages, language);
        return header;
    }

    void AddRow(const std::vector<std::string>& header, const std::vector<std::string>& cells,
                const std::string& place) {
        // Has to come before any cell is read: equal counts mean that there are at least four
        // cells and that each text has a language in the header.
        if (cells.size() != header.size())
            throw std::runtime_error(place + ": " + std::to_string(cells.size()) + " cells under a header of " +
                                     std::to_string(header.size()) + "; write =?= for a semicolon");
        // Keys are compared without the spaces around them, across all files. An existing row
        // stays untouched, so the message can name where the key was first seen.
        const auto [entry, isNew] = m_Rows.try_emplace(std::string(Trim(cells[0])), Row{place, cells[1], {}});
        if (!isNew)
            throw std::runtime_error(place + ": the key " + entry->first + " is already in " + entry->second.place);
        // Stored by language code and not by position, so files may order their languages
        // differently.
        for (size_t i = k_FirstLanguageCell; i < cells.size(); ++i)
            entry->second.texts[header[i]] = cells[i];
    }

    std::vector<std::string> m_Languages;
    std::map<std::string, Row> m_Rows;
};

} // namespace

std::string JoinTextTables(const std::filesystem::path& folder) {
    JoinedTable table;
    // Places are given relative to the folder, so the table doesn't depend on where the content
    // lies on a machine.
    for (const Path& file : FilesBelow(folder))
        if (file.extension() == ".csv")
            table.AddFile(file, "content/text" / file.lexically_relative(folder));
    return table.Write();
}

void CookTexts(const Path& content, const Path& cooked) {
    WriteFile(cooked / "shared/text/Translations.csv", JoinTextTables(content / "text"));
}

} // namespace engine
