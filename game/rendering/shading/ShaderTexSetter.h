// Tells shaders where the gameplay camera is, and how the distant land bends: it begins at one marker's x, and the
// other gives the x of the full bend, and by its scale, in thousandths, the fall (x) and the squeeze (y, z).
#pragma once

#include "game/Game.h"

namespace game {

class ShaderTexSetter final : public Component {
    DESCRIBED(ShaderTexSetter)

    void UpdateShaderValues() const;
    static void SetDisabledShaderValues(Ref<Camera> camera);
    // Logs the triangles of the meshes in view, by name.
    void ShowFrameStats() const;

    Ref<Object> DistantLandBegin, DistantLandFull;
    Ref<Camera> CurrentCamera;
    bool ForceConstantZ = true;
    float MaxShadowForReflection = 1, MinColorForReflection = 0;

private:
    // After everything that may move the camera or the markers.
    int ExecutionOrder() const override { return 9000; }
    void OnCreate() override;
    void OnEnable() override { UpdateShaderValues(); }
    void OnLateFrame() override { UpdateShaderValues(); }
    void OnDisable() override { SetDisabledShaderValues(CurrentCamera); }
};

} // namespace game
