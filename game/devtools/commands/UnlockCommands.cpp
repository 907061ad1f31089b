// The console's commands that unlock parts, finds and stops by a word, a number or a piece of a name.
#include "engine/console/Console.h"
#include "game/localisation/TranslationManager.h"
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/truck/parts/CarPartsDatabase.h"

namespace game {

namespace {

// Caps the keys that FindByName shows when nothing matches.
constexpr size_t k_ExampleCount = 8;

// One command's list, and the words in which it speaks of it.
struct Unlockables {
    std::string_view command, noun;
    std::string advice; // when nothing matches; the examples follow
    std::vector<std::string> keys;
    // Starts as a copy of the keys, which are declared earlier and so are already filled. Whoever
    // adds keys later must add a label for each, as UnlockPart does, since FindByName uses one
    // index for both.
    std::vector<std::string> labels = keys; // among several matches

    // The key that is the query, or the only one that contains it. Complains if there is none.
    std::optional<size_t> FindByName(const std::string& query) const {
        std::vector<size_t> matches;
        // Goes on looking for an exact match even after a partial one: with the keys Horn2 and
        // Horn, "horn" gives Horn, though Horn2 contains it too and comes first.
        for (size_t index = 0; index < keys.size(); ++index) {
            if (EqualsIgnoringCase(keys[index], query))
                return index;
            if (Contains(ToLower(keys[index]), ToLower(query)))
                matches.push_back(index);
        }
        if (matches.size() == 1)
            return matches.front();
        std::string listed;
        for (const size_t index : matches)
            listed += "\n - " + labels[index];
        if (matches.empty())
            Log::Warning("[CHEAT] {}: no {} matches '{}'.\n{}{}", command, noun, query, advice,
                         Join(std::span(keys).first(std::min(keys.size(), k_ExampleCount)), ", "));
        else
            Log::Warning("[CHEAT] {}: '{}' matches multiple {}s. Be more specific:{}", command, query, noun, listed);
        return std::nullopt;
    }

    // Serves "list" and "all" itself; otherwise gives the entry of that number or name.
    std::optional<size_t> Resolve(const std::string& query, const std::function<std::string(size_t)>& describe,
                                  const std::function<bool(size_t)>& unlock) const {
        // The two words come before numbers, and numbers before names, so a key made up of digits
        // can't be reached by name. An empty result means that the answer has been logged and the
        // caller has nothing left to do.
        if (EqualsIgnoringCase(query, "list")) {
            std::string text = Format("[CHEAT] {}: {}s:", command, noun);
            for (size_t index = 0; index < keys.size(); ++index)
                text += Format("\n - {}: {}", index, describe(index));
            Log::Info(text);
        } else if (EqualsIgnoringCase(query, "all")) {
            // Each true from unlock adds one; entries for which it returns false appear only in
            // the total.
            int count = 0;
            for (size_t index = 0; index < keys.size(); ++index)
                count += unlock(index);
            Log::Info("[CHEAT] {}: unlocked {} {}(s), total {}.", command, count, noun, keys.size());
        } else if (const std::optional<int64_t> number = ParseInteger(query); !number) {
            return FindByName(query);
        } else if (size_t(*number) < keys.size()) {
            return *number;
        } else {
            // A negative number lands here too, since the cast to size_t makes it larger than any
            // list. There must be at least one key, or the upper bound would wrap around; the
            // callers return before that.
            Log::Warning("[CHEAT] {}: index must be in range 0..{}.", command, keys.size() - 1);
        }
        return std::nullopt;
    }
};

// Logs before it returns true, so the callers just return. An empty text is contained in every
// key, so it would be no use as a piece of a name.
bool IsBlank(std::string_view command, std::string_view query) {
    if (Trim(query).empty())
        Log::Warning("[CHEAT] {}: empty query.", command);
    return Trim(query).empty();
}

// Without a TranslationManager or an address key, the bare id has to do.
std::string DescribeFastTravelPoint(const POI& point) {
    const Ref<TranslationManager> texts = TranslationManager::Instance();
    return texts && !point.Address_Key.empty() ? Format("{} ({})", point.Id, texts->Translate(point.Address_Key))
                                               : point.Id;
}

} // namespace

CONSOLE_COMMAND("UnlockPart", "QUERY",
                "Unlocks car part(s). Argument: 'all', a category (Engine, Steering, Suspension, Wheels, Brakes, "
                "CarBody, BodyColor, CargoSpace, Skills) or a (partial) part name.") {
    const std::string& query = line.Text(0);
    if (IsBlank("UnlockPart", query))
        return;
    const Ref<PlayerSetup> setup = PlayerCar::ActiveSetup();
    if (!setup)
        return Log::Warning("[CHEAT] UnlockPart: PlayerCar/Setup not available.");

    Unlockables parts{"UnlockPart", "part"};
    std::vector<std::string_view> categories;
    // One pass does two jobs: it looks for a category that the query names, and gathers the parts
    // for a search by name. A category returns at once, so it wins over a part of the same name.
    // subspan(1) leaves the first enum member out of both.
    for (const EnumMember& category : EnumMembers(CarPartType::None).subspan(1)) {
        const std::vector<CarPart*> inCategory = CarPartsDatabase::GetAllPartsInCategory(CarPartType(category.value));
        // A number is the enum value of a category here, not an index into the parts. A query that
        // is no number gives an empty optional, which equals no value.
        if (EqualsIgnoringCase(query, category.name) || ParseInteger(query) == category.value) {
            for (const CarPart* part : inCategory)
                setup->UnlockCarPart(part->Name(), true);
            // The number covers the whole category, with the parts that were unlocked before.
            return Log::Info("[CHEAT] UnlockPart: unlocked {0} part(s) in category {1}.", inCategory.size(),
                             category.name);
        }
        categories.push_back(category.name);
        for (const CarPart* part : inCategory) {
            parts.keys.push_back(part->Name());
            parts.labels.push_back(Format("{0} [{1}]", part->Name(), category.name));
        }
    }
    parts.advice =
        Format("Use 'all', a category ({}), or a (partial) part name.\nExample parts: ", Join(categories, ", "));

    // FindByName is called without Resolve, which would take a number as an index. If it finds
    // nothing it has already said so, and no branch runs.
    if (parts.keys.empty()) {
        Log::Warning("[CHEAT] UnlockPart: CarPartsDatabase is empty or unavailable.");
    } else if (EqualsIgnoringCase(query, "all")) {
        for (const std::string& name : parts.keys)
            setup->UnlockCarPart(name, false);
        Log::Info("[CHEAT] UnlockPart: unlocked all parts ({0}).", parts.keys.size());
    } else if (const std::optional<size_t> index = parts.FindByName(query)) {
        const std::string& name = parts.keys[*index];
        setup->UnlockCarPart(name, true);
        Log::Info("[CHEAT] UnlockPart: unlocked '{}' ({}).", name, CarPartsDatabase::GetCarPart(name)->VisualName());
    }
}

CONSOLE_COMMAND("UnlockCollectible", "QUERY",
                "Marks collectible(s) as found. Argument: 'all', 'list', a progression index (0-based, see 'list') or "
                "a (partial) collectible id.") {
    if (IsBlank("UnlockCollectible", line.Text(0)))
        return;
    const Ref<ContentManager> manager = ContentManager::ActiveInstance();
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // Tested from left to right, so each pointer is checked before it is used. An empty list ends
    // here, because Resolve needs at least one key.
    if (!manager || !manager->Content() || manager->Content()->Collectibles.empty() || !logic)
        return Log::Warning("[CHEAT] UnlockCollectible: ContentManager/collectibles not available.");

    // Keeps the order of the content, so an index shown by 'list' means the same entry in
    // describe, unlock and the messages.
    std::vector<std::string> ids;
    for (const Ref<CollectibleConfig>& collectible : manager->Content()->Collectibles)
        ids.push_back(collectible->CollectibleId);
    // An id that has no keeper is shown as missing too.
    const auto describe = [&](size_t index) {
        const Ref<CollectibleKeeper> keeper = logic->GetCollectible(ids[index]);
        return Format("{} [{}]", ids[index], keeper && keeper->IsFound() ? "found" : "missing");
    };
    // Returns false when there is nothing to change: no keeper for the id, or one already found.
    // That way 'all' counts only new finds.
    const auto unlock = [&](size_t index) {
        const Ref<CollectibleKeeper> keeper = logic->GetCollectible(ids[index]);
        if (!keeper || keeper->IsFound())
            return false;
        logic->SetCollectibleFound(keeper->Config());
        return true;
    };
    const Unlockables list{"UnlockCollectible", "collectible",
                           "Use 'all', 'list', a progression index or a (partial) collectible id.\nExample ids: ", ids};
    // After 'list' and 'all' the index is empty, so neither branch runs. A single entry is
    // unlocked here, within the condition, and the branches only report how that went.
    if (const std::optional<size_t> index = list.Resolve(line.Text(0), describe, unlock); index && unlock(*index))
        Log::Info("[CHEAT] UnlockCollectible: unlocked '{}'.", ids[*index]);
    else if (index)
        Log::Warning("[CHEAT] UnlockCollectible: '{}' is already found or not registered.", ids[*index]);
}

CONSOLE_COMMAND("UnlockFastTravel", "QUERY",
                "Marks fast travel point(s) as discovered. Argument: 'all', 'list', an index in the content "
                "collection order (0-based, see 'list') or a (partial) POI id.") {
    if (IsBlank("UnlockFastTravel", line.Text(0)))
        return;
    const Ref<ProgressionLogic> logic = ContentManager::ProgressionLogic();
    // Without the logic the list stays empty, so one test covers both cases.
    const std::vector<const POI*> points = logic ? logic->GetFastTravelPOIs() : std::vector<const POI*>();
    if (points.empty())
        return Log::Warning("[CHEAT] UnlockFastTravel: ContentManager not available or the content collection has no "
                            "fast travel POIs.");

    std::vector<std::string> ids;
    for (const POI* point : points)
        ids.push_back(point->Id);
    const auto describe = [&](size_t index) {
        return Format("{} [{}]", DescribeFastTravelPoint(*points[index]),
                      logic->IsFastTravelDiscovered(ids[index]) ? "discovered" : "undiscovered");
    };
    // Hands on the result of DiscoverFastTravel, by which Resolve counts and the branches below
    // choose their message.
    const auto unlock = [&](size_t index) { return logic->DiscoverFastTravel(ids[index]); };
    const Unlockables list{"UnlockFastTravel", "fast travel point",
                           "Use 'all', 'list', an index or a (partial) POI id.\nExample ids: ", ids};
    if (const std::optional<size_t> index = list.Resolve(line.Text(0), describe, unlock); index && unlock(*index))
        Log::Info("[CHEAT] UnlockFastTravel: unlocked '{}'.", DescribeFastTravelPoint(*points[*index]));
    else if (index)
        Log::Warning("[CHEAT] UnlockFastTravel: '{}' is already discovered.", ids[*index]);
}

} // namespace game
