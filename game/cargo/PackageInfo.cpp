/*
 * Derives mass, grid size, rotated cells and starting turn from the data of one package kind.
 * GenerateCargoSlots measures the model once and fills ExtraCargoSlots and RotationOffset; the
 * grid methods then read the stored cells and don't look at the model again. The base cell (0, 0,
 * 0) is implied throughout and isn't stored.
 */
#include "game/cargo/PackageInfo.h"

#include "engine/canvas/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/cargo/CargoController.h"

namespace game {

DESCRIBE(PackageInfo) {
    BASE(Asset);
    FIELD(PackageId);
    FIELD(NameKey);
    FIELD(PackageObject);
    FIELD(PackageObjectLQ);
    FIELD(PackageImage);
    FIELD(PackagePlacedImage);
    FIELD(MaxHP);
    FIELD(DamageResistance);
    FIELD(Weight);
    FIELD(ScrapValue);
    FIELD(RotationOffset);
    FIELD(ExtraCargoSlots);
    FIELD(AlwaysPlacedUpright);
    FIELD(StartingYRotation);
    FIELD(IsFragile);
    FIELD(IsKilledByForest);
    FIELD(materialTypes);
    OPERATION(GenerateCargoSlots);
}

// Counts bodies on inactive objects too. Without a model it is 0, which
// PackagesCollection::Validate reports.
float PackageInfo::PhysicalMass() const {
    float mass = 0;
    if (PackageObject)
        for (const auto& body : PackageObject->FindAllInChildren<RigidBody>(Search::IncludeInactive))
            mass += body->Mass();
    return mass;
}

// Both corners start at the base cell, so a kind without extra cells is 1 by 1 by 1. Cells
// reaching from x = -1 to x = 1 give 1 - (-1) + 1 = 3.
Vec3i PackageInfo::Size() const {
    Vec3i lowest(0), highest(0);
    for (const Vec3i& slot : ExtraCargoSlots) {
        lowest = glm::min(lowest, slot);
        highest = glm::max(highest, slot);
    }
    return highest - lowest + 1;
}

// Turns the cells about the base cell, so they may become negative. Rounding removes the small
// float error of the rotation.
std::vector<Vec3i> PackageInfo::GetRotatedExtraCargoSlots(const Vec3i& eulerAngles) const {
    const Quat rotation = FromEuler(Vec3(eulerAngles));
    std::vector<Vec3i> slots;
    for (const Vec3i& slot : ExtraCargoSlots)
        slots.emplace_back(glm::roundEven(rotation * Vec3(slot)));
    return slots;
}

// A quarter turn swaps x and z, so the footprint has to be square or the package would cover other
// cells.
bool PackageInfo::CanUseStartingYRotation() const {
    return StartingYRotation && (int(materialTypes) & int(MaterialType::Human)) == 0 && Size().x == Size().z;
}

Vec3i PackageInfo::GetStartingRotation(int instanceIndex) const {
    if (!CanUseStartingYRotation())
        return Vec3i(0);
    constexpr uint32_t prime = 16777619; // FNV-1a
    uint32_t hash = 2166136261;
    for (const char32_t letter : ToCodePoints(PackageId))
        hash = (hash ^ letter) * prime;
    // The last two bits choose 0, 90, 180 or 270 degrees; the shift mixes higher bits into them.
    hash = (hash ^ uint32_t(instanceIndex)) * prime;
    return {0, 90 * ((hash ^ hash >> 15) & 3), 0};
}

void PackageInfo::GenerateCargoSlots() {
    if (!PackageObject)
        return Log::Error("PackageObject is null.");
    // Measures a copy, which has to be destroyed on both ways out.
    const Ref<Object> model = PackageObject->Copy();
    model->SetActive(true);
    const auto colliders = model->FindAllInChildren<Collider>();
    if (colliders.empty()) {
        model->DestroyNow();
        return Log::Error("No colliders found");
    }
    Bounds box;
    for (const auto& collider : colliders)
        box.Include(collider->WorldBounds());

    constexpr float cellSize = CargoController::SingleElementSize;
    const auto isFilled = [&](const Vec3i& cell) {
        const Vec3 centre = box.min + (Vec3(cell) + 0.5f) * cellSize;
        return std::ranges::any_of(colliders,
                                   [&](auto it) { return Distance(it->ClosestPoint(centre), centre) <= 0.01f; });
    };
    // A box 2.4 cells long counts as 2, and one 0.3 cells thick still gets 1.
    const Vec3i cells = glm::max(Vec3i(glm::roundEven(box.Size() / cellSize)), 1);
    RotationOffset = box.min + cellSize / 2 - model->Position();
    ExtraCargoSlots.clear();
    for (int x = 0; x < cells.x; ++x)
        for (int y = 0; y < cells.y; ++y)
            for (int z = 0; z < cells.z; ++z)
                if (x + y + z > 0 && isFilled({x, y, z}))
                    ExtraCargoSlots.emplace_back(x, y, z);
    model->DestroyNow();
}

} // namespace game
