#include "engine/render/Quality.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

constexpr std::array<QualitySettings, Quality::k_Levels> k_Settings{{
    {"Very Low", 1, 1024, 1, 120, 2},
    {"Low", 2, 1024, 2, 130, 4},
    {"Medium", 2, 2048, 2, 140, 4},
    {"High", 4, 2048, 2, 150, 6},
    {"Very High", 4, 2048, 3, 160, 8},
    {"Ultra", 4, 4096, 3, 160, 8},
}};

struct QualityState {
    int level = Quality::k_Levels - 1;
    QualitySettings settings = k_Settings.back();
    GraphicsTier tier = GraphicsTier::Medium;
} s_Quality;

} // namespace

int Quality::Level() {
    return s_Quality.level;
}

void Quality::SetLevel(int level) {
    s_Quality.level = std::clamp(level, 0, k_Levels - 1);
    s_Quality.settings = k_Settings[s_Quality.level];
}

QualitySettings& Quality::Settings() {
    return s_Quality.settings;
}

GraphicsTier Quality::Tier() {
    return s_Quality.tier;
}

void Quality::SetTier(GraphicsTier tier) {
    s_Quality.tier = tier;
}

std::string_view Quality::TierName() {
    constexpr std::array<std::string_view, 3> k_Names{"Low", "Medium", "High"};
    return k_Names[static_cast<int>(s_Quality.tier)];
}

void Quality::Reset() {
    s_Quality = {};
}

} // namespace engine
