// The file is JSON with one entry a line: "key": {"int": 3}.
#include "engine/platform/Prefs.h"

#include "engine/core/Log.h"

#include <map>

namespace engine {

namespace {

using Value = std::variant<int, float, std::string>;
constexpr std::string_view k_TypeNames[] = {"int", "float", "string"};

struct State {
    Path file;
    std::map<std::string, Value, std::less<>> values;
    bool isDirty = false;
    std::unique_ptr<FolderLock> lock; // the right to write
} s_State;

template <class T>
const T* Find(std::string_view key) {
    const auto found = s_State.values.find(key);
    return found == s_State.values.end() ? nullptr : std::get_if<T>(&found->second);
}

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

void BecomeReadOnly(std::string_view cause) {
    s_State.lock.reset();
    Log::Error("The preference store is left as it is, and nothing will be saved: {}", cause);
}

void SetAside(std::string_view problem) {
    s_State.values.clear();
    std::error_code error;
    Path aside = s_State.file.string() + ".damaged";
    for (int number = 2; std::filesystem::exists(aside, error); ++number)
        aside = Format("{}.damaged-{}", s_State.file, number);
    if (s_State.lock && !error)
        std::filesystem::rename(s_State.file, aside, error);
    if (s_State.lock && !error)
        Log::Error("The preference store is damaged ({}); it is kept as {}", problem, aside);
    else
        BecomeReadOnly(Format("it is damaged ({})", problem));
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
    if (!s_State.isDirty || IsReadOnly())
        return !s_State.isDirty;
    std::vector<std::string> lines;
    for (const auto& [key, value] : s_State.values)
        lines.push_back(
            Format("{}: {{\"{}\": {}}}", Json(key).Dump(), k_TypeNames[value.index()], ToJsonValue(value).Dump()));
    try {
        ReplaceFileSafely(s_State.file, "{\n" + Join(lines, ",\n") + "\n}\n");
        s_State.isDirty = false;
    } catch (const std::exception& error) {
        Log::Error("The preference store was not saved: {}", error.what());
    }
    return !s_State.isDirty;
}

void Prefs::Open(const Path& folder) {
    s_State = {folder / "preferences.json"};
    try {
        s_State.lock = std::make_unique<FolderLock>(folder);
    } catch (const std::exception& error) {
        BecomeReadOnly(error.what());
    }
    try {
        const Json file = Json::Parse(ReadFileIfPresent(s_State.file).value_or("{}"));
        for (const Json& entry : file.Members())
            s_State.values[entry.Key()] = ReadValue(entry);
    } catch (const JsonError& error) {
        SetAside(error.what());
    } catch (const std::system_error& error) {
        BecomeReadOnly(error.what());
    }
}

void Prefs::Close() {
    s_State.lock.reset();
}

bool Prefs::IsReadOnly() {
    return !s_State.lock;
}

Path Prefs::File() {
    return s_State.file;
}

} // namespace engine
