/*
 * Reads the record as a whole first and, if the JSON is broken, picks the packages out of the text
 * one by one. Either way the result then passes the same checks in Read: repeated packages are
 * dropped, and unusable poses are replaced by one that calls for repacking.
 */
#include "game/cargo/SavedCargo.h"

namespace game {

namespace {

constexpr float k_Farthest = 1e5f;       // metres or cells; beyond it a number is no place
constexpr int k_MostCommas = 50;         // in the text of a package; a sound one has 20
constexpr Vec3 k_AboveAnyBed{0, 100, 0}; // loading finds it outside the trunk, and repacks

void ForgetPose(PackageData& package) {
    package.State = PackageState::OnTruck;
    package.BaseLocation = PackageData::UnknownBaseLocation;
    package.BaseRotation = Vec3i(0);
    package.RealPosition = k_AboveAnyBed;
    package.RealRotation = Quat(1, 0, 0, 0);
    package.SkipRestorePosition = true;
}

// A NaN fails the comparisons with k_Farthest, so it counts as no pose. The grid rotation has to
// be in quarter turns; -90 passes, 45 doesn't.
bool HasPose(const PackageData& package) {
    return (package.State == PackageState::OnTruck || package.State == PackageState::Dropped) &&
           Length(package.RealPosition) < k_Farthest && glm::length(package.RealRotation) < k_Farthest &&
           Length(Vec3(package.BaseLocation)) < k_Farthest && package.BaseRotation % 90 == Vec3i(0);
}

// The text begins with the package's brace, and may end anywhere. It is cut back member by member until it reads.
std::shared_ptr<PackageData> SalvagePackage(std::string_view text) {
    // Keeps the text up to the fiftieth comma, which limits how often it is parsed below. With
    // fewer commas the whole text stays.
    size_t farthest = 0; // or an absurd text would take hours
    for (int comma = 0; comma < k_MostCommas && farthest != std::string_view::npos; ++comma)
        farthest = text.find(',', farthest + 1);
    text = text.substr(0, farthest);
    for (size_t end = text.size(); end != std::string_view::npos; end = text.rfind(',', end - 1)) {
        const std::string_view members = text.substr(0, end);
        // Shorter cuts can't contain the health either, so there is no use in going on.
        if (members.find("\"Health\"") == std::string_view::npos)
            break;
        // A cut text has lost its closing brace and gets a new one. For example,
        // {"PackageId":"a","Health":5,"Sta is cut at the last comma and closed after the 5.
        const bool isWhole = end == text.size();
        try {
            auto package =
                std::make_shared<PackageData>(*ReadRecord<PackageData>(std::string(members) + (isWhole ? "" : "}")));
            // The members behind the cut are lost, and the pose may be among them, so what is left
            // of it isn't used.
            if (!isWhole)
                ForgetPose(*package);
            return package;
        } catch (const JsonError&) {
        }
    }
    return nullptr;
}

CargoData Salvage(std::string_view text) {
    // Relies on PackageId being the first member of a package.
    constexpr std::string_view k_Start = "{\"PackageId\"";
    CargoData cargo;
    for (size_t start = text.find(k_Start); start != std::string_view::npos;) {
        const size_t next = text.find(k_Start, start + 1);
        // Leaves out the comma before the next package or, after the last one, the closing
        // brackets of the list and the record. If the text breaks off earlier, the rest of it is
        // taken.
        const size_t end = next != std::string_view::npos ? next - 1 : text.ends_with("]}") ? text.size() - 2 : next;
        if (auto package = SalvagePackage(text.substr(start, end - start)))
            cargo.Content.push_back(std::move(package));
        start = next;
    }
    return cargo;
}

std::optional<CargoData> ReadOrSalvage(std::string_view text) {
    try {
        return ReadRecord<CargoData>(text);
    } catch (const JsonError& error) {
        Log::Error("[CARGO] The saved cargo can't be read: {}", error.what());
        return Salvage(text);
    }
}

} // namespace

std::optional<CargoData> SavedCargo::Read(std::string_view text) {
    std::optional<CargoData> cargo = ReadOrSalvage(text);
    if (!cargo)
        return std::nullopt;
    // Empties the list and puts back what passes, so of two packages with one identity the first
    // stays.
    for (const auto& package : std::exchange(cargo->Content, {})) {
        if (std::ranges::any_of(cargo->Content, [&](const auto& kept) { return kept->Compare(*package); })) {
            Log::Error("[CARGO] The saved cargo holds package [{}] twice.", package->PackageId);
            continue;
        }
        if (!HasPose(*package)) {
            Log::Error("[CARGO] The saved pose of package [{}] is no place.", package->PackageId);
            ForgetPose(*package);
        }
        cargo->Content.push_back(package);
    }
    return cargo;
}

} // namespace game
