/*
 * Debug pages for changing currencies, opening the player profile and travelling between cities.
 * The pages change no state of the player themselves: a pressed button sends or broadcasts a
 * message, and the services that listen do the work. Draw both lays out the controls and reacts to
 * them, since AddButton and AddInput return what the user did.
 */
#pragma once

#include <charconv>

#include "core/debug/debug_menu_page.h"
#include "engine/base/enum.h"
#include "simulation/player/player_service.h"
#include "simulation/player/player_session.h"

namespace Velmora {

class PlayerDebugMenuPage : public DebugMenuPageOf<PlayerService> {
public:
    PlayerDebugMenuPage() : DebugMenuPageOf("Currency cheats") {}

    void Draw(PlayerService&, DebugMenuContext& context) override {
        for (const auto type :
             {CurrencyType::SoftCurrency, CurrencyType::HardCurrency, CurrencyType::AuctionTicket}) {
            const std::string name = EnumName(type);
            context.AddLabel(Format("- {0}:", name));
            const auto indent = context.DoIndent(1);
            // The key ending keeps these buttons apart from those for the custom amount, which
            // share the currency's name.
            DrawButtons(context, {type, 100}, "_DEFAULT");

            const std::string typed = context.AddInput(name + ".CurrencyValue");
            std::uint64_t amount = 0;
            // The number counts only if the parser has used the whole text. "250" gives 250, while
            // "12a" stops at the a and gives 0. Empty text, a minus sign or a number too large for
            // 64 bits leave 0 as well.
            if (std::from_chars(typed.data(), typed.data() + typed.size(), amount).ptr !=
                typed.data() + typed.size())
                amount = 0;
            context.AddLabel("Custom amount:");
            DrawButtons(context, {type, amount}, "");
        }
        if (const auto logs = context.AddCategory("Result logs")) {
            context.AddLabel("____________RESULT____________");
            context.AddLabel(result);
        }
    }

private:
    void DrawButtons(DebugMenuContext& context, const Currency& money, const std::string& keyEnd) {
        const auto row = context.DoHorizontal();
        const std::string name = EnumName(money.type);
        if (context.AddButton(name + ".REMOVE" + keyEnd, Format(" -{0} ", money.amount))) {
            Execute({TransactionTypes::Withdrawal, money});
        }
        if (context.AddButton(name + ".ADD" + keyEnd, Format(" +{0} ", money.amount))) {
            Execute({TransactionTypes::Deposit, money});
        }
    }
    void Execute(const Transaction& transaction) {
        // Sent synchronously and ahead of the broadcast, so that displays refresh after the
        // transaction has been handled.
        Bus().Send(Synchronous(TransactionRequest{.transaction = transaction}));
        Bus().Broadcast(UpdateDisplayedCurrency{});
        result = "transaction sent";
    }

    // Holds the last message only and says that a transaction was sent, not that it succeeded.
    std::string result;
};

class PlayerProfileDebugMenuPage : public DebugMenuPageOf<PlayerService> {
public:
    PlayerProfileDebugMenuPage() : DebugMenuPageOf("Player Profile Cheats") {}

    void Draw(PlayerService&, DebugMenuContext& context) override {
        if (context.AddButton("Open Player Profile View")) {
            Bus().Broadcast(OpenPlayerProfileView{});
        }
    }
};

class CityTravelDebugPage : public DebugMenuPageOf<PlayerSessionDataServiceProvider> {
public:
    CityTravelDebugPage() : DebugMenuPageOf("City Travel") {}

    void Draw(PlayerSessionDataServiceProvider& provider, DebugMenuContext& context) override {
        for (const std::string& city : provider.AvailableSessions()) {
            // The label of the button is the session's id, and the same text is what the broadcast
            // asks for.
            if (!context.AddButton(city)) continue;
            Bus().Broadcast(ChangeGameSession{.newSessionId = city});
        }
    }
};

}  // namespace Velmora
