// How the sticky-tyres skill tells the truck how hard to cling. The values are those of its SkillSetting.
#pragma once

namespace game {

class IStickyTiresEffect {
public:
    virtual float EffectFactor() const = 0; // 0..1
    virtual bool IsEffectActive() const = 0;
    virtual bool IsEquipped() const = 0;
    virtual float SkyhookDamping() const = 0;
    virtual float ReachTravelScale() const = 0;
    virtual float ReachExtensionSpeedScale() const = 0;
    virtual float ReachPullStiffness() const = 0;
    virtual float SteerAngleScale() const = 0;

protected:
    ~IStickyTiresEffect() = default;
};

} // namespace game
