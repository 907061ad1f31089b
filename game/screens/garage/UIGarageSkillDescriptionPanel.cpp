/*
 * Shows a skill's name and description, or hides the whole object when TryGetDescription gives
 * none. Refresh reads the part only once there is a description, which rules out a null pointer.
 */
#include "game/screens/garage/UIGarageSkillDescriptionPanel.h"

#include "engine/canvas/Text.h"
#include "game/localisation/TranslationManager.h"
#include "game/truck/parts/CarPart.h"

namespace game {

DESCRIBE(UIGarageSkillDescriptionPanel) {
    BASE(Component);
    FIELD(m_SkillNameText);
    FIELD(m_DescriptionText);
}

void UIGarageSkillDescriptionPanel::Refresh(const CarPart* carPart) {
    const std::optional<LocalText> description = TryGetDescription(carPart);
    GetObject().SetActive(description.has_value());
    if (description) {
        LocalText::Of(carPart->VisualName()).ShowIn(*m_SkillNameText);
        description->ShowIn(*m_DescriptionText);
    }
}

std::optional<LocalText> UIGarageSkillDescriptionPanel::TryGetDescription(const CarPart* carPart) {
    if (!carPart || carPart->Category() != CarPartType::Skills || !carPart->IsUnlocked())
        return std::nullopt;
    // A skill named Turbo is looked up as TUT_SKILL_TURBO.
    const std::string key = "TUT_SKILL_" + ToUpper(carPart->Name());
    if (!TranslationManager::TranslationExistsIncludingEditor(key))
        return std::nullopt;
    // A key may exist and still have an empty text, which counts as having no description, so the
    // panel is hidden then too.
    const LocalText description = LocalText::Of(key);
    return description.text.empty() ? std::nullopt : std::optional(description);
}

} // namespace game
