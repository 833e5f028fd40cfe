/*
 * Adds the store's cheats to the debug menu and the market step to the robot. The page opens the
 * shops, wipes the player's shop record and gives tickets, each through the same calls that the
 * store offers to other code. Tickets go through RewardBridge, and the store's listeners hear of
 * them only after the game has answered.
 */
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_notebook.h"
#include "store/bridges/reward_bridge.h"
#include "store/core/debug/market_step.h"
#include "store/core/game_store.h"

namespace Velmora {
namespace {

class GameStoreDebugPage : public DebugMenuPageOf<GameStore> {
public:
    GameStoreDebugPage() : DebugMenuPageOf("Game Store Cheats") {}

    void Draw(GameStore& store, DebugMenuContext& context) override {
        const auto views = context.AddCategory("Views");
        // Without the category nothing below is drawn, the ticket buttons included.
        if (!views) return;
        if (context.AddButton("Show Currency & Special Offers View"))
            store.ShowCurrencyStore(GameStore::Sections::Diamonds);
        if (context.AddButton("Show Card Pack Shop")) store.ShowCardPackStore();
        if (context.AddButton("Show Endless Store")) store.ShowEndlessStore();
        // The button comes first in the condition so that it is drawn even while the store isn't
        // ready; a press then does nothing. IsReady also guarantees that Shop() isn't null.
        if (context.AddButton("Clear PlayerShopData") && store.IsReady()) {
            store.Shop()->ClearPlayerShopData();
            store.Shop()->SavePlayerShopData();
            store.LoadDatabase();  // the overrides read the new record, and listeners are told
        }
        AddTickets(store, context, "Bronze", StoreRewardType::BronzeToken);
        AddTickets(store, context, "Silver", StoreRewardType::SilverToken);
        AddTickets(store, context, "Gold", StoreRewardType::GoldToken);
        AddTickets(store, context, "Premium", StoreRewardType::PremiumToken);
    }

private:
    static void AddTickets(GameStore& store, DebugMenuContext& context, std::string kind,
                           StoreRewardType type) {
        // Runs on each draw and goes on only when the button was pressed.
        if (!context.AddButton(Format("Give 5 {0} Tickets", kind))) return;
        PackedReward tickets;
        tickets.Add(type, 5);
        RewardBridge::Instance().SendPackedRewardSynchronous(
            tickets, [store = Ref(&store), kind](const auto& outcome) {
                // The store is held by a Ref, as it may be gone when the answer comes. If the
                // tickets failed, there is neither a signal nor a log line.
                if (!store || !outcome.failed.empty()) return;
                store->SignalStoreUpdate();
                DEV_LOG(store.TryGet(), Format("Gave 5 {0} Tickets", kind));
            });
    }
};

}  // namespace

void RegisterStoreCoreDebugComponents() {
    AddMarketStep();
    RegisterDebugPages<GameStoreDebugPage>("ECON:Economy");
}

}  // namespace Velmora
