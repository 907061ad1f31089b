/*
 * Holds one shared state: the level, a working copy of its row in the table, and the graphics
 * tier. Changes made through Settings touch only the copy, so SettingsOf still gives the table's
 * values.
 */
#include "engine/render/Quality.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

// The row number is the level, and the values follow the field order of QualitySettings.
constexpr std::array<QualitySettings, Quality::k_Levels> k_Settings{{
    {"Very Low", 1, false, false, false, 1024, 120, 0.7f, 4, 1},
    {"Low", 1, true, false, false, 1024, 130, 0.7f, 4, 1},
    {"Medium", 4, false, true, true, 1024, 135, 0.7f, 4, 1},
    {"High", 4, false, true, true, 2048, 140, 0.7f, 6, 1},
    {"Very High", 4, false, true, true, 2048, 150, 0.7f, 8, 1},
    {"Ultra", 4, false, true, true, 4096, 160, 0, 8, 1},
}};

struct QualityState {
    // The level and the settings must start from the same row, here the last one.
    int level = Quality::k_Levels - 1;
    QualitySettings settings = k_Settings.back();
    GraphicsTier tier = GraphicsTier::Medium;
} s_Quality;

} // namespace

int Quality::Level() {
    return s_Quality.level;
}

void Quality::SetLevel(int level) {
    // Out of range levels go to the nearest end: 9 becomes 5, and -1 becomes 0.
    s_Quality.level = std::clamp(level, 0, k_Levels - 1);
    s_Quality.settings = k_Settings[s_Quality.level];
}

QualitySettings& Quality::Settings() {
    return s_Quality.settings;
}

const QualitySettings& Quality::SettingsOf(int level) {
    return k_Settings[std::clamp(level, 0, k_Levels - 1)];
}

GraphicsTier Quality::Tier() {
    return s_Quality.tier;
}

void Quality::SetTier(GraphicsTier tier) {
    s_Quality.tier = tier;
}

std::string_view Quality::TierName() {
    // Indexed by GraphicsTier, so the names must keep its order.
    constexpr std::array<std::string_view, 3> k_Names{"Low", "Medium", "High"};
    return k_Names[static_cast<int>(s_Quality.tier)];
}

void Quality::Reset() {
    s_Quality = {};
}

} // namespace engine
