#include "game/screens/dialogue/UIDialoguePanelView.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "game/screens/dialogue/DialogueCamera.h"
#include "game/screens/dialogue/UIText.h"
#include "game/ui/UIManager.h"

namespace game {

DESCRIBE(UIDialoguePanelView) {
    BASE(UIPanelViewBase);
    FIELD(DialogUIAnimator);
    FIELD(DialogText);
    FIELD(DialogPerson);
    FIELD(m_ColorableImages);
}

void UIDialoguePanelView::Init() {
    UIPanelViewBase::Init();
    DialogueCamera = UIManager::DialogueCamera();
}

void UIDialoguePanelView::SetVisible(bool isVisible) {
    // Over the road the portraits fade. If the panel is hidden once more, another screen comes, and they go at once.
    if (!isVisible && !IsVisible() && DialogueCamera)
        DialogueCamera->Hide();
    UIPanelViewBase::SetVisible(isVisible);
}

void UIDialoguePanelView::SetWindowColor(Color color) {
    for (const Ref<Image> image : m_ColorableImages)
        if (image)
            image->color = color;
}

} // namespace game
