/*
 * Draws a debug page that adds a pack, lists the known packs, shows how the last pack was
 * generated and checks the odds of a chosen one. Each action is a request whose answer comes in a
 * later message, so the page runs one at a time: Begin claims it and Finish frees it. An odds
 * check takes two steps, first fetching the pack and then asking for the report. The text in
 * result and the last odds report stay until something replaces them.
 */
#include "simulation/card_packs/debug/card_pack_service_entry_menu_page.h"

#include <charconv>

#include "core/ids/consts_filter.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/card_packs/card_pack_module.h"

namespace Velmora {
namespace {

// Both requests are answered with a list of entities; the separate types lead each answer to its
// own handler.
struct PackList : GameEntityByIdResponse {};
struct PackToEvaluate : GameEntityByIdResponse {};

constexpr char Finished[] = "<b>Process finished!</b>";

// Blanks are dropped before the id is made, so "AC _Pack" is read as "AC_Pack".
UniqueId AddIdInput(DebugMenuContext& context, std::string_view key) {
    std::string text = context.AddInput(key);
    std::erase(text, ' ');
    return UniqueId(text);
}

std::string LinesOf(const std::vector<GameEntityPtr>& entities) {
    std::string lines;
    for (const GameEntityPtr& entity : entities) lines += entity->ContentId().RawValue() + "\n";
    return lines;
}

void DrawRewards(DebugMenuContext& context, const char* title, const std::vector<Reward>& rewards) {
    // The raw title is the key and the count goes into the shown text only, so the category stays
    // the same one when the count changes.
    const auto category = context.AddCategory(title, Format(title, rewards.size()));
    if (!category) return;
    for (const Reward& reward : rewards)
        context.AddLabel(Format("{0}, Quantity:{1}", reward.id, reward.value));
}

void DrawGenerationReport(DebugMenuContext& context, const CardPackGenerationReport& report) {
    context.AddLabel("Last pack opened report - Id:" + report.id.RawValue());
    if (const auto pool = context.AddCategory("Entities pool used")) {
        for (const UniqueId& card : report.entities) context.AddLabel(card.RawValue());
    }
    DrawRewards(context, "Rarity guarantee rewards: {0}", report.rarityGuaranteedRewards);
    DrawRewards(context, "Category guarantee rewards:{0}", report.categoryGuaranteedRewards);
    DrawRewards(context, "Filler rewards:{0}", report.fillerRewards);
    DrawRewards(context, "Scripted rewards:{0}", report.scriptedRewards);
    DrawRewards(context, "Procedural rewards (rarity, category, filler):{0}",
                report.TotalProceduralRewards());
    DrawRewards(context, "Total rewards (merged):{0}", report.totalRewards);
}

// The lines are the counters in the order in which they are shown.
template <class Key>
void DrawCounters(DebugMenuContext& context, const char* title, const OrderedMap<Key, float>& counters,
                  const auto& lines) {
    const auto category = context.AddCategory(title);
    if (!category) return;
    // The percentage is looked up by key in counters, so lines may come in another order or from
    // another container, as it does for the rewards.
    for (const auto& [key, average] : lines) {
        context.AddLabel(Format("{0} - occurrences (AVG):{1} / {2:F}%", key, average,
                                CardPackOddsReport::CalculatePercentage(counters, key)));
    }
}

}  // namespace

// Every handler here must end in Finish or send the next request. Otherwise isWaiting stays set
// and the buttons do nothing more.
void CardPackServiceEntryMenuPage::SetupCommunicatorCallback() {
    On<StoreAvailableRewardResponse>([this](const StoreAvailableRewardResponse& response) {
        result = Format("Cardpack reward response received with {0} failure(s):\n", response.failures.size());
        for (const Reward& failure : response.failures) result += failure.ToString() + "\n";
        Finish(Finished);
    });
    On<PackList>([this](const PackList& packs) {
        result = Format("Card packs list received. Count: {0}\n", packs.content.size());
        Finish(LinesOf(packs.content));
    });
    On<PackToEvaluate>(&CardPackServiceEntryMenuPage::OnPackToEvaluate);
    On<CardPackOddsReportResponse>([this](const CardPackOddsReportResponse& response) {
        oddsReport = response.report;
        Finish(std::string("Report received.\n") + Finished);
    });
}

void CardPackServiceEntryMenuPage::Draw(CardPackService& service, DebugMenuContext& context) {
    BehaviourUpdate();
    if (const auto management = context.AddCategory("Management")) DrawManagement(context);
    if (const auto analyze = context.AddCategory("Analyze")) {
        if (service.LastReport())
            DrawGenerationReport(context, *service.LastReport());
        else
            context.AddLabel("No generation report available:");
        if (const auto checker = context.AddCategory("Odd checker")) DrawOddChecker(context);
    }
    context.AddLabel("____________RESULT____________");
    context.AddLabel(result);
}

// Returns true only when no request is running and the id isn't empty. The callers test it after
// the button, so it runs only on a press. A press during a wait changes nothing, and an empty id
// leaves a message without starting a wait.
bool CardPackServiceEntryMenuPage::Begin(const UniqueId& id) {
    if (isWaiting) return false;
    isWaiting = !id.IsEmpty();
    result = isWaiting ? "Waiting..." : "field is empty or null";
    return isWaiting;
}

// Appends to result, so a caller that wants a fresh text has to set it first.
void CardPackServiceEntryMenuPage::Finish(const std::string& lastWords) {
    result += lastWords;
    isWaiting = false;
}

void CardPackServiceEntryMenuPage::DrawManagement(DebugMenuContext& context) {
    context.AddLabel("Add a pack");
    const UniqueId pack = AddIdInput(context, "CardPackServiceEntryMenuPage.AddPackId");
    if (context.AddButton("Add") && Begin(pack)) {
        // Both messages are about a single pack: the ceremony preloads for one, and the reward has
        // the amount 1.
        Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = 1});
        Send(RewardContainerOf<StoreAvailableRewardRequest>(pack, {{pack, 1}}));
    }
    context.AddLabel("Display all valid packs");
    if (context.AddButton("Display") && Begin(ConstsFilter::Pack)) {
        Send(RequestEntities<PackList>({ConstsFilter::Pack}, TagMatchResultType::MatchPartial));
    }
}

void CardPackServiceEntryMenuPage::DrawOddChecker(DebugMenuContext& context) {
    context.AddLabel("Choose a pack to evaluate");
    const UniqueId pack = AddIdInput(context, "CardPackServiceEntryMenuPage.PackId");
    const std::string typed = context.AddInput("CardPackServiceEntryMenuPage.Iterations", "1000");
    if (context.AddButton("Check") && Begin(pack)) {
        // from_chars leaves the number alone when it can't read the text, so a former value has to
        // be cleared first. "abc", "0" and "-5" all end up as 1000, while "250" is taken as it is.
        iterations = 0;
        std::from_chars(typed.data(), typed.data() + typed.size(), iterations);
        if (iterations < 1) iterations = 1000;
        // Only the pack is asked for here. The iterations wait in the member until
        // OnPackToEvaluate sends them on.
        Send(RequestEntities<PackToEvaluate>({pack}));
    }
    // An older report stays on the page during a new check, until the next response replaces it.
    if (!oddsReport) return context.AddLabel("No odds report available:");
    context.AddLabel("Card pack odds report - Id:" + oddsReport->id.RawValue());
    DrawCounters(context, "Category:", oddsReport->categoryCounters, oddsReport->categoryCounters);
    DrawCounters(context, "Rarity:", oddsReport->rarityCounters, oddsReport->rarityCounters);
    // The lines come from rewards and not from the counters, so they follow the order of that
    // list.
    DrawCounters(context, "Rewards:", oddsReport->rewardCounters, oddsReport->rewards);
}

void CardPackServiceEntryMenuPage::OnPackToEvaluate(const GameEntityByIdResponse& response) {
    // The request names one id, so anything but one entity ends the check, an empty answer
    // included.
    if (response.content.size() != 1) {
        result = "You should have received only one pack but several of them instead:\n";
        return Finish(LinesOf(response.content));
    }
    result = " pack received\n";
    const GameEntityPtr& pack = response.content.front();
    auto* module = pack->GetModule<CardPackModule>();
    if (!module) return Finish(Format("'{0}' is not a card pack", pack->ContentId()));
    // There is no Finish on this path: the page keeps waiting until the odds report arrives, and
    // that handler frees it.
    Send(CardPackOddsReportRequest{.cardPack = {pack, module}, .iterations = iterations});
}

}  // namespace Velmora
