// Plays pieces of the game in a window, and counts their frames.
#pragma once

#include <span>
#include <string>
#include <vector>

namespace bench {

std::vector<std::string> StretchNames();
// False if the drive failed.
bool MeasureStretches(std::span<const std::string> names, std::span<const int> levels, int tries);

} // namespace bench
