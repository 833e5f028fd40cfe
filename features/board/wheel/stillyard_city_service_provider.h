#pragma once

#include <algorithm>
#include <vector>

#include "messages/board_status.h"
#include "simulation/entities/game_entity.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

class StillyardSlotSetupModule;

// A city's set and how far the player has come with it: all that is saved.
struct StillyardDay {
    bool HasSet() const { return nextClaimIndex >= 0; }

    DateTime generationDate;  // UTC
    std::vector<UniqueId> generatedCardIds, generatedSlotIds;
    std::vector<int> winOrder;
    // Positions in the win order. A card waits for its claim while there is a position between the two.
    int lastClaimIndex = -1;  // claimed or passed over
    int nextClaimIndex = -1;  // won by the next spin
    int claimCount = 0;       // the free spin counts, the one for a video doesn't
    bool freeClaimConsumed = false, adClaimConsumed = false;
    std::vector<int> wonCards;  // and claimed: indices of the set
};

// The first moment of the next local date, in UTC like the argument.
DateTime NextLocalMidnight(DateTime utc);

// The wheel of one city. The StillyardServiceProvider makes it, fills its pool and ends its day.
class StillyardCityServiceProvider final : public GameplayServiceProvider {
public:
    void Setup(const UniqueId& city) { cityId = city; }
    void AddSetup(const GameEntityPtr& setup);
    // The tax cards and the city's cards. Until they are there, a loaded set has ids only.
    void SetPool(std::vector<GameEntityPtr> cards);
    void DropPool();
    bool IsReady() const { return isLoaded && hasPool; }

    const StillyardDay& Day() const { return day; }
    int SetNumber() const { return setNumber; }
    void EnsureCardAreGenerated();
    const std::vector<GameEntityPtr>& GeneratedCards() const { return generatedCards; }
    StillyardInfoOddsPopupData CardOdds() const;
    int TotalAvailableCardsCount() const;
    bool HasCardsToClaim() const { return day.HasSet() && day.nextClaimIndex < std::ssize(generatedCards); }
    bool HasRewardToClaim() const { return IsReady() && day.nextClaimIndex - day.lastClaimIndex > 1; }
    int CurrentRewardIndex() const { return HasRewardToClaim() ? day.winOrder[day.lastClaimIndex + 1] : -1; }
    bool IsClaimed(int cardIndex) const;  // or passed over
    bool IsWon(int cardIndex) const { return std::ranges::count(day.wonCards, cardIndex) > 0; }

    void EnsureNextDrawIsValid();
    void ConsumeFreeClaim() { day.freeClaimConsumed = true; }
    void ConsumePaidClaim();
    void ConsumeAdClaim();
    GameEntityPtr ConsumeRewardClaim();  // one must be waiting

    // A set lasts for the local date on which it was drawn.
    bool CheckExpiry();  // whether the day of the set is over
    TimeSpan TimeLeftUntilReset() const;
    void SetGenerationDate(DateTime utc);
    void ResetCardSet();

    int Priority() const override { return 1; }
    bool ReceiveGameplayMessage(const GameplayMessage&) override { return false; }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    bool ReceiveLoadedData(AppSave& save) override;

private:
    const StillyardSlotSetupModule& SlotSetup() const;
    const GameEntity& CardAt(int position) const { return *generatedCards[day.winOrder[position]]; }
    void AdvanceToAValidCard();
    void BuildGeneratedCardFromIds();
    GameEntityPtr FindStandIn() const;

    UniqueId cityId;
    GameEntityPtr slotSetup;
    std::vector<GameEntityPtr> pool, generatedCards;
    StillyardDay day;
    DateTime expiry;  // UTC
    int setNumber = 0;
    bool isLoaded = false, hasPool = false;
};

}  // namespace Velmora
