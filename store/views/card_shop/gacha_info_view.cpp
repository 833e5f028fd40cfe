/*
 * Fills the popup that tells what a pack holds and how likely each draw is. The contents are read
 * twice: ReadContent gathers the odds, the number of cards and the guaranteed reward, then
 * ShowReward writes the rows from those totals. ShowOdds serves both the card and the coin
 * section, and each call replaces what its section showed before. Buying is left to the callback
 * in the view data, which runs after the popup has closed.
 */
#include "store/views/card_shop/gacha_info_view.h"

#include "core/log/debug_tools.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "services/localization/localization_service.h"
#include "services/localization/number_localization.h"
#include "store/database/game_store_database.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/item_widget.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// The lowest number of stars that the set has: one with 3 and 5 counts as 3. A result of 0 means
// none, and ReadBonus leaves such a set out.
int StarsOf(const ItemSet& set) {
    for (int stars = 1; stars <= CardSet::MaxStars; ++stars) {
        if (set.HasStars(stars)) return stars;
    }
    return 0;
}

}  // namespace

void GameStoreGachaInfoViewOddsLine::Describe(Description& line) {
    using Self = GameStoreGachaInfoViewOddsLine;
    line.Add<&Self::sectionName, &Self::gradient, &Self::oddsLabel, &Self::ratings>();
}

void GameStoreGachaInfoViewOddsLine::Show(int marks, float chance, bool isFirst, const std::string& tint) {
    // With 5 children and 3 marks, the first three are on and the last two off. More marks than
    // children just turn them all on.
    for (int i = 0; i < ratings->ChildCount(); ++i) ratings->Child(i).SetActive(i < marks);
    sectionName->SetActive(isFirst);
    // The chance is a share of 1, so 0.125 is shown as 12.5 percent, formatted with two decimals.
    oddsLabel->SetText(LocalizationService::GetDynamicValue(
        "GAMESTORE_INFO_PERCENT", {NumberLocalization::WithDecimals(chance * 100.0, 2)}));
    TintFromText(*gradient, tint);
}

void GameStoreGachaInfoViewReward::Describe(Description& reward) {
    using Self = GameStoreGachaInfoViewReward;
    reward.Add<&Self::rewardType, &Self::row, &Self::label>();
}

void GameStoreGachaInfoViewController::Describe(Description& view) {
    using Self = GameStoreGachaInfoViewController;
    view.Add<&Self::background, &Self::rewardsBackground, &Self::rays, &Self::titleLabel,
             &Self::limitedOfferContainer, &Self::limitedOfferDescription, &Self::timer, &Self::oddsTitle,
             &Self::rewardsTitle, &Self::cardOdds, &Self::cashOdds, &Self::rewards,
             &Self::guaranteedContainer, &Self::guaranteedDescription, &Self::buyButton, &Self::costLabel,
             &Self::closeButton>();
}

void GameStoreGachaInfoViewController::OnViewInitialize() {
    closeButton->clicked.Add(this, [this] { CloseView(); });
    buyButton->clicked.Add(this, &GameStoreGachaInfoViewController::OnBuyPressed);
    const GameStoreGachaInfoViewData& data = RequireViewData();

    // Without an answer the odds stand as the tables have them.
    CardInventoryBridge::Instance().RequestAllCardDataForCitySynchronous(
        CityType::AllCities, [self = Ref(this)](const std::vector<StoreCardData>& all) {
            if (self) self->cards = all;
        });
    // Empty odds hide a section, so one that no content fills stays out of sight.
    ShowOdds(*cardOdds, {});
    ShowOdds(*cashOdds, {});
    const auto contents = RowsAs<GameStoreContentStaticData>(Pack().GetItemContent());
    // A full pass before the first row is written, since the label of the cards needs the total.
    // One guaranteed card and four drawn ones in separate contents must read as 5, whichever comes
    // first.
    for (const Content& content : contents) ReadContent(content);
    for (const auto& reward : rewards) reward.row->SetActive(false);
    for (const Content& content : contents) ShowReward(content);
    ShowGuaranteedReward();

    assets.Push(AddressedAssetsHelper::LoadSprite(Pack().popupContainerAssetID, *background));
    assets.Push(AddressedAssetsHelper::LoadSprite(Pack().popupDisplayAreaAssetID, *rewardsBackground));
    rays.SetRays(Pack().popupFXRays, Pack().popupFXRaysColor);
    limitedOfferContainer->SetActive(
        TimerHelper::InitializeTimer(*timer, Pack().TryGetTimeRequirement(), data.serverTime));
    ShowTexts();

    // During a cooldown the popup only informs: the button is hidden and its price isn't set.
    buyButton->Object().SetActive(!data.inCooldown);
    if (!data.inCooldown) PriceLabel::ShowCardPack(*costLabel, Pack());
}

// --- the odds ---

void GameStoreGachaInfoViewController::ReadContent(const Content& content) {
    if (content->rewardType == StoreRewardType::ItemContentGacha) return ReadBonus(*content);
    if (content->rewardType != StoreRewardType::CardGacha) return;
    // Counted before the check for a guaranteed star, so those cards are part of the total
    // although their content adds no line of odds.
    cardsAmount += content->GetCount();
    if (content->IsGuaranteedStar()) {
        guaranteedReward = content;
        return;
    }
    // The draw passes over a set that is still locked, and the others share its weight.
    WeightedItems<CardSet> sets = content->GetCardSetWeightedItems();
    // This has to happen before the weights are normalized. With weights of 50, 30 and 20 and the
    // last set locked, the others come to 50/80 and 30/80, or 62.5 and 37.5 percent.
    if (cards) std::erase_if(sets, [this](const auto& entry) { return !entry.item.CanGiveOneOf(*cards); });
    std::vector<Odds> odds;
    for (const auto& [set, chance] : GetNormalizedWeights(std::move(sets)))
        odds.push_back({StarsOf(set), chance});
    ShowOdds(*cardOdds, odds);
}

// Its first entry tells whether it is one of cards or of coins.
void GameStoreGachaInfoViewController::ReadBonus(const GameStoreContentStaticData& content) {
    const auto entries = content.GetItemContentGachaWeightedItems();
    if (entries.empty()) return;
    std::vector<Odds> odds;
    if (entries.front().item.IsCard()) {
        cardsAmount += content.GetCount();
        for (const auto& [set, chance] : entries) {
            // A set without stars gets no line, and the other chances stay as they are instead of
            // being scaled up.
            if (StarsOf(set) > 0) odds.push_back({StarsOf(set), chance});
        }
        ShowOdds(*cardOdds, odds);
    } else if (entries.front().item.IsSoftCurrency()) {
        bonusCount = static_cast<int>(entries.size());
        for (const auto& [set, chance] : entries) {
            // Coins have no stars, so the lines are numbered in the order of the entries: the
            // first gets one mark, the second two.
            if (set.IsSoftCurrency()) odds.push_back({static_cast<int>(odds.size()) + 1, chance});
        }
        ShowOdds(*cashOdds, odds);
    }
}

void GameStoreGachaInfoViewController::ShowOdds(SceneObject& lines, const std::vector<Odds>& odds) {
    // The first colour of the gradient tints all lines. The check is needed because front must not
    // be called on an empty list.
    const std::string tint = Pack().popupText2Color.empty() ? "" : Pack().popupText2Color.front();
    lines.SetActive(!odds.empty());
    std::size_t index = 0;
    // Inactive lines have to be included, since an earlier call with fewer odds has switched them
    // off and they couldn't be found again. Odds beyond the number of lines aren't shown.
    for (const auto& line : lines.GetAllBelow<GameStoreGachaInfoViewOddsLine>(Include::Inactive)) {
        line->Object().SetActive(index < odds.size());
        if (index < odds.size()) line->Show(odds[index].marks, odds[index].chance, index == 0, tint);
        ++index;
    }
}

// --- the rest ---

void GameStoreGachaInfoViewController::ShowReward(Content content) {
    if (content->rewardType == StoreRewardType::ItemContentGacha) {
        const auto entries = RowsAs<GameStoreContentStaticData>(
            GameStoreDatabase::Current().ParseAndGetItemContentGachaData(content->items));
        if (entries.empty()) return;
        // A bonus is shown as its first entry, the same one that ReadBonus goes by. Only the local
        // pointer changes, so the pack's contents stay as they are.
        content = entries.front();
    }
    const auto reward =
        std::ranges::find(rewards, content->rewardType, &GameStoreGachaInfoViewReward::rewardType);
    // A type without a row in the popup is left out without an error; the error below is for a
    // type that has a row but no text.
    if (reward == rewards.end()) return;
    reward->row->SetActive(true);

    LocalizedText& label = *reward->label;
    const std::string amount = std::to_string(content->GetCount());
    if (content->rewardType == StoreRewardType::CardGacha) {
        label.LocalizeKeyWithParameters(cardsAmount == 1 ? "GAMESTORE_CARDPACK_CARD_REWARD_SINGLE"
                                                         : "GAMESTORE_CARDPACK_CARD_REWARD_MULTIPLE",
                                        {std::to_string(cardsAmount)});
    } else if (content->rewardType == StoreRewardType::HardCurrency) {
        label.LocalizeKeyWithParameters("MULTIOFFER_HARDCURRENCYCOUNTER", {amount});
    } else if (content->rewardType == StoreRewardType::SoftCurrency) {
        // The amount is followed by a plus once ReadBonus has met a draw of coins, so 500 becomes
        // 500+.
        label.LocalizeKeyWithParameters("MULTIOFFER_SOFTCURRENCYCOUNTER",
                                        {bonusCount > 0 ? amount + "+" : amount});
    } else {
        DebugTools::LogError("No defined content data for {0}.", EnumName(content->rewardType));
    }
}

void GameStoreGachaInfoViewController::ShowGuaranteedReward() {
    // Both are needed, as the text takes the number of cards and the rating's id as its
    // parameters.
    const bool isShown = guaranteedReward && !Pack().starRatingAssetID.empty();
    guaranteedContainer->SetActive(isShown);
    if (!isShown) return;
    const std::uint64_t count = guaranteedReward->GetCount();
    guaranteedDescription->LocalizeKeyWithParameters(
        count == 1 ? "GAMESTORE_CARDPACK_REWARD_SINGLE" : "GAMESTORE_CARDPACK_REWARD_MULTIPLE",
        {std::to_string(count), Pack().starRatingAssetID});
}

void GameStoreGachaInfoViewController::ShowTexts() {
    const GameStoreCardPackStaticData& pack = Pack();
    // An empty id keeps the text that the label already has, while material and colours are set in
    // either case.
    if (!pack.popupText1LocalizationID.empty()) titleLabel->LocalizeKey(pack.popupText1LocalizationID);
    for (const auto& title : {titleLabel, oddsTitle, rewardsTitle}) {
        AddressedAssetsHelper::LoadMaterial(pack.popupText1Material, *title);
        LabelExtensions::SetColorGradient(*title, pack.popupText1Color);
    }
    if (!pack.popupText2LocalizationID.empty())
        limitedOfferDescription->LocalizeKey(pack.popupText2LocalizationID);
    AddressedAssetsHelper::LoadMaterial(pack.popupText2Material, *limitedOfferDescription);
    LabelExtensions::SetColorGradient(*limitedOfferDescription, pack.popupText2Color);
}

void GameStoreGachaInfoViewController::OnBuyPressed() {
    // The callback is taken out before closing, so the purchase doesn't depend on the view or its
    // data afterwards. Emptying it also means that a second press can't buy again.
    const auto buy = std::exchange(RequireViewData().onBuyPressed, {});
    CloseView();
    if (buy) buy();
}

}  // namespace Velmora
