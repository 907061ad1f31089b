/*
 * Keeps an entry for each asset that a bundle or an added file offers, and makes the asset itself
 * when it is first needed. Index turns paths into entries, which s_Entries owns and
 * s_EntriesByName points to, so both must change together. Find and FindAll pick entries and go
 * through LoadEntry, which creates the object, fills it from a file or from a chain of "like"
 * records, and keeps it in the entry. A failure is logged and remembered there too.
 */
#include "engine/scene/Assets.h"

#include "engine/content/bundles/Bundle.h"
#include "engine/core/Log.h"
#include "engine/scene/ContentReading.h"
#include "engine/scene/Template.h"

namespace engine {

struct Assets::Entry {
    std::string name;
    std::string path;
    Bundle* bundle = nullptr;
    std::string bytes;                  // of a file that lies in no bundle
    const TypeInfo* fileType = nullptr; // null for an entry of a data file
    Json fields;
    std::unique_ptr<Asset> asset;
    bool isBroken = false;
};

std::vector<std::unique_ptr<Assets::Entry>> Assets::s_Entries;
std::unordered_map<std::string, std::vector<Assets::Entry*>> Assets::s_EntriesByName;

namespace {

constexpr size_t k_LongestLikeChain = 16;

class AssetReading : public ContentReading {
    void OnUnknownKey(const Json& member, const TypeInfo& type) override {
        if (member.Key() != "like")
            ContentReading::OnUnknownKey(member, type);
    }
};

} // namespace

// Goes from the newest entry to the oldest, so a later mount or added file hides an earlier one of
// the same name and class, unless the later one is broken. Entries of another class may be loaded
// on the way, because accepts looks at the finished asset.
Asset* Assets::Find(std::string_view name, bool (*accepts)(Entity*)) {
    const auto found = s_EntriesByName.find(std::string(name));
    if (found != s_EntriesByName.end())
        for (Entry* entry : found->second | std::views::reverse)
            if (Asset* asset = LoadEntry(*entry); asset && accepts(asset))
                return asset;
    return nullptr;
}

std::vector<Asset*> Assets::FindAll(const TypeInfo& type) {
    std::vector<Asset*> assets;
    for (const auto& entry : s_Entries) {
        const TypeInfo* entryType = TypeOf(*entry);
        // An entry without a known type goes to LoadEntry as well, so that its fault is logged; it
        // adds nothing to the result.
        if (!entryType || entryType->IsA(type))
            if (Asset* asset = LoadEntry(*entry))
                assets.push_back(asset);
    }
    return assets;
}

void Assets::Mount(Bundle& bundle) {
    for (const std::string& path : bundle.Paths())
        Index(path, &bundle, {});
}

void Assets::AddFile(const std::string& path, std::string bytes) {
    Index(path, nullptr, std::move(bytes));
}

void Assets::Index(const std::string& path, Bundle* bundle, std::string bytes) {
    const auto add = [&](Entry entry) {
        entry.path = path;
        entry.bundle = bundle;
        Entry* added = s_Entries.emplace_back(std::make_unique<Entry>(std::move(entry))).get();
        s_EntriesByName[added->name].push_back(added);
    };
    // Without a slash, find gives npos, and adding 1 wraps to 0, the start of the path. For
    // "templates/Test.json" the bounds are 10 and 14, which cut out "Test".
    const size_t nameStart = path.find('/') + 1, nameEnd = std::min(path.rfind('.'), path.size());
    const std::string extension = path.substr(nameEnd);
    if (path.starts_with("data/") && extension == ".json") {
        try {
            const Json file = Json::Parse(bundle ? bundle->Read(path) : bytes, ContentFileName(path));
            // If a member throws, the records before it stay indexed and the rest of the file is
            // left out.
            for (const Json& member : file.Members()) {
                member.Members(); // only to be sure that it is a record
                add({.name = member.Key(), .fields = member});
            }
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
    } else if (const TypeInfo* type =
                   path.starts_with("templates/") ? &Template::StaticType() : AssetFileType::For(extension)) {
        add({.name = path.substr(nameStart, nameEnd - nameStart), .bytes = std::move(bytes), .fileType = type});
    }
}

void Assets::Unmount(const Bundle& bundle) {
    const auto isFromBundle = [&](const auto& entry) { return entry->bundle == &bundle; };
    // The lists by name go first: the test reads through their pointers, so s_Entries must still
    // own the entries at that time.
    for (auto& [name, entries] : s_EntriesByName)
        std::erase_if(entries, isFromBundle);
    std::erase_if(s_Entries, isFromBundle);
}

void Assets::Clear() {
    s_EntriesByName.clear();
    s_Entries.clear();
}

// The entry that this one is "like".
Assets::Entry* Assets::ModelOf(Entry& entry) {
    const Json* like = entry.fileType ? nullptr : entry.fields.Find("like");
    const auto found = like && like->IsString() ? s_EntriesByName.find(like->AsString()) : s_EntriesByName.end();
    if (found != s_EntriesByName.end())
        for (Entry* other : found->second)
            if (other != &entry && !other->fileType)
                return other;
    return nullptr;
}

const TypeInfo* Assets::TypeOf(Entry& entry) {
    if (entry.fileType)
        return entry.fileType;
    Entry* current = &entry;
    // The nearest "type" counts. In the header's example "WetGravel" has none, so the second step
    // finds "SurfacePreset" in "Gravel".
    for (size_t step = 0; current && step < k_LongestLikeChain; ++step, current = ModelOf(*current))
        if (const Json* name = current->fields.Find("type"))
            return name->IsString() ? TypeInfo::Find(name->AsString()) : nullptr;
    return nullptr;
}

Asset* Assets::LoadEntry(Entry& entry) {
    if (entry.asset || entry.isBroken)
        return entry.asset.get();
    try {
        const TypeInfo* type = TypeOf(entry);
        if (!type || !type->IsA(Asset::StaticType()) || !type->CanCreate())
            entry.fields.Fail(Format("\"{}\" needs the \"type\" of an asset, or to be \"like\" one", entry.name));
        // It is known before it is read, so that references may run in circles.
        entry.asset.reset(static_cast<Asset*>(type->Create().release()));
        Asset& asset = *entry.asset;
        asset.m_Name = entry.name;
        asset.m_Source =
            entry.fileType ? SourcePlace{KeepFileName(ContentFileName(entry.path)), 1} : entry.fields.Source();
        if (entry.fileType) {
            // The bytes can be given away, for an entry is read only once: from then on either
            // asset or isBroken is set, and the check at the top returns.
            asset.LoadFile(entry.bundle ? entry.bundle->Read(entry.path) : std::move(entry.bytes));
        } else {
            std::vector<Entry*> chain;
            for (Entry* it = &entry; it && chain.size() < k_LongestLikeChain; it = ModelOf(*it))
                chain.push_back(it);
            // A complete chain ends in a record without "like". If the last one still has it, its
            // model wasn't found or the chain was cut at 16 entries, as happens in a circle.
            if (const Json* like = chain.back()->fields.Find("like"))
                like->Fail(like->Dump() + " is missing, or is like itself");
            AssetReading reading;
            // From the far end to the entry itself, so that nearer values overwrite: "WetGravel"
            // gets a drag of 0.1 from "Gravel" and then its own 0.2.
            for (Entry* it : chain | std::views::reverse)
                ReadFields(asset.Reflect(), it->fields, reading);
        }
        asset.OnLoaded();
    } catch (const std::exception& error) {
        Log::Error("Asset \"{}\" can't be loaded: {}", entry.name, error.what());
        entry.asset.reset();
        entry.isBroken = true;
    }
    return entry.asset.get();
}

} // namespace engine
