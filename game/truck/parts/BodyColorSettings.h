// A paint: the truck's materials for each brightness of a scene. Painting swaps materials by identity.
#pragma once

#include "engine/maths/Color.h"
#include "game/truck/parts/BaseCarSettings.h"
#include "game/vehicle/SceneBrightnessProvider.h"

namespace engine {
class Material;
}

namespace game {

using MaterialReplacement = std::unordered_map<Ref<Material>, Ref<Material>>;

struct PerBrightnessSettings {
    DESCRIBED(PerBrightnessSettings)
    Ref<Material> BasePickupMat, WheelMat, LightFrontMat, LightOrangeMat;
    Ref<Material> LightsBackUniversalMat, LightsBackBreakMat, LightsBackReverseMat;
    Ref<Material> OtherTextureMat, FenceNetTextureMat;
};

class BodyColorSettings final : public BaseCarSettings {
    DESCRIBED(BodyColorSettings)

    Ref<Material> CarMaterial() const { return m_CarMaterial; }
    const Color& GaragePreviewColor() const { return m_GaragePreviewColor; }

    // Turns the materials of this paint, of the one worn and of the one that models are authored in, whatever their
    // brightness, into this paint's for that brightness.
    MaterialReplacement GetReplacementMaterialsForBrightness(SceneBrightnessLevel brightness,
                                                             Ref<BodyColorSettings> alreadyAppliedColor,
                                                             Ref<BodyColorSettings> baseCarColor) const;

    PerBrightnessSettings BrightSettings, DimSettings, DarkSettings;

private:
    const PerBrightnessSettings& SettingsFor(SceneBrightnessLevel brightness) const;

    Ref<Material> m_CarMaterial;
    Color m_GaragePreviewColor{0, 0, 0, 0};
};

} // namespace game
