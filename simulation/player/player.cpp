/*
 * Holds the player's wallet, levels and day count and connects them with the save and with game
 * actions. Transactions change the wallet first and are then announced, so that missions and other
 * listeners see the new state. Loading fills the player from the record and afterwards corrects
 * the dates in it against the current time.
 */
#include "simulation/player/player.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "simulation/entities/equivalences.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/player/player_app_save.h"
#include "simulation/player/player_service.h"

namespace Velmora {

Player::Player(std::string id, std::string name, std::string picture)
    : playerId(std::move(id)),
      name(std::move(name)),
      picture(std::move(picture)),
      lastDayServerDateTimeSaved(TimeService::UtcNowTime()) {}

void Player::OnIdentificationRequested(ServiceIdentificationAction action) {
    PlayerService::ReceiveIdentificationFor(*this, action);
}

// A withdrawal broadcasts Spend with the amount and then Reach with the new balance; other
// transactions broadcast Reach alone. Taking 30 from 100 gives Spend 30 and Reach 70.
void Player::ExecuteTransaction(MessageCommunicator& communicator, const Transaction& transaction) {
    wallet.Execute(transaction);
    MarkAsNeedsSaving();
    const UniqueId currency = CurrencyEquivalence::ConvertToUniqueId(transaction.typeOfCurrency);
    if (transaction.transactionType == TransactionTypes::Withdrawal) {
        GameActionMessage::Broadcast<Tags::Spend>(communicator, {currency}, transaction.amount);
    }
    GameActionMessage::Broadcast<Tags::Reach>(communicator, {currency},
                                              wallet.GetCurrencyAmount(transaction.typeOfCurrency));
}

// Totals exist for hard and soft currency only, so callers have to expect null for the rest. The
// pointer leads into this player and lives no longer than it.
CurrencyTotals* Player::TotalsOf(CurrencyType::Enum type) {
    if (type == CurrencyType::HardCurrency) return &hardTotals;
    return type == CurrencyType::SoftCurrency ? &softTotals : nullptr;
}

void Player::AddPlayerLevelDataModule(std::shared_ptr<const PlayerLevelDataModule> module) {
    playerLevelDataModules.push_back(std::move(module));
    // Keeps the modules in order of level whatever order they arrive in; equal levels stay in
    // order of arrival.
    std::ranges::stable_sort(playerLevelDataModules, {},
                             [](const auto& entry) { return entry->GetPlayerLevelData().level; });
}

void Player::RetrieveSaveData(AppSaveList& saves) {
    // Play time goes to the preferences, not into the record, so it is stored separately here.
    playTime.Store();
    const auto save = NewSave<PlayerAppSave>();
    save->AddToSave(*this);
    saves.push_back(save);
}

void Player::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<PlayerAppSave>());
}

void Player::LoadData(const PlayerAppSave& save) {
    save.LoadTo(*this);
    OnClockChanged();
    UpdateDayCount();
}

// After a clock that ran ahead has been put right, nobody waits for the day on which a pack seemed to be claimed.
void Player::OnClockChanged() {
    lastFreePackClaimDateTime = std::min(lastFreePackClaimDateTime, TimeService::UtcNowTime());
}

void Player::UpdateDayCount() {
    const DateTime now = TimeService::UtcNowTime();
    // Calendar days are compared, not spans of 24 hours: from 23:50 to 00:10 counts as a new day.
    // An absence of five days adds one, as the count is of days played.
    if (now.Date() <= lastDayServerDateTimeSaved.Date()) {
        lastDayServerDateTimeSaved = std::min(lastDayServerDateTimeSaved, now);  // a clock may have run ahead
        return;
    }
    ++dayCount;
    lastDayServerDateTimeSaved = now;
    GameActionMessage::Broadcast<Tags::Reach>(Bus(), {ConstsFilter::DaysPlayedCount}, dayCount);
}

}  // namespace Velmora
