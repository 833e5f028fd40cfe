/*
 * Adds a debug page to the shop's menu from which interstitials can be queued by id and then
 * triggered, without waiting for a quiet moment.
 */
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "store/connectors/interstitials/interstitial_service.h"
#include "store/database/game_store_database.h"

namespace Velmora {

namespace {

class InterstitialMenuPage final : public DebugMenuPageOf<InterstitialService> {
public:
    InterstitialMenuPage() : DebugMenuPageOf("Interstitials") {}

    void Draw(InterstitialService& service, DebugMenuContext& context) override {
        InterstitialServiceProvider& provider = service.Provider();
        for (const int uid : InterstitialDatabase::Current().GetAllInterstitialIds()) {
            // Queues without asking whether the offer is available or its cooldown over; an id
            // already in the queue isn't added twice.
            if (context.AddButton(Format("Start Interstitial {0}", uid))) provider.QueueInterstitial(uid);
        }
        // Still needs the player's proxy and a maximum count above zero, else nothing is shown.
        if (context.AddButton("Trigger Interstitial")) provider.TriggerQueuedInterstitials();
    }
};

}  // namespace

void RegisterStoreConnectorsInterstitialsDebugComponents() {
    RegisterDebugPages<InterstitialMenuPage>("SHOP:Shop");
}

}  // namespace Velmora
