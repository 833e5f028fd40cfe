/*
 * Puts rewards on the screen as a picture and an amount. RewardIcons turns a currency or reward
 * type into a sprite name, and the components hand it their image and then write the number to
 * their label. ShowRewardContainer picks an arrangement by the number of rewards.
 */
#include "store/views/widgets/rewards.h"

#include "core/log/debug_tools.h"
#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "engine/ui/ui_rect.h"
#include "store/shop/rewards_content.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

void ShowIcon(Image& image, const std::string& name) {
    constexpr float LargestSmallIcon = 110;
    const Vector2 size = image.Object().GetRect()->Size();
    // The smaller side decides: 120 by 115 takes the sprite under "Large/", 120 by 110 doesn't, as
    // 110 isn't above the limit. A name that already starts with "Large/" isn't given the prefix
    // twice.
    const bool needsLarge = std::min(size.x, size.y) > LargestSmallIcon && !name.starts_with("Large/");
    image.SetSprite(FindSprite(needsLarge ? "Large/" + name : name));
}

template <class Type>
void ShowReward(const RewardIcons& icons, Image& image, LocalizedText& label, Type type,
                std::uint64_t amount) {
    // The failure is only logged: the image keeps what it showed before, and the label still gets
    // the new amount.
    if (!icons.Show(image, type))
        DebugTools::LogError("Reward icon is undefined for type {0}.", EnumName(type));
    label.Localize({std::to_string(amount)});
}

}  // namespace

// Leans on the order of the enumerators: whatever stands from BronzeToken to PremiumToken counts
// as a token, so a new one placed between them does too.
bool IsTokenType(StoreCurrencyType type) {
    return type >= StoreCurrencyType::BronzeToken && type <= StoreCurrencyType::PremiumToken;
}

void RewardIcons::Describe(Description& icons) {
    using Self = RewardIcons;
    icons.Add<&Self::cashIcon, &Self::diamondIcon>();
}

bool RewardIcons::Show(Image& image, StoreCurrencyType type) const {
    using enum StoreCurrencyType;
    const std::pair<StoreCurrencyType, std::string> icons[] = {{Soft, cashIcon},
                                                               {Hard, diamondIcon},
                                                               {BronzeToken, "BronzeTicket"},
                                                               {SilverToken, "SilverTicket"},
                                                               {GoldToken, "GoldTicket"},
                                                               {PremiumToken, "PremiumTicket"}};
    for (const auto& [currency, name] : icons) {
        if (currency != type) continue;
        ShowIcon(image, name);
        return true;
    }
    return false;
}

bool RewardIcons::Show(Image& image, StoreRewardType type) const {
    // Rewards that are currencies take the currency's picture; of the rest only the two card types
    // have one.
    if (const auto currency = CurrencyOfReward(type)) return Show(image, *currency);
    if (type != StoreRewardType::Card && type != StoreRewardType::CardGacha) return false;
    ShowIcon(image, "Cards");
    return true;
}

void GameStorePitySingleReward::Describe(Description& reward) {
    using Self = GameStorePitySingleReward;
    reward.Add<&Self::fullBackground, &Self::burstAnimation>();
}

void GameStorePitySingleReward::PlayBurstAnimation() {
    burstAnimation->SetTrigger("Burst");
}

void GameStorePitySingleReward::SetFullBackground(bool isFull) {
    fullBackground->SetActive(isFull && !isPopupReward);
}

void GameStoreRewardValue::Describe(Description& value) {
    using Self = GameStoreRewardValue;
    value.AddOptional<&Self::gameStorePitySingleReward>();
    value.Add<&Self::valueLabel>();
    value.AddOptional<&Self::icon>();
    value.Include(&GameStoreRewardValue::icons);
}

void GameStoreRewardValue::SetValue(std::uint64_t amount) {
    valueLabel->Localize({std::to_string(amount)});
    valueLabel->Object().SetActive(true);
}

void GameStoreRewardValue::SetValue(StoreCurrencyType type, std::uint64_t amount) {
    // Here the result is passed over, so a currency without a picture keeps the former icon and
    // nothing is logged.
    if (icon) icons.Show(*icon, type);
    SetValue(amount);
}

void GameStoreEndlessItemReward::Describe(Description& reward) {
    using Self = GameStoreEndlessItemReward;
    reward.Add<&Self::image, &Self::label>();
    reward.AddOptional<&Self::animator>();
    reward.Include(&GameStoreEndlessItemReward::rewardIcons);
}

// Leaves currencyType as it was, so Currency() tells the last type set through the other overload,
// or Real at first.
void GameStoreEndlessItemReward::SetInfo(StoreRewardType type, std::uint64_t amount) {
    ShowReward(rewardIcons, *image, *label, type, amount);
}

void GameStoreEndlessItemReward::SetInfo(StoreCurrencyType type, std::uint64_t amount) {
    currencyType = type;
    ShowReward(rewardIcons, *image, *label, type, amount);
}

std::vector<Ref<GameStoreEndlessItemReward>> ShowRewardContainer(
    const std::vector<Ref<SceneObject>>& containers, std::size_t rewardCount) {
    // With three containers, a count of 2 switches on only containers[1]. A count of 0 or 4
    // switches all of them off.
    for (std::size_t i = 0; i < containers.size(); ++i) containers[i]->SetActive(i + 1 == rewardCount);
    // Guards the index below: a count of 0 would wrap round when 1 is taken from it.
    if (rewardCount == 0 || rewardCount > containers.size()) return {};
    return containers[rewardCount - 1]->GetAllBelow<GameStoreEndlessItemReward>();
}

}  // namespace Velmora
