// A kind of package: its model, how much it takes, and its shape on the cargo grid.
#pragma once

#include "game/Game.h"

namespace engine {
class Sprite;
}

namespace game {

class PackageInfo : public Asset {
    DESCRIBED(PackageInfo)
    // Flags, for its sounds.
    enum class MaterialType {
        None = 0,
        Ceramic = 2,
        Metal = 4,
        Wood = 8,
        Wicker = 16,
        Cartboard = 32,
        Glass = 64,
        Plastic = 128,
        Creature = 256,
        Human = 512
    };

    int TotalSlots() const { return int(ExtraCargoSlots.size()) + 1; }
    int WeightPerSlot() const { return Weight / TotalSlots(); }
    bool PackageObjectExists() const { return bool(PackageObject); }
    float PhysicalMass() const; // of the model's bodies
    int HitPointsAt(int percent) const { return (MaxHP * percent + 99) / 100; }

    Vec3i Size() const; // cells
    Vec3i BoundingBoxSize() const { return Size(); }
    bool AllDimensionsAreEqual() const { return Size() == Vec3i(Size().x); }
    std::vector<Vec3i> GetRotatedExtraCargoSlots(const Vec3i& eulerAngles) const;

    bool CanUseStartingYRotation() const;
    // Looks random, so that equal packages don't stand in a row, but is the same every time.
    Vec3i GetStartingRotation(int instanceIndex) const;

    // For authoring: takes RotationOffset and ExtraCargoSlots from the model's colliders.
    void GenerateCargoSlots();

    std::string PackageId;
    std::string NameKey;
    Ref<Object> PackageObject;
    Ref<Object> PackageObjectLQ;
    Ref<Sprite> PackageImage;
    Ref<Sprite> PackagePlacedImage;
    int MaxHP = 100;
    int DamageResistance = -1; // negative: it is never damaged
    int Weight = 10;           // kg, as shown
    int ScrapValue = 0;
    Vec3 RotationOffset{0};             // from the model's origin to the middle of its base cell
    std::vector<Vec3i> ExtraCargoSlots; // the cells besides (0, 0, 0)
    bool AlwaysPlacedUpright = false;
    bool StartingYRotation = true;
    bool IsFragile = false;
    bool IsKilledByForest = false;
    MaterialType materialTypes = MaterialType::None;
};
DESCRIBE_ENUM(PackageInfo::MaterialType, None, Ceramic, Metal, Wood, Wicker, Cartboard, Glass, Plastic, Creature, Human)

} // namespace game
