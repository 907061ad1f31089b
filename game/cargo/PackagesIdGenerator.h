// Hands out the numbers that tell packages apart.
#pragma once

namespace game {

class PackagesIdGenerator {
public:
    // One above the highest that is in use anywhere; the first is 1.
    static int GenerateIdForPackage();
};

} // namespace game
