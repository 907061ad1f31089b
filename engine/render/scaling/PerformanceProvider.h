// What a phone's system tells about its heat and its load. No machine that the game runs on has one of its own.
#pragma once

#include "engine/core/Describe.h"

namespace engine {

enum class WarningLevel { NoWarning, ThrottlingImminent, Throttling };
DESCRIBE_ENUM(WarningLevel, NoWarning, ThrottlingImminent, Throttling)

// What should become of the picture's quality.
enum class PerformanceAction { Stale, Increase, Decrease };
DESCRIBE_ENUM(PerformanceAction, Stale, Increase, Decrease)

struct ThermalMetrics {
    WarningLevel warningLevel = WarningLevel::NoWarning;
    float temperatureLevel = 0; // 1 where it throttles
    float temperatureTrend = 0; // -1 to 1
};

class PerformanceProvider {
public:
    virtual ~PerformanceProvider() = default;

    virtual bool SupportsWarningLevel() const = 0;
    virtual bool SupportsTemperatureLevel() const = 0;
    virtual ThermalMetrics Thermal() const = 0;
    virtual PerformanceAction Action() const = 0;
};

} // namespace engine
