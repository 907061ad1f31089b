// The quality level, 0 to 5, with all that follows from it, and the graphics tier of the machine.
#pragma once

#include <string_view>

namespace engine {

enum class GraphicsTier { Low, Medium, High };

struct QualitySettings {
    std::string_view name;
    int antiAliasing;       // samples a pixel
    bool smoothsEdges;      // by a pass over the picture, which costs a quarter of that
    bool fineShading;       // soft shadows, and fog for each pixel
    bool lensEffects;       // bloom and chromatic aberration
    int shadowMapSize;      // texels along a side
    float shadowDistance;   // metres from the camera
    float lowestCaster;     // metres; what is scattered and lower casts no shadow
    int lamps;              // most lamps that shine in one view
    float meshLodThreshold; // pixels by which a coarser mesh may stray from the whole one
};

class Quality {
public:
    static constexpr int k_Levels = 6;

    static int Level();
    // Clamps the level and resets the settings to its values.
    static void SetLevel(int level);
    // May be changed one by one, until the level is set again.
    static QualitySettings& Settings();
    static const QualitySettings& SettingsOf(int level);

    // Below the highest tier lamps cast no shadows.
    static GraphicsTier Tier();
    static void SetTier(GraphicsTier tier);
    static std::string_view TierName();

    // Back to how a run begins.
    static void Reset();
};

} // namespace engine
