#pragma once

#include "engine/animation/tween.h"
#include "engine/base/ordered_map.h"
#include "engine/ui/pointer_events.h"
#include "screens/currency/currency_hud_widget.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class GameEntity;
class PropertyCard;
class TokenVisualInstance;
struct Auction;
struct AuctionParticipant;

class AuctionHouseSpeechBubble : public Component {
public:
    void Show();
    void Hide();
    // The bubble grows with it.
    void SetSpeechText(const std::string& key, LocalizedText::FormatItems items = {});

    static void Describe(Description& bubble);

private:
    Ref<UiRect> speechBubble;
    Ref<LocalizedText> speechLabel;
    float verticalPadding = 20, minimumWindowHeight = 164, maximumWindowHeight = 350;
};

// The screen's wallet. Its coins are shown without the player's bid, although only a win is ever paid.
class AuctionHouseResourceHudWidget : public CurrencyHudWidget {
public:
    void UpdateTotalBid(std::uint64_t newBid);
    std::uint64_t TotalBid() const { return totalBid; }
    bool HasEnoughSoftCurrency(std::uint64_t amount) const;  // counting the bid that it would replace
    bool HasEnoughHardCurrency(std::uint64_t amount) const;
    void EnableGetMoreCurrencyButtons() { SetGetMoreInteractable(true); }
    void DisableGetMoreCurrencyButtons() { SetGetMoreInteractable(false); }

    void OnStart() override {}  // flights go on landing in the top bar

private:
    std::uint64_t Committed(CurrencyType::Enum type) const override {
        return type == CurrencyType::SoftCurrency ? totalBid : 0;
    }
    void SetGetMoreInteractable(bool interactable);

    std::uint64_t totalBid = 0;
};

// A participant's paddle.
class BiddingHandWidget : public Component {
public:
    void ShowYouTag();
    void HideYouTag();
    void SetParticipantIcon(const UniqueId& id);
    void SetBidAmount(std::uint64_t amount);
    void ShowBidAmount() { bidComponent->SetActive(true); }
    void HideBidComponent() { bidComponent->SetActive(false); }
    void HideBidComponents();
    void ShowHighBidCrown() { highBidCrown->SetActive(true); }
    void HideHighBidCrown() { highBidCrown->SetActive(false); }
    void AnimateHand();

    void OnDisabled() override { HideYouTag(); }
    static void Describe(Description& hand);

private:
    Ref<SceneObject> youTag, highBidCrown, bidComponent;
    Ref<SceneObject> paddle;  // rests at its parent's origin
    Ref<TokenVisualInstance> visualInstance;
    Ref<TokenVisualInstance> figure;  // of the player, who has no face
    Ref<LocalizedText> bidAmountText;
    float raiseHandAmount = 2, raiseHandSpeed = 0.2f, lowerHandSpeed = 0.2f, pauseInAirTime = 0.5f;
    Sequence sequence;
};

class AuctionHouseBiddingHandController : public Component {
public:
    // The first participant is the player. Hands that are left over are hidden.
    void InitializeBiddingHands(const IPlayerProxy& player,
                                const std::vector<AuctionParticipant>& participants);
    void UpdateBid(const std::string& participantId, std::uint64_t amount);
    void UpdateHighestBidder(const std::string& participantId);
    void HideHighBidCrowns();

    static void Describe(Description& controller);

private:
    Ref<BiddingHandWidget> FindHand(const std::string& participantId, std::string_view asker) const;

    std::vector<Ref<BiddingHandWidget>> biddingHands;
    OrderedMap<std::string, Ref<BiddingHandWidget>> biddingHandsByParticipantId;
};

class AuctionHouseHighBidComponent : public Component {
public:
    void SetHighBid(const UniqueId& picture, std::uint64_t amount, bool isPlayers);
    static void Describe(Description& highBid);

private:
    Ref<TokenVisualInstance> highBidParticipantIcon;
    Ref<LocalizedText> txtHighBid;
    Ref<SceneObject> playersMark;  // shown while the player leads
};

class AuctionHouseMarketPriceComponent : public Component {
public:
    void SetMarketPrice(std::uint64_t price) { txtMarketPrice->SetNumber(static_cast<std::int64_t>(price)); }
    static void Describe(Description& market);

private:
    Ref<LocalizedText> txtMarketPrice;
};

// Lies on the bid button. A rival may raise the price while a finger rests there or is on its way: that tap pays
// nothing.
class AuctionHouseBidPress : public Component, public PressHandler {
public:
    static constexpr double SecondsToNotice = 0.4;

    void Open(std::uint64_t firstPrice);  // which the lobby has shown
    void Raise(std::uint64_t newPrice);
    bool RefusesTap();

    void OnPress(PointerEvent&) override;

private:
    std::uint64_t price = 0;
    double raisedAt = 0;
    std::optional<std::uint64_t> pressedPrice;
};

// The card that is on offer.
class AuctionHouseBiddingSlot : public Component {
public:
    void InitializeCard(const std::shared_ptr<GameEntity>& entity);
    static void Describe(Description& slot);

protected:
    Ref<PropertyCard> propertyCard;
};

// The same with a banner that tells how it ended.
class AuctionHouseRewardSlot : public AuctionHouseBiddingSlot {
public:
    void ShowLotItself();  // rather than its next upgrade
    void ShowWhatWasSold(const GameEntity& entity, const Auction& auction);
    void ShowWinState() { ShowBanner(winLocString, winColor); }
    void ShowLoseState() { ShowBanner(loseLocString, loseColor); }
    void HideBanner();
    static void Describe(Description& slot);

private:
    void ShowBanner(const std::string& key, const Color& color);

    Ref<Graphic> banner;
    Ref<LocalizedText> txtWinState;
    std::string winLocString = "AUCTIONHOUSE_BANNER_WON", loseLocString = "AUCTIONHOUSE_BANNER_SOLD";
    Color winColor = White, loseColor = White;
};

}  // namespace Velmora
