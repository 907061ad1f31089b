// Swaps every mesh that the registry knows for its reduced form while it is far from the camera.
#pragma once

#include "game/Game.h"

namespace engine {
class Mesh;
class MeshRenderer;
enum class SceneLoadMode;
} // namespace engine

namespace game {

struct ReducedMeshPair {
    DESCRIBED(ReducedMeshPair)

    Ref<Mesh> Source, Reduced;
};

class ReducedMeshRegistry : public Asset {
    DESCRIBED(ReducedMeshRegistry)

    using Entry = ReducedMeshPair;
    std::vector<Entry> Entries;
};

class ReducedMeshLOD final : public Component {
    DESCRIBED(ReducedMeshLOD)

    int TargetCount() const { return int(m_Targets.size()); }
    int ReducedCount() const { return m_ReducedCount; }

    void OnEnable() override;
    void OnDisable() override;

    Ref<ReducedMeshRegistry> m_Registry;
    float m_SwitchDistance = 100; // to the bounds

private:
    struct Target {
        Ref<MeshRenderer> Renderer;
        Ref<Mesh> Source, Reduced, Initial;
    };

    void OnLateFrame() override;
    void OnSceneLoaded(const std::string&, SceneLoadMode) { Collect(); }
    void Collect();
    void Restore();

    std::vector<Target> m_Targets;
    int m_ReducedCount = 0;
};

} // namespace game
