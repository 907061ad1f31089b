// A package's card in the packing screen's list.
#pragma once

#include "game/cargo/RegisteredPackage.h"

namespace engine {
class Animator;
class Button;
class Image;
class Rectangle;
} // namespace engine

namespace game {

class PackageInfo;
class StagedPackage;

class UIPackagedItem final : public Component {
    DESCRIBED(UIPackagedItem)
    enum class PackageItemAnimatorState { Unselected, Selected, PickedUp, PlacedDown, Dropped };

    void SetPackageInfo(Ref<game::PackageInfo> info, int orderId, const IPackageDataId& identity);

    void SetState(bool isPlaced); // also takes the mark away
    void SetMarkedForDrop() { MarkedForDrop = true; }
    void SetSelected(bool isSelected) const;
    void SetAnimationState(bool isSelected, bool isDragged = false);
    PackageItemAnimatorState AnimationState() const { return m_AnimationState; }

    bool IsOnGrid() const;
    bool IsResolvedForPacking() const { return IsOnGrid() || MarkedForDrop; }

    void OnMouseSelect() const;

    Ref<Button> ButtonTarget;
    Event<int> MouseSelected; // with OrderId

    Ref<game::PackageInfo> PackageInfo;
    RegisteredPackage Identity;
    int OrderId = 0;
    int CurrentHp = 0;
    bool MarkedForDrop = false;
    Ref<StagedPackage> Staged; // while its package is on the grid

private:
    void OnFrame() override;
    PackageItemAnimatorState GetAnimationState(bool isSelected, bool isDragged) const;

    Ref<Animator> m_Animator;
    Ref<Object> AnySelectionRoot;
    Ref<Image> PackageImage;
    Ref<Rectangle> m_Plate;        // grows with the picture
    float m_ScaleUpBorder = 0.05f; // half the height of the band in which it grows, as a share of the screen's

    PackageItemAnimatorState m_AnimationState = PackageItemAnimatorState::Unselected;
    bool m_IsPlaced = false;
};
DESCRIBE_ENUM(UIPackagedItem::PackageItemAnimatorState, Unselected, Selected, PickedUp, PlacedDown, Dropped)

} // namespace game
