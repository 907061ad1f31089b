// A mission's delivery note: name, pay, from whom to whom, and both goals with how they stand.
#pragma once

#include "game/foundation/kinds/ContractorKey.h"
#include "game/foundation/settings/Language.h"

namespace engine {
class Image;
class Text;
} // namespace engine

namespace game {

class MissionConfig;
class MissionKeeper;
class TranslatedText;
class UIJournal_Medal;

class UIJournal_MissionSheet final : public Component {
    DESCRIBED(UIJournal_MissionSheet)

    struct Party {
        DESCRIBED(Party)
        void Show(ContractorKey contractor, const std::string& addressKey) const;

        Ref<Image> Icon;
        Ref<TranslatedText> NameText, AddressText;
    };
    struct Goal {
        DESCRIBED(Goal)
        void Show(const MissionKeeper& keeper, bool isBasicGoal) const;

        Ref<UIJournal_Medal> Icon;
        Ref<Text> TitleText, StatusText, DescriptionText;
    };

    void Show(Ref<MissionConfig> mission);

private:
    void OnFrame() override; // the goals' texts come translated, and don't follow the language by themselves

    Ref<TranslatedText> m_MissionNameText;
    Ref<Text> m_RewardAmountText;
    Party m_From, m_To;
    Goal m_BasicGoal, m_AdditionalGoal;

    Ref<MissionConfig> m_Mission;
    Language m_Language = Language::English;
};

} // namespace game
