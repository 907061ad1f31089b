// The film of mud on the truck. It grows while the trigger on this object touches mud, and water takes it off.
#pragma once

#include "game/truck/dirt/DirtCoat.h"

#include <map>

namespace game {

class WaterSurfaceController;

class DirtCollider final : public DirtCoat {
    DESCRIBED(DirtCollider)

    DirtCollider() : DirtCoat(true) {}

    static void ResetPersistedDirt();

    float DirtFactor() const { return m_DirtFactor; } // 0 to 1
    bool IsDirty() const override { return m_DirtFactor > 0; }

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnLateFrame() override;

    Ref<Material> ChooseMaterial() const;

    LayerMask m_CollisionMask = LayerMask::Of(Layer::WaterReflections);
    float m_DirtChangeTime = 2; // s from clean to covered, and back
    Ref<Material> m_DirtMaterial, m_DirtMaterialDim, m_DirtMaterialDark;
    int m_PersistenceIndex = -1; // the factor outlasts the scene under this number, unless it is negative

    float m_DirtFactor = 0;
    float m_OriginalDirtFactor = 1; // the material's own "_AlphaModifier"
    Ref<WaterSurfaceController> m_ConnectedWaterSurface;

    static inline PerRun<std::map<int, float>> s_PersistedDirtFactors;
    static inline PerRun<std::vector<DirtCollider*>> s_ActiveColliders;
};

} // namespace game
