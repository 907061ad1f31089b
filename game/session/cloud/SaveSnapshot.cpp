/*
 * Copies the save's entries out of the preference store, reads a snapshot back from its bytes, and
 * writes its entries into the store again. KeysOf decides for both directions which keys belong to
 * a slot; shared keys travel with the first pass. Applying replaces a slot's entries as a whole,
 * and a snapshot of another version is refused before the first deletion.
 */
#include "game/session/cloud/SaveSnapshot.h"

#include "engine/platform/Platform.h"
#include "engine/platform/Prefs.h"
#include "game/foundation/settings/GameSetup.h"
#include "game/session/cloud/StoryPeakSave.h"

namespace game {

DESCRIBE(SaveSnapshot::Entry) {
    FIELD(key);
    FIELD(value);
}

DESCRIBE(SaveSnapshot) {
    FIELD(version);
    FIELD(gameVersion);
    FIELD(savedAtUtcTicks);
    FIELD(exploreSavedAtUtcTicks);
    FIELD(prefs);
    FIELD(explorePrefs);
    FIELD(storyPeak);
}

// ApplyToPrefs writes the snapshot's version as the store's compatibility version, so the two
// numbers have to be raised together.
static_assert(SaveSnapshot::k_Version == Core::GameSetup::RequiredSaveCompatibilityVersion);

namespace {

using Entries = std::vector<SaveSnapshot::Entry>;

std::vector<std::string> KeysOf(SaveSlotType slot) {
    return slot == SaveSlotType::FirstPass ? SaveSlot::GetSaveKeys(slot) : SaveSlot::GetSlotOnlyKeys(slot);
}

Entries CaptureKeys(SaveSlotType slot) {
    Entries entries;
    // A key that the store lacks is left out, not captured as empty. Applying the snapshot then
    // removes it on the other side too.
    for (const std::string& key : KeysOf(slot))
        if (Prefs::Has(key))
            entries.push_back({key, Prefs::GetString(key)});
    return entries;
}

// A slot without a usable stored time counts as saved now, so a captured slot never carries a time
// of 0.
int64_t ReadLocalSaveTimestampTicks(SaveSlotType slot) {
    const int64_t ticks = SaveSnapshot::ReadStoredTimestampTicks(slot);
    return ticks > 0 ? ticks : Clock::UtcTicks();
}

std::optional<std::string> Find(const Entries& entries, std::string_view key) {
    const auto found = std::ranges::find(entries, key, &SaveSnapshot::Entry::key);
    return found == entries.end() ? std::nullopt : std::optional(found->value);
}

} // namespace

SaveSnapshot SaveSnapshot::CaptureFirstPass() {
    return {.version = k_Version,
            .gameVersion = std::string(Platform::Version()),
            .savedAtUtcTicks = ReadLocalSaveTimestampTicks(SaveSlotType::FirstPass),
            .prefs = CaptureKeys(SaveSlotType::FirstPass)};
}

SaveSnapshot SaveSnapshot::Capture() {
    SaveSnapshot snapshot = CaptureFirstPass();
    snapshot.exploreSavedAtUtcTicks = ReadLocalSaveTimestampTicks(SaveSlotType::Explore);
    snapshot.explorePrefs = CaptureKeys(SaveSlotType::Explore);
    return snapshot;
}

SaveSnapshot SaveSnapshot::CaptureForCloud() {
    SaveSnapshot snapshot = Capture();
    snapshot.storyPeak = StoryPeakSave::ReadSerialized();
    return snapshot;
}

std::optional<SaveSnapshot> SaveSnapshot::TryParse(std::string_view data) try {
    const Json json = Json::Parse(data);
    // A newer save comes back with its version and no entries, which lets the caller tell it from
    // unreadable data. The limit keeps a huge number from wrapping in the cast: 4,294,967,299
    // would otherwise become 3 and pass as compatible.
    if (const Json* version = json.Find("version"); version && version->AsInteger() > k_Version)
        return SaveSnapshot{.version = int(std::min<int64_t>(version->AsInteger(), std::numeric_limits<int>::max()))};
    // An older version is still read in full, but IsCompatible then keeps it from being applied.
    return json.Find("prefs") ? ReadRecord<SaveSnapshot>(data) : std::nullopt;
} catch (const JsonError&) {
    return std::nullopt;
}

int64_t SaveSnapshot::GetSavedAtTicks(SaveSlotType slot) const {
    return slot == SaveSlotType::FirstPass ? savedAtUtcTicks : exploreSavedAtUtcTicks;
}

std::string SaveSnapshot::GetValue(SaveSlotType slot, std::string_view logicalKey) const {
    // Shared keys are stored once, among the first pass's entries, so they are looked up there for
    // the explore slot as well.
    const bool isInPrefs = slot == SaveSlotType::FirstPass || SaveSlot::IsShared(logicalKey);
    return Find(isInPrefs ? prefs : explorePrefs, SaveSlot::Key(slot, logicalKey)).value_or("");
}

std::string SaveSnapshot::GetValue(std::string_view key) const {
    // Only an absent key falls through to the explore entries; one that is present but empty in
    // the first pass wins.
    return Find(prefs, key).value_or(Find(explorePrefs, key).value_or(""));
}

bool SaveSnapshot::ApplyToPrefs(SaveSlotType slot) const {
    if (!IsCompatible())
        return false;
    // Without this, keys that the snapshot lacks would keep their old values and mix two saves.
    for (const std::string& key : KeysOf(slot))
        Prefs::Delete(key);
    for (const auto& [key, value] : slot == SaveSlotType::FirstPass ? prefs : explorePrefs)
        if (!key.empty())
            Prefs::SetString(key, value);
    Prefs::SetInt(Core::GameSetup::SaveCompatibilityVersionKey, version);
    return true;
}

bool SaveSnapshot::ApplyToPrefs() const {
    // Applying an empty explore list would still delete that slot's keys, hence the check. An
    // incompatible version already fails at the first pass, before either slot is touched.
    return ApplyToPrefs(SaveSlotType::FirstPass) && (explorePrefs.empty() || ApplyToPrefs(SaveSlotType::Explore));
}

int64_t SaveSnapshot::ReadStoredTimestampTicks(SaveSlotType slot) {
    // A missing or unreadable time gives 0, which the capture replaces with the current time.
    return ParseInteger(Prefs::GetString(SaveSlot::Key(slot, SaveKeyNames::SaveTimestamp))).value_or(0);
}

std::string SaveSnapshot::UtcText(int64_t ticks) {
    const time_t seconds = ticks / Clock::k_TicksPerSecond - 62'135'596'800; // since 1970
    tm time{};
    gmtime_r(&seconds, &time);
    return Format("{0:D4}-{1:D2}-{2:D2} {3:D2}:{4:D2}:{5:D2}Z", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday,
                  time.tm_hour, time.tm_min, time.tm_sec);
}

} // namespace game
