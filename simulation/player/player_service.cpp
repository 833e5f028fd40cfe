/*
 * Serves the messages that concern the current player: money, loading, profile and progress
 * reports. Handlers registered through OnWithPlayer either run at once or are kept and run by
 * OnRegister in the order their messages came. Money takes two paths that both end in
 * Player::ExecuteTransaction: requested transactions are first tried on a copy of the wallet,
 * while collected rewards are deposited one by one. On both paths the totals are raised just
 * before the wallet changes, and the requester gets a reply at the end.
 */
#include "simulation/player/player_service.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/base/guard.h"
#include "engine/files/preferences.h"
#include "messages/analytics.h"
#include "messages/backend.h"
#include "messages/entities.h"
#include "messages/evaluation_reports.h"
#include "messages/rewards.h"
#include "simulation/entities/equivalences.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/player/economy_events.h"
#include "simulation/player/player_app_save.h"
#include "simulation/player/retention.h"

namespace Velmora {
namespace {

// A type of its own lets the level handler subscribe to the answer to its own request.
struct PlayerLevelEntities : GameEntityByIdResponse {};

TransactionStatus StatusOf(bool succeeded) {
    return succeeded ? TransactionStatus::Succeeded : TransactionStatus::Failed;
}

}  // namespace

// T is the message subscribed to and Argument is what the handler takes. They differ for the two
// evaluation reports, which share one handler.
template <class T, class Argument>
void PlayerService::OnWithPlayer(void (PlayerService::*handler)(const Argument&)) {
    On<T>([this, handler](const T& message) {
        if (currentPlayer) return (this->*handler)(message);
        // The message is only a reference here, so a kept copy has to last until the player
        // exists. The handler is then called without another test, because OnRegister sets
        // currentPlayer before it runs the list.
        waitingForPlayer.push_back([this, handler, kept = Keep(message)] { (this->*handler)(*kept); });
    });
}

void PlayerService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    LoadOn<GameLoadingGameplayNotice>(&PlayerService::OnLoadDataResponse);
    On<GameLoadingChangeContextNotice>([this] {
        if (currentPlayer) currentPlayer->Clean();
    });
    On<ReferenceTimeChanged>([this] {
        if (currentPlayer) currentPlayer->OnClockChanged();
    });

    OnWithPlayer<PlayerProxyRequest>(&PlayerService::OnPlayerProxyRequest);
    OnWithPlayer<TransactionRequest>(&PlayerService::OnTransactionRequest);
    OnWithPlayer<TransactionMultipleRequest>(&PlayerService::OnTransactionMultipleRequest);
    OnWithPlayer<CollectResourceRewardRequest>(&PlayerService::OnCollectResourceRewardRequest);
    OnWithPlayer<PlayerSettingsConfirmed>(&PlayerService::OnPlayerSettingsConfirmed);
    OnWithPlayer<AuctionWon>(&PlayerService::OnAuctionWon);
    OnWithPlayer<ReachReportBroadcast>(&PlayerService::OnEvaluationReport);
    OnWithPlayer<GainReportBroadcast>(&PlayerService::OnEvaluationReport);
    On(&PlayerService::OnFetchGameResetData);

    // These are asked for once there is a player.
    On<PlayerLevelEntities>([this](const PlayerLevelEntities& response) {
        for (const GameEntityPtr& entity : response.content) {
            if (const auto* module = entity->GetModule<PlayerLevelDataModule>()) {
                // The pointer shares ownership with the entity but points to the module inside it,
                // so the entity stays alive as long as the player holds the module.
                currentPlayer->AddPlayerLevelDataModule({entity, module});
            }
        }
    });
    On<BackendPlayerInfoResponse>([this](const BackendPlayerInfoResponse& response) {
        // The broadcast that follows carries the new id to the session data, which stores it if it
        // differs.
        currentPlayer->playerId = response.playerId;
        BroadcastProfile();
    });
    On<PurityTestResponse>([this](const PurityTestResponse& response) {
        // The stored name was sent for testing on the first load. A name that fails leads to a
        // request to edit the profile; the name itself stays until new settings are confirmed.
        if (!response.isProfanityFree) Send(PlayerProfileEditMessage{});
    });
}

void PlayerService::OnAwake() {
    CheckRetention();
}

void PlayerService::OnRegister(Player& player) {
    if (currentPlayer) {
        const std::string error =
            Format("The current player '{0}' is already set, but you are trying to set a new one {1}",
                   currentPlayer->PlayerId(), player.PlayerId());
        Unregister(player);  // or its empty record would be saved over the real one
        throw StateError(error);
    }
    // Has to be set before the waiting requests run, since their handlers use currentPlayer
    // unchecked.
    currentPlayer = std::static_pointer_cast<Player>(player.shared_from_this());
    Send(RequestEntities<PlayerLevelEntities>({ConstsFilter::PlayerLevel}, TagMatchResultType::MatchFull));
    Send(BackendPlayerInfoRequest{});
    // The list is emptied before it is walked, so each kept request is run once.
    for (const auto& handle : std::exchange(waitingForPlayer, {})) Guard("a request to the player", handle);
}

void PlayerService::ApplicationStateChanged() {
    if (!currentPlayer) return;
    const bool hasFocus = Application::Current().HasFocus();
    // Told before OnQuit, so that the play time is stored after it has learned that the focus is
    // gone.
    currentPlayer->playTime.SetVisible(hasFocus);
    if (!hasFocus) OnQuit();  // there may be no other warning
}

void PlayerService::OnQuit() {
    if (!currentPlayer) return;
    // The order matters: the play time is stored before the preferences are written.
    currentPlayer->playTime.Store();
    Application::Current().Get<Preferences>().Save();
}

void PlayerService::OnPlayerProxyRequest(const PlayerProxyRequest& request) {
    Reply(request, {.playerProxy = currentPlayer});
}

// --- money ---

bool PlayerService::TryExecute(const std::vector<Transaction>& transactions) {
    // Each may be possible alone and yet not after the others.
    Wallet trial = currentPlayer->wallet;
    // A refusal at any point leaves the real wallet and the totals untouched. With 100 coins, two
    // withdrawals of 60 would each pass alone, but the second meets only 40 in the trial, so
    // neither is carried out.
    for (const Transaction& transaction : transactions) {
        try {
            trial.Execute(transaction);
        } catch (const Error& refusal) {
            DebugTools::LogRefusal("Refused {0}: {1}", transaction, refusal.what());
            return false;
        }
    }
    // Reached only when the whole list has passed. The real wallet starts from the same state as
    // the trial did and takes the transactions in the same order.
    for (const Transaction& transaction : transactions) {
        // Currencies without totals get nullptr here and change only the wallet.
        if (CurrencyTotals* totals = currentPlayer->TotalsOf(transaction.typeOfCurrency)) {
            if (transaction.transactionType == TransactionTypes::Withdrawal)
                totals->spent += transaction.amount;
            if (transaction.transactionType == TransactionTypes::Deposit)
                totals->earned += transaction.amount;
        }
        currentPlayer->ExecuteTransaction(Communicator(), transaction);
    }
    // An empty list also ends here, as a success that changed nothing.
    return true;
}

void PlayerService::OnTransactionRequest(const TransactionRequest& request) {
    const bool succeeded = TryExecute({request.transaction});
    if (succeeded && IsGachaCoin(RewardKindOf(request.transaction.typeOfCurrency).type))
        Send(GachaCurrencyTransactionDone{});
    // Sent whatever the outcome, whereas the multiple request below reports only after a success.
    SendCurrencyReport();
    Reply(request, {.status = StatusOf(succeeded)});
}

void PlayerService::OnTransactionMultipleRequest(const TransactionMultipleRequest& request) {
    const bool succeeded = TryExecute(request.transactions);
    if (succeeded) SendCurrencyReport();
    Reply(request, {.status = StatusOf(succeeded)});
}

void PlayerService::OnCollectResourceRewardRequest(const CollectResourceRewardRequest& request) {
    // Gifts count as purchased: 20 gems from a gift raise purchased by 20 and leave earned alone,
    // while 20 gems from a source other than these two do the reverse.
    const bool isPurchased =
        request.source == UniqueId(Consts::SHOP_PURCHASE_ORIGIN) || request.source == UniqueId("Gift");
    std::vector<Reward> failures;
    for (const Reward& reward : request.rewards) {
        const CurrencyType::Enum type = CurrencyEquivalence::ConvertToCurrencyType(reward.id);
        CurrencyTotals* totals = currentPlayer->TotalsOf(type);
        if (totals) (isPurchased ? totals->purchased : totals->earned) += reward.value;
        if (isPurchased) Broadcast(UpdateDisplayedCurrency{});

        const RewardKind& kind = RewardKindOf(type);
        // Money whose kind is None is still deposited below, but it isn't announced as collected.
        if (kind.IsMoney() && kind.type != RewardType::None) {
            GameActionMessage::Broadcast<Tags::Collect>(
                Communicator(), {CurrencyEquivalence::ConvertToUniqueId(type)}, reward.value);
        }
        if (kind.IsMoney()) {
            currentPlayer->ExecuteTransaction(Communicator(),
                                              {TransactionTypes::Deposit, reward.value, type});
        } else {
            // A reward that isn't money is logged and handed back to the requester, and the loop
            // goes on, so one unknown id doesn't hold up the rest.
            DebugTools::LogError("PlayerService fails to process resource with id:{0}", reward.id);
            failures.push_back(reward);
        }
        // Broadcast for failed rewards too, once per reward, so it doesn't mean that something was
        // paid in.
        Broadcast(RewardProcessedMessage{.source = request.source});
    }
    SendCurrencyReport();
    // The list is empty when each reward was money.
    Reply(request, {.failedCollect = std::move(failures)});
}

// Reads the wallet and the totals as they are now, so it has to be called after the changes it
// should show.
void PlayerService::SendCurrencyReport() {
    const Player& player = *currentPlayer;
    Send(AnalyticsCurrencyReport{
        .softCurrency = player.wallet.GetRealCurrencyAmount(CurrencyType::SoftCurrency),
        .hardCurrency = player.wallet.GetRealCurrencyAmount(CurrencyType::HardCurrency),
        .auctionTicket = player.wallet.GetRealCurrencyAmount(CurrencyType::AuctionTicket),
        .totalHardCurrencyPurchased = player.hardTotals.purchased,
        .totalHardCurrencyEarned = player.hardTotals.earned,
        .totalHardCurrencySpent = player.hardTotals.spent,
        .totalSoftCurrencyPurchased = player.softTotals.purchased,
        .totalSoftCurrencyEarned = player.softTotals.earned,
        .totalSoftCurrencySpent = player.softTotals.spent});
}

// --- record and profile ---

void PlayerService::OnLoadDataResponse(const LoadDataResponse& response) {
    Player& player = *currentPlayer;
    player.LoadData(response.Get<PlayerAppSave>());
    // Nobody reads the entity; once it is built, the conditions that unlock the feature are watched.
    Send(RequestEntities({ConstsFilter::PlayerProfileFeature}, TagMatchResultType::MatchExact));

    // Only the first load of this service counts as a new session. The count is raised after
    // LoadData, because the record brings the count so far: a stored 4 becomes 5.
    if (std::exchange(isFirstLoad, false)) {
        ++player.sessionCount;
        GameActionMessage::Broadcast<Tags::Reach, Tags::SessionCount>(Communicator(), {},
                                                                      player.sessionCount);
        if (!player.name.empty()) Send(PurityTestRequest{.textToTest = player.name});
    }
    Send(AnalyticsTimeElapsedReference{.timeElapsedReference = currentPlayer});
    SendCurrencyReport();
    // Sent on each load, after the count has been raised, so the report includes the running
    // session.
    Send(AnalyticsPlayerReport{.totalPlayTime = player.TotalPlayTime(),
                               .sessionCount = player.sessionCount,
                               .dayCount = player.dayCount});
    Send(AnalyticsAuctionHouseReport{.auctionBidsWon = player.auctionBidsWon});
}

void PlayerService::OnPlayerSettingsConfirmed(const PlayerSettingsConfirmed& settings) {
    currentPlayer->name = settings.name;
    currentPlayer->picture = settings.token;
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsPlayerProfileChanged>(settings.token, settings.isTutorialSelection));
    // The session data keeps its own copy of name and picture and learns of the change from this
    // broadcast. Marking the player for saving doesn't reach that copy.
    BroadcastProfile();
    currentPlayer->MarkAsNeedsSaving();
}

void PlayerService::BroadcastProfile() {
    Broadcast(PlayerSessionDataUpdatedBroadcast{
        .playerId = currentPlayer->playerId, .name = currentPlayer->name, .picture = currentPlayer->picture});
}

void PlayerService::OnAuctionWon(const AuctionWon&) {
    // Raised before it is sent, so the report includes the auction just won: 2 goes out as 3.
    Send(AnalyticsAuctionHouseReport{.auctionBidsWon = ++currentPlayer->auctionBidsWon});
}

void PlayerService::OnFetchGameResetData(FetchGameResetData& reset) {
    // The message is filled in place, so this can't wait for a player as other requests do.
    // Without one the amounts stay as they came, and the task is still completed so that the reset
    // isn't left waiting for it.
    if (currentPlayer) {
        reset.softCurrency = currentPlayer->wallet.GetRealCurrencyAmount(CurrencyType::SoftCurrency);
        reset.hardCurrency = currentPlayer->wallet.GetRealCurrencyAmount(CurrencyType::HardCurrency);
        reset.totalPlayTime = currentPlayer->TotalPlayTime();
    }
    reset.CompleteResetTask(AnalyticsGameResetTask::PlayerData);
}

void PlayerService::OnEvaluationReport(const EvaluationReportBroadcast& question) {
    auto report = ConditionEvaluationReport::For(question);
    const UniqueId& verb = question.TargetVerb();
    const UniqueId levelId = UniqueId::Create<Tags::Level>();
    if (levelId.Is(question.targetGoal)) {
        report.payloads.emplace_back(verb, levelId, currentPlayer->Level());
    }
    // The first currency that matches the goal ends the search, so the order of RewardKinds
    // decides if several match.
    for (const RewardKind& kind : RewardKinds) {
        const UniqueId currency(kind.id);
        if (!kind.IsMoney() || !currency.Is(question.targetGoal)) continue;
        // Asks for GetCurrencyAmount, not for the GetRealCurrencyAmount that the analytics reports
        // use.
        report.payloads.emplace_back(verb, currency, currentPlayer->wallet.GetCurrencyAmount(kind.currency));
        break;
    }
    // Broadcast even if the goal is neither the level nor a currency; the report then gets no
    // payload here.
    Broadcast(std::move(report));
}

}  // namespace Velmora
