// Plays the drives of content/drives/looks, and times each picture NAME.png against NAME-without.png.
#pragma once

#include <span>

namespace bench {

// False if a drive failed.
bool MeasureEffects(std::span<const int> levels);

} // namespace bench
