#pragma once

#include "messages/player.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class Button;
class LocalizedText;
class PageDot;
class Template;
class TokenSlot;
class TokenVisualInstance;

// One token with its story, and the button that makes it the player's.
class TokenInformationSheet : public Component {
public:
    // Without a callback there is no button.
    void Show(const UniqueId& token, std::function<void()> onSelect);
    void ClosePopup() { Object().SetActive(false); }

    void OnCreated() override;
    static void Describe(Description& sheet);

private:
    Ref<TokenVisualInstance> tokenVisual;
    Ref<Button> backButton, selectButton;
    Ref<LocalizedText> titleText, informationText;
    std::string tokenInformationPrefix = "TOKENCOLLECTION_TEXT_";

    std::function<void()> onSelected;
};

// All tokens of the game, a category to a page.
class TokenCollectionView : public BaseCommunicatorView {
public:
    static constexpr int MAXIMUM_TOKEN_PER_CATEGORY = 8;  // further ones aren't shown

    void OnCreated() override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    static void Describe(Description& view);

private:
    void ShowPage();
    void TurnPage(int by);
    void MarkToken(const UniqueId& token);
    void OnSlotClicked(TokenSlot& slot);
    void ExplainLock(const GameEntity& token);

    Ref<Button> backButton, leftArrow, rightArrow;
    Ref<SceneObject> slotContainer, pageDotContainer;
    std::shared_ptr<Template> slotTemplate, pageDotTemplate;
    Ref<TokenInformationSheet> sheet;
    Ref<LocalizedText> tokenCounter, categoryLabel;
    std::string arrowClick = "Evt_Flip";

    PendingAnswers answers{*this};
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<const PlayerTokenTable> catalogue;
    int currentCategoryIndex = 0;
    std::vector<Ref<TokenSlot>> tokenSlots;
    std::vector<Ref<PageDot>> pageDots;
};

}  // namespace Velmora
