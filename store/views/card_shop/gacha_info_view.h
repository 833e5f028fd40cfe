/*
 * Declares the popup with a pack's odds and rewards, its lines and rows, and the data it is opened
 * with. The opener supplies the pack and the action for buying. The controller gathers totals from
 * the contents before it shows them.
 */
#pragma once

#include "store/bridges/card_inventory_bridge.h"
#include "store/database/store_records.h"
#include "store/views/assets/addressed_assets.h"
#include "store/views/frame/view_controller.h"
#include "store/views/widgets/decorations.h"

namespace Velmora {

class Button;
class GameStoreTimer;

struct GameStoreGachaInfoViewData : BaseViewData {
    std::shared_ptr<const GameStoreCardPackStaticData> item;
    DateTime serverTime;
    // The state at the time of opening; the popup hides its buy button by it.
    bool inCooldown = false;
    // May be empty, and is emptied by the first press.
    std::function<void()> onBuyPressed;
};

// The chance of one number of stars, or of one size of a bonus in coins.
class GameStoreGachaInfoViewOddsLine : public Component {
public:
    void Show(int marks, float chance, bool isFirst, const std::string& tint);
    static void Describe(Description& line);

private:
    Ref<SceneObject> sectionName;
    Ref<Image> gradient;
    Ref<Label> oddsLabel;
    Ref<SceneObject> ratings;  // its children are the marks
};

// Ties a kind of reward to its row in the popup. ShowReward takes the first entry with a matching
// type.
struct GameStoreGachaInfoViewReward {
    StoreRewardType rewardType = StoreRewardType::None;
    Ref<SceneObject> row;
    Ref<LocalizedText> label;

    static void Describe(Description& reward);
};

// What a pack holds, and how likely each thing is.
class GameStoreGachaInfoViewController : public ViewControllerOf<GameStoreGachaInfoViewData> {
public:
    void OnViewInitialize() override;
    static void Describe(Description& view);

private:
    using Content = std::shared_ptr<const GameStoreContentStaticData>;
    // For cards marks is a number of stars, for coins the running number of the entry. The chance
    // is a share of 1.
    struct Odds {
        int marks;
        float chance;
    };

    const GameStoreCardPackStaticData& Pack() const { return *RequireViewData().item; }
    void ReadContent(const Content& content);
    void ReadBonus(const GameStoreContentStaticData& content);
    void ShowOdds(SceneObject& lines, const std::vector<Odds>& odds);
    void ShowTexts();
    void ShowReward(Content content);
    void ShowGuaranteedReward();
    void OnBuyPressed();

    Ref<Image> background, rewardsBackground;
    RaysHelper rays;
    Ref<LocalizedText> titleLabel, limitedOfferDescription, oddsTitle, rewardsTitle, guaranteedDescription,
        costLabel;
    Ref<SceneObject> limitedOfferContainer, guaranteedContainer, cardOdds, cashOdds;
    Ref<GameStoreTimer> timer;
    std::vector<GameStoreGachaInfoViewReward> rewards;
    Ref<Button> buyButton, closeButton;

    AddressedAssetCollection assets;
    // No value means that no answer came, and then no set is filtered out. An empty list is an
    // answer, and does filter.
    std::optional<std::vector<StoreCardData>> cards;
    // Covers guaranteed, drawn and bonus cards; ReadContent and ReadBonus only ever add to it.
    std::uint64_t cardsAmount = 0;
    int bonusCount = 0;
    Content guaranteedReward;
};

}  // namespace Velmora
