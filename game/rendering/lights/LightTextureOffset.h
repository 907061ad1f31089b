// A light that costs no pixel anything: it shifts the textures of the offsetable objects around it, by four bands of
// distance. It works only when it has moved or grown.
#pragma once

#include "game/Game.h"

namespace game {

class InitialOffsetUpdater;

class LightTextureOffset final : public Component {
    DESCRIBED(LightTextureOffset)

    // Visits the sectors that it reached at its last move, and those that it reaches now.
    void UpdateOffsets(std::optional<float> forcedOffset = {});
    void ApplyOffsetForSector(int sectorX, int sectorZ, std::optional<float> forcedOffset);
    float CalculateOffset(float distanceSquared) const;

    float Offset1 = 0, Offset2 = 0, Offset3 = 0, Offset4 = 0; // the nearest first
    float Distance1 = 0, Distance2 = 0, Distance3 = 0;        // where the first three bands end
    float DisableDistance = 0;                                // what is farther keeps what it was given

private:
    struct Sectors {
        int fromX, toX, fromZ, toZ;

        bool Holds(int x, int z) const { return x >= fromX && x <= toX && z >= fromZ && z <= toZ; }
    };

    void OnCreate() override { RememberPlace(); }
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override { UpdateOffsets(0.0f); }

    Sectors Reach(const InitialOffsetUpdater& registry, const Vec3& position, float scale) const;
    float ScaleMax() const;
    bool HasChanged() const;
    void RememberPlace();

    Vec3 m_LastPosition{};
    float m_LastScaleMax = 1;
    bool m_AlreadyStarted = false;
};

} // namespace game
