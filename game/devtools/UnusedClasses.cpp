/*
 * Finds described components and assets that are named in no source but their own. Find reads the
 * sources into memory, collects the candidates from the lines that start with DESCRIBE(, then
 * strikes out those that a word elsewhere names. What is left is grouped by folder, and the
 * console command logs it. All candidates must be known before the striking starts, since a use
 * may stand in a file that was read before the description.
 */
#include "game/devtools/UnusedClasses.h"

#include "engine/console/Console.h"
#include "engine/platform/Folders.h"

namespace game {

namespace {

constexpr std::string_view k_Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
constexpr std::string_view k_Description = "DESCRIBE(";

struct SourceFile {
    // game/a/B.h and game/a/B.cpp both give game/a/B, so a class that is named in its own pair
    // isn't taken for used.
    Path stem; // of a class's pair of files
    std::string text;
};

// Other files, such as the list of includes that go upward, name classes without using them.
bool IsSource(const Path& file) {
    return file.extension() == ".h" || file.extension() == ".cpp" || file.extension() == ".json";
}

// Only these are made from content.
bool IsForContent(std::string_view className) {
    const TypeInfo* type = TypeInfo::Find(className);
    return type && type->CanCreate() && (type->IsA(Component::StaticType()) || type->IsA(Asset::StaticType()));
}

// To include or announce a class is not to use it.
bool IsUse(std::string_view line) {
    return !line.starts_with("#include") && !(line.starts_with("class ") && line.ends_with(";"));
}

// A class may be the only one that makes itself.
bool Makes(std::string_view line, std::string_view className) {
    return line.starts_with("ASSET_FILE(") || Contains(line, Format("Add<{}>", className));
}

} // namespace

UnusedClasses::List UnusedClasses::Find(const Path& project) {
    std::vector<SourceFile> sources;
    for (const char* folder : {"engine", "game", "tools", "content/data", "content/scenes", "content/templates"})
        for (const Path& file : FilesBelow(project / folder))
            if (IsSource(file))
                sources.push_back({file.lexically_relative(project).replace_extension(), ReadFile(file).value()});

    // std::less<> lets find take a string_view, without a new string for each word.
    std::map<std::string, Path, std::less<>> unused;
    for (const SourceFile& source : sources)
        for (const std::string_view line : Split(source.text, "\n"))
            if (line.starts_with(k_Description))
                if (const auto name = line.substr(k_Description.size(), line.find(')') - k_Description.size());
                    IsForContent(name))
                    unused.emplace(name, source.stem);

    for (const SourceFile& source : sources)
        for (std::string_view line : Split(source.text, "\n")) {
            // Cut before the words are read, so that a name in a comment is no use.
            line = line.substr(0, line.find("//"));
            size_t start = IsUse(line) ? line.find_first_of(k_Letters) : line.npos;
            while (start != line.npos) {
                // The last word of a line has no end to find, so npos becomes the line's size; the
                // next find_first_of then gives npos and ends the loop.
                const size_t end = std::min(line.find_first_not_of(k_Letters, start), line.size());
                const auto found = unused.find(line.substr(start, end - start));
                // Within its own files a class is struck out only by a line that Makes it, such as
                // one with Add<CameraPreview>.
                if (found != unused.end() && (found->second != source.stem || Makes(line, found->first)))
                    unused.erase(found);
                start = line.find_first_of(k_Letters, end);
            }
        }

    // The stem game/devtools/cameras/CameraPreview goes under game/devtools/cameras.
    List list;
    for (const auto& [name, stem] : unused)
        list[stem.parent_path()].insert(name);
    return list;
}

CONSOLE_COMMAND("UnusedClasses", "", "Lists the classes that no content and no other source uses.") {
    const Path project = Folders::Project();
    if (project.empty())
        return Log::Info("This program stands in no build folder, so its sources can't be searched.");
    Log::Info("No content and no other source uses these classes:");
    for (const auto& [folder, names] : UnusedClasses::Find(project))
        Log::Info("  {}: {}", folder, Join(names, ", "));
}

} // namespace game
