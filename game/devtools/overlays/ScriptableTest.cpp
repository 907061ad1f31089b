/*
 * Rebuilds the text each frame from the KeyCode of every pair in the translation manager's
 * collection, joined by commas, so a change there shows on the next frame.
 */
#include "game/devtools/overlays/ScriptableTest.h"

#include "engine/canvas/Text.h"
#include "game/localisation/TranslationManager.h"

namespace game {

DESCRIBE(ScriptableTest) {
    BASE(Component);
    FIELD(TextToControl);
}

void ScriptableTest::OnFrame() {
    std::vector<std::string_view> tags;
    for (const TranslationCharPair& pair : TranslationManager::Instance()->KeyCollection->KeysCollection)
        tags.push_back(pair.KeyCode);
    TextToControl->text = Join(tags, ", ");
}

} // namespace game
