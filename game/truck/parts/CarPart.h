// An entry of the catalogue: a part, and whether the player has unlocked and bought it.
#pragma once

#include "game/truck/parts/BodyColorSettings.h"
#include "game/truck/parts/CargoSpaceSettings.h"
#include "game/truck/parts/SkillSetting.h"

namespace game {

class CarPart {
    DESCRIBED(CarPart)

    Ref<ScriptableCarObject> Setting() const;
    // None unless there is an entry and its setting is a T.
    template <class T>
    static Ref<T> SettingOf(const CarPart* part) {
        return part ? part->Setting().As<T>() : nullptr;
    }

    // These three also answer without a setting.
    CarPartType Category() const { return Setting() ? Setting()->Category() : CarPartType::None; }
    bool IsAvailableInShop() const { return Setting() && Setting()->IsAvailableInShop(); }
    bool IsHiddenInDemo() const { return Setting() && Setting()->IsHiddenInDemo(); }

    const std::string& Name() const { return Setting()->Name(); }
    Ref<Object> GetAsset() const { return Setting()->GetAsset(); }
    int Price() const { return Setting()->Price(); }
    int ScrapPrice() const { return Setting()->ScrapPrice(); }
    const std::string& VisualName() const { return Setting()->VisualName(); }
    float Quality() const { return Setting()->Quality(); }
    Ref<Sprite> Icon() const { return Setting()->Icon(); }
    Ref<Sprite> IconForUI() const { return Setting()->IconForUI(); }
    Ref<Sprite> IconOutline() const { return Setting()->IconOutline(); }
    bool IsStartingPart() const { return Setting()->IsStartingPart(); }

    bool IsUnlocked() const;
    void SetUnlocked(bool isUnlocked);
    bool IsBought() const; // or a gift
    bool IsGift() const;   // a free skill is owned once it is unlocked
    void SetBought(bool isBought);
    CarPartStatus GetCarPartStatus() const;

    // Which fields mean something to an author, who fills exactly one.
    bool AllSettingsNull() const { return !Setting(); }
    bool ShowBaseCarSetting() const { return AllSettingsNull() || m_BaseCarSettings; }
    bool ShowSkillSetting() const { return AllSettingsNull() || m_SkillSettings; }
    bool ShowCargoSpaceSetting() const { return AllSettingsNull() || m_CargoSpaceSettings; }
    bool ShowBodyColorSetting() const { return AllSettingsNull() || m_BodyColorSettings; }

private:
    CarPartStatus m_CarPartStatus = CarPartStatus::Locked;
    Ref<BaseCarSettings> m_BaseCarSettings;
    Ref<SkillSetting> m_SkillSettings;
    Ref<CargoSpaceSettings> m_CargoSpaceSettings;
    Ref<BodyColorSettings> m_BodyColorSettings;

    bool m_IsUnlockedNS = false, m_IsBoughtNS = false; // as the saved loadout has it
};

} // namespace game
