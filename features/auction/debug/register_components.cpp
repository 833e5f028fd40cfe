/*
 * Puts a page for the auction house service into the debug menu. Draw reads private state of the
 * service through accessors and leaves it unchanged; the pause buttons send messages over the bus
 * instead. Drawing and acting happen in the same pass, since a button call also tells whether it
 * was pressed.
 */
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "core/debug/private_member.h"
#include "core/time/time_service.h"
#include "features/auction/auction_house_service.h"
#include "features/auction/debug/auction_offer_sample.h"

namespace Velmora {
namespace {

// The last argument names a member of the service, so renaming that member means a change here
// too.
PRIVATE_MEMBER(HeldAuctions, AuctionHouseService, auctions)
PRIVATE_MEMBER(AuctionClock, AuctionHouseService, timeTracker)
PRIVATE_MEMBER(AutoPauseCue, AuctionHouseService, autoPauseCue)
PRIVATE_MEMBER(AutoPauseTutorial, AuctionHouseService, autoPauseTutorial)

class AuctionHouseServiceEntryMenuPage final : public DebugMenuPageOf<AuctionHouseService> {
public:
    static constexpr std::size_t LAST_AUCTIONS_DISPLAYED_LIMIT = 10;

    AuctionHouseServiceEntryMenuPage() : DebugMenuPageOf("Auction House") {}

    void Draw(AuctionHouseService& service, DebugMenuContext& context) override {
        if (context.AddButton("Offer popups")) AuctionOfferSample::Open();
        // The pauses are shown even without auctions; the return below skips just the list.
        if (const auto pauses = context.AddCategory("Pause management")) DrawPauses(service, context);
        if (HeldAuctions(service).empty()) return;
        if (const auto active = context.AddCategory("Active auctions")) DrawAuctions(service, context);
    }

private:
    static constexpr std::int64_t ShortTimeSpan = 100000;

    template <class T>
    static void AddSender(DebugMenuContext& context, std::string_view text, bool isAllowed, T message) {
        // The guard lives until the end of this function, so it covers this button alone.
        const auto disabled = context.DoDisable(!isAllowed);
        if (context.AddButton(text)) Bus().Send(std::move(message));
    }

    static std::string ShortTime(std::int64_t seconds) {
        // Keeps the last five digits, with leading zeros: 1700012345 gives 12345 and 1700000042
        // gives 00042.
        return Format("{0:00000}", seconds % ShortTimeSpan);
    }
    static TimeSpan TimeOfDay(std::int64_t seconds) {
        // The remainder is the time since midnight UTC: 90061 leaves 3661 seconds, which is
        // 01:01:01.
        return TimeSpan::FromSeconds(static_cast<double>(seconds % 86400));
    }

    static void DrawPauses(AuctionHouseService& service, DebugMenuContext& context) {
        const AuctionHouseTimeTracker& clock = *AuctionClock(service);
        context.AddLabel(Format("Auction pause allowed: {0}", clock.IsEnabled()));
        // This guard lasts to the end of the method, so with the clock disabled the rest of the
        // section is disabled too.
        const auto disabled = context.DoDisable(!clock.IsEnabled());
        AddSender(context, "Pause auction", clock.IsEnabled() && !clock.IsManualPauseActive(),
                  PauseAuctionTime{});
        AddSender(context, "Resume auction", clock.IsManualPauseActive(), ResumeAuctionTime{});
        context.DoSpace();
        // An auto pause has to be switched off before another cue can be chosen here.
        const bool mayEnable = clock.IsEnabled() && !clock.IsAutoPauseEnabled();
        AddSender(context, "Enable Auto Pause", mayEnable, EnableAuctionTimeAutoPause{});
        AddSender(context, "Enable Auto Pause - Going Once", mayEnable,
                  EnableAuctionTimeAutoPause{.autoCue = "GoingOnce"});
        AddSender(context, "Enable Auto Pause - Going Twice", mayEnable,
                  EnableAuctionTimeAutoPause{.autoCue = "GoingTwice"});
        AddSender(context, "Disable Auto Pause", clock.IsAutoPauseEnabled(), DisableAuctionTimeAutoPause{});
        {
            // The block ends this guard early, so that it covers the one label.
            const auto inactive = context.DoDisable(!clock.IsAutoPauseActive());
            context.AddLabel(Format("AutoPause Active: {0}", clock.IsAutoPauseActive()));
        }
        const std::string& cue = AutoPauseCue(service);
        context.AddLabel(cue.empty()
                             ? "OFF - AutoPause Cue"
                             : Format("AutoPause Cue: {0}, Reached: {1}", cue, clock.IsAutoPauseCueOn()));
        context.AddLabel(Format("OnPause tutorial: {0}", AutoPauseTutorial(service)));
        context.DoSpace();

        const std::int64_t real = TimeService::UtcNowEpochSeconds();
        const auto current = static_cast<std::int64_t>(clock.GetCurrentTimestamp());
        const std::int64_t paused = clock.GetPauseAccumulation(), closed = clock.ClosedPauseAccumulation();
        // Base plus short time gives the full value: 1700000000 and 12345 make 1700012345.
        context.AddLabel(Format("Shorten base: {0}", real - real % ShortTimeSpan));
        context.AddLabel(Format("Realtime: {0} / {1}", ShortTime(real), TimeOfDay(real)));
        context.AddLabel(Format("Currtime: {0} / {1}", ShortTime(current), TimeOfDay(current)));
        context.AddLabel("Reference time: " +
                         (clock.PauseReference() ? ShortTime(*clock.PauseReference()) : "-NONE-"));
        // The total, then its closed and running parts: 30 seconds of earlier pauses and 20 of the
        // current one read as 50 (30 + 20).
        context.AddLabel(Format("Accumulated time: {0} ({1} + {2})", paused, closed, paused - closed));
    }

    static void DrawAuctions(AuctionHouseService& service, DebugMenuContext& context) {
        std::vector<const Auction*> found;
        // Pointers save copying the auctions; they are used within this call only.
        for (const auto& [id, auction] : HeldAuctions(service)) found.push_back(&auction);
        std::ranges::sort(found, [](const Auction* a, const Auction* b) {
            // The size counts entries by merchandise, not the single bids. The id breaks ties, so
            // that auctions of equal size keep their order from one drawing to the next.
            return a->actions.size() != b->actions.size() ? a->actions.size() > b->actions.size()
                                                          : a->id < b->id;
        });
        for (std::size_t i = 0; i < std::min(found.size(), LAST_AUCTIONS_DISPLAYED_LIMIT); ++i) {
            if (const auto open = context.AddCategory(Format("Auction: {0}", i), "Auction: " + found[i]->id))
                context.AddLabel(found[i]->PrintInfo());
        }
    }
};

}  // namespace

void RegisterFeaturesAuctionDebugComponents() {
    // Registers the sample that the page's first button opens, then the page.
    RegisterComponents<AuctionOfferSample>();
    RegisterDebugPages<AuctionHouseServiceEntryMenuPage>("CITY:City");
}

}  // namespace Velmora
