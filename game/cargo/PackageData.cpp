/*
 * Converts the cargo record to and from JSON, and applies partial updates to single packages.
 */
#include "game/cargo/PackageData.h"

namespace game {

DESCRIBE(PackageData) {
    FIELD(PackageId);
    FIELD(State);
    FIELD(PackageSource);
    FIELD(PackageCounterId);
    FIELD(SceneName);
    FIELD(Health);
    FIELD(IsVirtualPackage);
    FIELD(BaseLocation);
    FIELD(BaseRotation);
    FIELD(RealPosition);
    FIELD(RealRotation);
    FIELD(SkipRestorePosition);
}

// Good for lookups only: Health is 0 and State is OnTruck, whatever the real package has.
PackageData PackageData::Identifying(const IPackageDataId& identity) {
    PackageData record;
    record.PackageId = identity.ID();
    record.PackageSource = identity.Source();
    record.PackageCounterId = identity.CounterId();
    return record;
}

// The list is cleared first, so reading into a used record replaces its packages. Missing or null
// Content leaves it empty. Every item gets a new record, shared with no earlier list.
void CargoData::ReadJson(const Json& json, Reading& reading) {
    Content.clear();
    if (const Json* content = json.Find("Content"); content && !content->IsNull())
        for (const Json& item : content->Items())
            FromJson(item, *Content.emplace_back(std::make_shared<PackageData>()), reading);
}

// Content is written even when empty. The list must hold no null pointers, as each is
// dereferenced.
Json CargoData::WriteJson() const {
    Json json = Json::Object();
    Json& content = json.Set("Content", Json::Array());
    for (const auto& package : Content)
        content.Add(ToJson(*package));
    return json;
}

// An unset value falls back to the package's own: {.Health = 40} changes the health and nothing
// else.
void PackageUpdateParametersHandler::ApplyTo(PackageData& package) const {
    package.SceneName = SceneName.value_or(package.SceneName);
    package.State = State.value_or(package.State);
    package.Health = Health.value_or(package.Health);
    package.BaseLocation = BaseLocation.value_or(package.BaseLocation);
    package.BaseRotation = BaseRotation.value_or(package.BaseRotation);
    package.RealPosition = RealPosition.value_or(package.RealPosition);
    package.RealRotation = RealRotation.value_or(package.RealRotation);
    package.SkipRestorePosition = SkipRestorePosition.value_or(package.SkipRestorePosition);
}

} // namespace game
