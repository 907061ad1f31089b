// The journal's category of finds: a grid of them on the right page, and here the selected one with its text.
#pragma once

#include "game/input/ActionHandlers.h"
#include "game/screens/journal/UIJournalViewBase.h"

namespace engine {
class Image;
class ScrollView;
class Text;
} // namespace engine

namespace game {

class CollectibleConfig;
class TranslatedText;
class UIJournal_Extended_CollectiblesView;

class UIJournal_CollectiblesView final : public UIJournalViewBase {
    DESCRIBED(UIJournal_CollectiblesView)

    enum class Direction { North, South, West, East };
    static constexpr int k_Columns = 4;
    // Where a move leads in a grid of so many, counted row by row.
    static int Neighbour(int position, Direction direction, int count);

    UIJournalViewType ViewType() const override { return UIJournalViewType::Collectibles; }
    bool IsAdditionalView() const override { return false; }
    void Open() override;
    void Close() override;

    const std::vector<Ref<CollectibleConfig>>& Collectibles() const { return m_Collectibles; }
    void ApplySelectedItem(int itemId, bool firstOpen);

private:
    void OnFrame() override; // scrolls the description
    void GenerateContent();
    void Move(Direction direction);
    void ShowDetails(const CollectibleConfig& config);
    UIJournal_Extended_CollectiblesView& ExtendedView() const;

    Ref<Text> TotalCollectiblesText;
    Ref<TranslatedText> SelectedCollectibleText, DescriptionText;
    Ref<Image> m_CollectableImage;
    Ref<Object> m_EmptyIcon; // in its place for a page that is still out there
    Ref<ScrollView> m_DescriptionScroll;
    float m_DescriptionScrollSpeed = 500; // units a second

    std::vector<Ref<CollectibleConfig>> m_Collectibles; // in journal order
    int m_SelectedItemId = -1;
    ActionHandlers m_Input;
};

} // namespace game
