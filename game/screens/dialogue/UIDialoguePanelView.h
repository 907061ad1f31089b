// The panel of a talk: the box with the sentence, and the speaker's name on a plate in their colour.
#pragma once

#include "engine/maths/Color.h"
#include "game/ui/UIPanelViewBase.h"

namespace engine {
class Animator;
class Image;
} // namespace engine

namespace game {

class DialogueCamera;
class UIText;

class UIDialoguePanelView final : public UIPanelViewBase {
    DESCRIBED(UIDialoguePanelView)

    UIViewType ViewType() const override { return UIViewType::DialogueMenu; }
    void Init() override;
    void Clear() override {}
    void SetVisible(bool isVisible) override;

    void SetWindowColor(Color color);

    Ref<Animator> DialogUIAnimator; // on the box
    Ref<UIText> DialogText, DialogPerson;

    Ref<game::DialogueCamera> DialogueCamera;

private:
    std::vector<Ref<Image>> m_ColorableImages;
};

} // namespace game
