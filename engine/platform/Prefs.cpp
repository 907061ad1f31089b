// The file is JSON with one entry a line: "key": {"int": 3}.
#include "engine/platform/Prefs.h"

#include "engine/core/Log.h"

#include <map>
#include <set>

namespace engine {

namespace {

using Value = std::variant<int, float, std::string>;
// In the order of the alternatives of Value, since Save picks the name by the variant's index.
// ReadValue looks for the same three names.
constexpr std::string_view k_TypeNames[] = {"int", "float", "string"};

// The whole store, which Open replaces at once. Values are read and set in memory, isDirty says
// that there is something to write, and Save writes all of them together.
struct State {
    Path folder, file;
    std::map<std::string, Value, std::less<>> values;
    bool isDirty = false;
    std::unique_ptr<FolderLock> lock; // the right to write
    std::set<size_t> known;           // hashes of the file as this game found it and left it; none if it can't be read
    std::string damage;               // of a file that has yet to be set aside
    bool wasDamaged = false;          // and now lies aside
    Prefs::Trouble trouble = Prefs::Trouble::None;
    std::string reported; // the last failure, until something is saved again
} s_State;

struct SavedElsewhere : std::runtime_error {
    using runtime_error::runtime_error;
};

// Null also if the key holds another type, so an int read as a float gives the caller's fallback.
template <class T>
const T* Find(std::string_view key) {
    const auto found = s_State.values.find(key);
    return found == s_State.values.end() ? nullptr : std::get_if<T>(&found->second);
}

// Setting the value that is there already leaves the store clean and so causes no save. A value of
// another type replaces the old one, even 3.0 over 3.
template <class T>
void Set(std::string_view key, T value) {
    if (const T* old = Find<T>(key); old && *old == value)
        return;
    s_State.values.insert_or_assign(std::string(key), std::move(value));
    s_State.isDirty = true;
}

Json ToJsonValue(const Value& value) {
    return std::visit([](const auto& it) { return Json(it); }, value);
}

Value ReadValue(const Json& entry) {
    if (const Json* value = entry.Find("int"))
        return int(value->AsInteger());
    if (const Json* value = entry.Find("float"))
        return value->AsFloat();
    if (const Json* value = entry.Find("string"))
        return value->AsString();
    entry.Fail(Format("\"{}\" has no value", entry.Key()));
}

size_t HashOf(std::string_view bytes) {
    return std::hash<std::string_view>()(bytes);
}

Prefs::Trouble TroubleOf(const std::exception& failure) {
    if (dynamic_cast<const FolderInUse*>(&failure))
        return Prefs::Trouble::HeldElsewhere;
    if (dynamic_cast<const SavedElsewhere*>(&failure))
        return Prefs::Trouble::ChangedElsewhere;
    const auto* error = dynamic_cast<const std::system_error*>(&failure);
    const int cause = error ? error->code().value() : 0;
    return cause == ENOSPC || cause == EDQUOT || cause == EFBIG ? Prefs::Trouble::DiskFull
                                                                : Prefs::Trouble::Unreachable;
}

// Says it once, however often a save fails in the same way.
void Report(const std::exception& failure) {
    s_State.trouble = TroubleOf(failure);
    // The trouble is set each time; just the log line is spared. A successful save clears the
    // text, so the same failure is logged again after it.
    if (std::exchange(s_State.reported, failure.what()) != failure.what())
        Log::Error("The preference store is not saved: {}", failure.what());
}

void SetAsideIfDamaged() {
    if (s_State.damage.empty())
        return;
    // Tries ".damaged", then ".damaged-2", ".damaged-3" and so on, to overwrite no earlier damaged
    // file. If the rename throws, the damage stays noted and the next claim tries again.
    Path aside = s_State.file.string() + ".damaged";
    for (int number = 2; std::filesystem::exists(aside); ++number)
        aside = Format("{}.damaged-{}", s_State.file, number);
    std::filesystem::rename(s_State.file, aside);
    s_State.wasDamaged = true;
    Log::Error("The preference store is damaged ({}); it is kept as {}", std::exchange(s_State.damage, ""), aside);
}

// A pipe or a device, in a folder from somebody else, might never end.
std::optional<std::string> ReadStore() {
    const auto status = std::filesystem::status(s_State.file);
    if (exists(status) && !is_regular_file(status))
        throw std::runtime_error(s_State.file.string() + " is no ordinary file");
    return ReadFileIfPresent(s_State.file);
}

// Makes sure that nobody else's changes are written over, and returns what is there. What keeps a folder alike on two
// computers takes no lock.
std::optional<std::string> ClaimFolder() {
    // The lock is held here until the checks have passed. If one throws, it is let go and the next
    // save has to take it anew.
    std::unique_ptr<FolderLock> lock = std::move(s_State.lock);
    if (!lock || !lock->IsOn(s_State.folder)) {
        lock.reset();
        lock = std::make_unique<FolderLock>(s_State.folder);
    }
    std::optional<std::string> present = ReadStore();
    // An empty set means that Open failed to read the file, so saving now would destroy contents
    // that were never loaded.
    if (present && s_State.known.empty())
        throw std::runtime_error("the file couldn't be read when the game began");
    if (present && !s_State.known.contains(HashOf(*present)))
        throw SavedElsewhere("another game has saved in " + s_State.folder.string());
    if (present)
        SetAsideIfDamaged();
    s_State.lock = std::move(lock);
    return present;
}

// For a file that needs no change: of two computers' saves the one with the newer date wins.
void TryToWriteBeside(std::string_view bytes) {
    const Path trial = s_State.file.string() + ".trial";
    ReplaceFileSafely(trial, bytes);
    std::filesystem::remove(trial);
}

void Save() {
    std::vector<std::string> lines;
    // The map is sorted by key, so equal values give equal bytes, which the comparison below
    // relies on.
    for (const auto& [key, value] : s_State.values)
        lines.push_back(
            Format("{}: {{\"{}\": {}}}", Json(key).Dump(), k_TypeNames[value.index()], ToJsonValue(value).Dump()));
    const std::string bytes = "{\n" + Join(lines, ",\n") + "\n}\n";
    try {
        const std::optional<std::string> present = ClaimFolder();
        // Noted before the write, which may fail after the file has changed. Earlier hashes stay,
        // so an old file left in place is recognized too.
        s_State.known.insert(HashOf(bytes));
        if (present && (!s_State.isDirty || present == bytes))
            TryToWriteBeside(bytes);
        else
            ReplaceFileSafely(s_State.file, bytes);
        s_State.isDirty = false;
        s_State.trouble = Prefs::Trouble::None;
        s_State.reported.clear();
    } catch (const std::exception& failure) {
        Report(failure);
    }
}

void Read(std::string_view text) try {
    const Json file = Json::Parse(text);
    for (const Json& entry : file.Members())
        s_State.values[entry.Key()] = ReadValue(entry);
} catch (const JsonError& error) {
    // An error halfway would leave some of the entries, so all are dropped. The damage is just
    // noted here; SetAsideIfDamaged moves the file.
    s_State.values.clear();
    s_State.damage = error.what();
}

} // namespace

int Prefs::GetInt(std::string_view key, int fallback) {
    const int* value = Find<int>(key);
    return value ? *value : fallback;
}

float Prefs::GetFloat(std::string_view key, float fallback) {
    const float* value = Find<float>(key);
    return value ? *value : fallback;
}

std::string Prefs::GetString(std::string_view key, std::string_view fallback) {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

Json Prefs::Get(std::string_view key) {
    const auto found = s_State.values.find(key);
    return found == s_State.values.end() ? Json() : ToJsonValue(found->second);
}

void Prefs::SetInt(std::string_view key, int value) {
    Set(key, value);
}

// Changes the value without making the store dirty. On a clean store, a counter going from 4 to 5
// gives Flush nothing to do, but it goes along with the next save.
void Prefs::SetIntInPassing(std::string_view key, int value) {
    const bool wasDirty = s_State.isDirty;
    SetInt(key, value);
    s_State.isDirty = wasDirty;
}

void Prefs::SetFloat(std::string_view key, float value) {
    Set(key, value);
}

void Prefs::SetString(std::string_view key, std::string value) {
    Set(key, std::move(value));
}

bool Prefs::Has(std::string_view key) {
    return s_State.values.contains(key);
}

void Prefs::Delete(std::string_view key) {
    s_State.isDirty |= s_State.values.erase(std::string(key)) > 0;
}

bool Prefs::Flush() {
    if (s_State.isDirty)
        Save();
    return !s_State.isDirty;
}

// Saves even a clean store, to find out whether the folder can be written. The trouble is handed
// over here, so TakeTrouble won't tell of it again.
Prefs::Trouble Prefs::TryToSave() {
    Save();
    return TakeTrouble();
}

Prefs::Trouble Prefs::TakeTrouble() {
    return std::exchange(s_State.trouble, Trouble::None);
}

bool Prefs::IsSaved() {
    return !s_State.isDirty;
}

bool Prefs::TakeDamagedFile() {
    return std::exchange(s_State.wasDamaged, false);
}

// The lock comes before the reading, so that no other holder changes the file in between. Without
// it the values are still read, and a later save tries for the lock again.
void Prefs::Open(const Path& folder) {
    s_State = {.folder = folder, .file = folder / "preferences.json"};
    try {
        s_State.lock = std::make_unique<FolderLock>(folder);
    } catch (const std::exception& failure) {
        Report(failure);
    }
    try {
        const std::optional<std::string> present = ReadStore();
        // Filled even if there is no file, since an empty set stands for one that couldn't be
        // read.
        s_State.known = {HashOf(present.value_or(""))};
        if (present)
            Read(*present);
        // Without the lock a damaged file stays where it is, as the holder may be using it;
        // ClaimFolder can set it aside later.
        if (s_State.lock)
            SetAsideIfDamaged();
    } catch (const std::exception& failure) {
        s_State.lock.reset();
        Report(failure);
    }
}

// Lets go of the folder without saving, so unsaved changes need a Flush first. The values can
// still be read.
void Prefs::Close() {
    s_State.lock.reset();
}

Path Prefs::File() {
    return s_State.file;
}

} // namespace engine
