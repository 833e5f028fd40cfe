/*
 * Shows the state of the ceremony queue in the debug menu: the active ceremony, then the waiting
 * ones in the queue's order with their priorities. A button grants a card pack, which brings a
 * ceremony into the queue for testing.
 */
#include "screens/ceremonies/debug/ceremony_menu_page.h"

#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "messages/rewards.h"

namespace Velmora {

namespace {

constexpr int INDENT_VALUE = 2;

std::string Describe(const ICeremony& ceremony) {
    return Format("{0} (t:{1})", TypeNameOf(ceremony), EnumName(ceremony.GetCeremonyType()));
}

void GrantCardPack() {
    MessageCommunicator& communicator = Bus();
    // Unannounced, the pack's scene wouldn't be loaded and its ceremony would never end.
    communicator.Send(Synchronous(PreloadCardPackOpeningCeremony{.numPacksToOpen = 1}));
    const UniqueId pack("AC_Pack_Random_VS1");
    communicator.Send(RewardContainerOf<StoreAvailableRewardDirect>(pack, {{pack, 1}}));
}

}  // namespace

void CeremonyMenuPage::Draw(CeremonyQueueServiceProvider& queue, DebugMenuContext& context) {
    context.AddLabel("Current Active Ceremony");
    {
        // The indent lasts as long as this object, so the braces end it before the next heading.
        const auto indent = context.DoIndent(INDENT_VALUE);
        context.AddLabel(queue.ActiveCeremony() ? Describe(*queue.ActiveCeremony()) : "None");
    }
    context.AddLabel("Ceremony Queue");
    {
        const auto indent = context.DoIndent(INDENT_VALUE);
        int number = 0;
        // Numbers start at 0: if the next ceremony has priority 5, its line begins with "Pending
        // #0: P5".
        for (const auto& ceremony : queue.Waiting())
            context.AddLabel(Format("Pending #{0}: P{1} - {2}", number++, queue.PriorityOf(*ceremony),
                                    Describe(*ceremony)));
        if (queue.Waiting().empty()) context.AddLabel("No pending ceremonies");
    }
    if (context.AddButton("Queue CardPackOpening")) GrantCardPack();
}

}  // namespace Velmora
