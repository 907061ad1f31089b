// Times a start of the game, as a player makes it.
#pragma once

namespace bench {

// Prints the time from ./play to the title's first picture.
void MeasureStart();

} // namespace bench
