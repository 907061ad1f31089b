// The saved record of a package that the player carries or has lost, and the list of them all.
#pragma once

#include "game/cargo/IPackageDataId.h"

namespace game {

enum class PackageState { OnTruck, Dropped };
DESCRIBE_ENUM(PackageState, OnTruck, Dropped)

struct PackageData final : IPackageDataId {
    DESCRIBED(PackageData)
    static constexpr std::string_view ScrapSource = "SCRAP";
    static constexpr Vec3i UnknownBaseLocation{0, -1, 0}; // it never had a cell

    static PackageData Identifying(const IPackageDataId& identity); // all else is at its default

    const std::string& ID() const override { return PackageId; }
    const std::string& Source() const override { return PackageSource; }
    int CounterId() const override { return PackageCounterId; }
    void SetID(std::string id) override { PackageId = std::move(id); }
    void SetSource(std::string source) override { PackageSource = std::move(source); }
    void SetCounterId(int counterId) override { PackageCounterId = counterId; }
    bool IsScrapSource() const { return PackageSource == ScrapSource; }

    std::string PackageId;
    PackageState State = PackageState::OnTruck;
    std::string PackageSource;
    int PackageCounterId = 0;
    std::string SceneName; // where a dropped one lies
    int Health = 0;
    bool IsVirtualPackage = false; // only on records that are made for display
    Vec3i BaseLocation{0};         // the cell and the rotation in degrees, as last packed
    Vec3i BaseRotation{0};
    Vec3 RealPosition{0}; // relative to the cargo controller; of a dropped one, in the world
    Quat RealRotation{0, 0, 0, 0};
    bool SkipRestorePosition = false; // it is to be placed anew at the next packing
};

// Lists share their records: changing one changes it in the cargo record too.
using PackageList = std::vector<std::shared_ptr<PackageData>>;

struct CargoData {
    CargoData() = default;
    explicit CargoData(PackageList content) : Content(std::move(content)) {}

    void ReadJson(const Json& json, Reading& reading);
    Json WriteJson() const;

    PackageList Content;
};

// The changes of one update; what isn't set stays.
struct PackageUpdateParametersHandler {
    void ApplyTo(PackageData& package) const;

    std::optional<std::string> SceneName;
    std::optional<PackageState> State;
    std::optional<int> Health;
    std::optional<Vec3i> BaseLocation;
    std::optional<Vec3i> BaseRotation;
    std::optional<Vec3> RealPosition;
    std::optional<Quat> RealRotation;
    std::optional<bool> SkipRestorePosition;
};

} // namespace game
