/*
 * Builds the table by which a truck is repainted: its keys are materials the truck may be wearing
 * now, its values are this paint's materials for the requested brightness. The table is filled
 * slot by slot from this paint, the base paint and the worn paint at all three brightness levels,
 * so the caller need not know which level is currently shown.
 */
#include "game/truck/parts/BodyColorSettings.h"

#include "engine/render/Material.h"

namespace game {

DESCRIBE(PerBrightnessSettings) {
    FIELD(BasePickupMat);
    FIELD(WheelMat);
    FIELD(LightFrontMat);
    FIELD(LightOrangeMat);
    FIELD(LightsBackUniversalMat);
    FIELD(LightsBackBreakMat);
    FIELD(LightsBackReverseMat);
    FIELD(OtherTextureMat);
    FIELD(FenceNetTextureMat);
}

DESCRIBE(BodyColorSettings) {
    BASE(BaseCarSettings);
    FIELD(m_CarMaterial);
    FIELD(m_GaragePreviewColor);
    FIELD(BrightSettings);
    FIELD(DimSettings);
    FIELD(DarkSettings);
}

namespace {

// Where one material serves two slots, the later slot decides.
constexpr std::array k_MaterialSlots{&PerBrightnessSettings::BasePickupMat,
                                     &PerBrightnessSettings::LightFrontMat,
                                     &PerBrightnessSettings::LightOrangeMat,
                                     &PerBrightnessSettings::LightsBackBreakMat,
                                     &PerBrightnessSettings::LightsBackReverseMat,
                                     &PerBrightnessSettings::LightsBackUniversalMat,
                                     &PerBrightnessSettings::WheelMat,
                                     &PerBrightnessSettings::OtherTextureMat,
                                     &PerBrightnessSettings::FenceNetTextureMat};

// Both sources lead to the same result. A slot left empty on any side adds nothing, so its
// materials stay unreplaced unless another slot maps them.
void AddMaterialReplacement(MaterialReplacement& map, Ref<Material> originalMaterial, Ref<Material> previousMaterial,
                            Ref<Material> replacedMaterial) {
    if (!originalMaterial || !previousMaterial || !replacedMaterial)
        return;
    // Mapping a material to itself would be needless, and could overwrite a replacement that an
    // earlier slot entered for it.
    if (originalMaterial == replacedMaterial && originalMaterial == previousMaterial)
        return;
    map[previousMaterial] = replacedMaterial;
    map[originalMaterial] = replacedMaterial;
}

} // namespace

// Any level other than Dark and Dim gets the bright materials.
const PerBrightnessSettings& BodyColorSettings::SettingsFor(SceneBrightnessLevel brightness) const {
    if (brightness == SceneBrightnessLevel::Dark)
        return DarkSettings;
    return brightness == SceneBrightnessLevel::Dim ? DimSettings : BrightSettings;
}

MaterialReplacement BodyColorSettings::GetReplacementMaterialsForBrightness(SceneBrightnessLevel brightness,
                                                                            Ref<BodyColorSettings> alreadyAppliedColor,
                                                                            Ref<BodyColorSettings> baseCarColor) const {
    using enum SceneBrightnessLevel;
    MaterialReplacement map;
    const PerBrightnessSettings& target = SettingsFor(brightness);
    // The worn paint comes second, so where it shares a material with the base paint, its entry
    // overwrites the earlier one. A missing paint is replaced by this one, which still covers a
    // mere change of brightness.
    for (const Ref<BodyColorSettings>& color : {baseCarColor, alreadyAppliedColor}) {
        const BodyColorSettings& source = color ? *color : *this;
        // Suppose this paint's wheel is A when bright and B when dark, and the worn paint's is C
        // and D. For Dark, the bright level adds C to B and A to B, and the dark level adds D to B
        // and B to B.
        for (const SceneBrightnessLevel level : {Bright, Dim, Dark})
            for (const auto slot : k_MaterialSlots)
                AddMaterialReplacement(map, SettingsFor(level).*slot, source.SettingsFor(level).*slot, target.*slot);
    }
    return map;
}

} // namespace game
