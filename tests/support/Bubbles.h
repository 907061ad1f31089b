// A bubble would stop the time. Tests take the same ones as read that drive files do.
#pragma once

#include "engine/console/Console.h"
#include "tests/support/TestDrive.h"

namespace test {

inline void ReadBubblesListedIn(std::string_view steps) {
    for (const engine::DriveLine& line : engine::DriveFile::Read(TestDrive::ShippedFolder() / "steps" / steps).lines)
        engine::Console::Run(line.command, line.origin);
}

inline void ReadBubblesOfTheRoad() {
    ReadBubblesListedIn("no-bubbles.txt");
}

inline void ReadAllBubbles() {
    ReadBubblesListedIn("no-bubbles-at-all.txt");
}

} // namespace test
