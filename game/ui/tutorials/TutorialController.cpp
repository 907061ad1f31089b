/*
 * Shows one translated text and keeps it in the current language by comparing languages each
 * frame.
 */
#include "game/ui/tutorials/TutorialController.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/Text.h"
#include "game/localisation/LocalText.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(TutorialController) {
    BASE(Component);
    FIELD(m_Text);
    FIELD(m_BackImage);
}

void TutorialController::SetData(std::string_view textId) {
    m_TextId = textId;
    LocalText::Of(textId).ShowIn(*m_Text);
}

void TutorialController::OnFrame() {
    const Language language = TranslationManager::Instance()->CurrentLanguage();
    // The stored language starts as English, so under another language the first frame sets the
    // text once more, and later frames only after a change.
    if (std::exchange(m_Language, language) != language)
        LocalText::Of(m_TextId).ShowIn(*m_Text);
}

Ref<Rectangle> TutorialController::ContentRect() const {
    // Without a back image the bubble's own rectangle stands in.
    return m_BackImage ? m_BackImage->Get<Rectangle>() : Get<Rectangle>();
}

} // namespace game
