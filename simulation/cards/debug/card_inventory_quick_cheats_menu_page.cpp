/*
 * Draws the buttons that cheat cards into inventories and carries the cheats out once the entities
 * arrive. A press only sends a QuickCheatRequest; the answer comes to OnQuickCheatResponse, which
 * finds the inventory by the city in each entity's id and lets Apply change it. Level, count and
 * behavior travel inside the request, so moving the counters while an answer is pending doesn't
 * alter a cheat already sent. The result log is shared by both kinds of cheat and is rewritten or
 * extended along the way.
 */
#include "simulation/cards/debug/card_inventory_quick_cheats_menu_page.h"

#include "core/actions/game_action_message.h"
#include "messages/entities.h"
#include "services/localization/localization_service.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
namespace {

constexpr char FILLING_INVENTORY[] = "Filling inventory\n";
constexpr char ADDING_INVENTORY[] = "Adding card\n";

void DrawCounter(DebugMenuContext& context, const std::string& key, const char* label, int& value,
                 int least) {
    // The suffixes on the key keep the three buttons of one counter apart, and the key itself
    // keeps the two counters apart.
    const auto row = context.DoHorizontal();
    if (context.AddButton(key + "-C", "C", true)) value = 1;
    if (context.AddButton(key + "--", "-", true)) --value;
    if (context.AddButton(key + "++", "+", true)) ++value;
    // Clamped after the buttons, so a press on minus can't go below the limit: a card count of 0
    // drops to -1 and is put back to 0, while the level stops at 1.
    value = std::max(value, least);
    context.AddLabel(Format(label, value));
}

}  // namespace

struct CardInventoryQuickCheatsMenuPage::QuickCheatRequest : GameEntityByIdRequest {
    int level = 1;
    int count = 1;
    Behavior behavior = Behavior::Add;
};

void CardInventoryQuickCheatsMenuPage::SetupCommunicatorCallback() {
    On(&CardInventoryQuickCheatsMenuPage::OnQuickCheatResponse);
}

void CardInventoryQuickCheatsMenuPage::Draw(CardInventoryService& service, DebugMenuContext& context) {
    BehaviourUpdate();
    if (const auto log = context.AddCategory("Result Log")) context.AddLabel(resultLog);
    DrawCounter(context, "cardLevel", "Card Level: {0}", cardLevel, 1);
    DrawCounter(context, "cardCount", "Card Count: {0}", cardCount, 0);

    if (const auto fill = context.AddCategory("Fill entire inventory")) {
        for (const Inventory& inventory : service.GetAllProviders()) {
            const std::string& city = inventory.CityId().RawValue();
            // The button call stands first so that the button is still drawn while a fill is
            // pending; only its press is ignored.
            if (!context.AddButton(city + "_FillWithCards", "Fill " + city) || actionOccuring) continue;
            actionOccuring = true;
            resultLog = FILLING_INVENTORY;
            // The request keeps its defaults, so a fill adds cards at level 1 with a count of 1,
            // whatever the counters show.
            QuickCheatRequest request;
            request.Init(TagMatchResultType::MatchFull);
            // Two ids, the city tagged once for buildings and once for properties, so that one
            // request covers both kinds.
            request.UniqueIds() = {UniqueId(city).AddTag(Tags::Building),
                                   UniqueId(city).AddTag(Tags::Property)};
            Send(std::move(request));
        }
    }
    if (const auto all = context.AddCategory("Show all cards")) {
        std::vector<GameEntityPtr> cards;
        for (const Inventory& inventory : service.GetAllProviders()) {
            for (const auto& [id, card] : inventory.AllCards()) cards.push_back(card);
        }
        contentDrawer.Draw(context, cards);
    }
}

void CardInventoryQuickCheatsMenuPage::CheatCard(const UniqueId& card, Behavior behavior) {
    // Kept if the log already belongs to single cards, so the results of several presses gather
    // under one heading; the text of a fill is replaced.
    if (!resultLog.starts_with(ADDING_INVENTORY)) resultLog = ADDING_INVENTORY;
    QuickCheatRequest request{.level = cardLevel, .count = cardCount, .behavior = behavior};
    request.Init(TagMatchResultType::MatchFull, card);
    Send(std::move(request));
}

void CardInventoryQuickCheatsMenuPage::OnQuickCheatResponse(const GameEntityByIdResponse& response) {
    actionOccuring = false;
    if (response.content.empty()) resultLog = "Zero game entity was found";
    for (const GameEntityPtr& entity : response.content) {
        // The city comes from the card's own id, so one answer can spread over several
        // inventories.
        Inventory* inventory = Owner()->FindInventory(UniqueId::Filter(Tags::CityName, entity->ContentId()));
        if (inventory && entity->GetModule<CardModule>())
            Apply(response.RequestAs<QuickCheatRequest>(), entity, *inventory);
        else
            resultLog += Format("GameEntity '{0}' doesn't have the module ModuleCard\n", *entity);
    }
    // Sent once after the loop, not per card, so that listeners hear of a large fill a single
    // time.
    Broadcast(ActiveInventoryUpdated{});
}

void CardInventoryQuickCheatsMenuPage::Apply(const QuickCheatRequest& cheat, const GameEntityPtr& entity,
                                             Inventory& inventory) {
    CardModule* card = &entity->Require<CardModule>();
    card->SetLevelAndCopiesCount(cheat.level, cheat.count);
    if (cheat.behavior == Behavior::Add) {
        // From here on the card that AddCard returns is the one reported, not the entity from the
        // answer.
        card = &inventory.AddCard(entity)->Require<CardModule>();
    } else if (const GameEntityPtr held = inventory.Find(entity->ContentId())) {
        card = &held->Require<CardModule>();
        // Set overwrites level and copies of the card already held instead of adding to them, and
        // marks it as purchased.
        card->SetLevelAndCopiesCount(cheat.level, cheat.count);
        card->SetPurchasedStatus(true);
        // A count of 0 leaves the paid mark as it was. The mark matters for RemovedBuildingWealth,
        // which sums only paid buildings with no instance placed.
        if (cheat.count >= 1) card->SetAsPaidFor();
    }
    inventory.MarkAsNeedsSaving();
    GameActionMessage::Broadcast<Tags::Acquire>(Communicator(), {card->GetExtendedId()}, 1);
    resultLog +=
        Format("{0}, lvl:{1}, count:{2} added\n", card->GetUniqueId(), card->Level(), card->CopiesCount());
}

void CardInventoryQuickCheatsMenuPage::CardContentDrawer::DrawEntry(DebugMenuContext& context,
                                                                    const GameEntityPtr& card) {
    const auto row = context.DoHorizontal();
    const UniqueId& id = card->ContentId();
    if (context.AddButton(id.RawValue(), "Add", true)) menuPage.CheatCard(id, Behavior::Add);
    if (context.AddButton(id.RawValue() + "1", "Set", true)) menuPage.CheatCard(id, Behavior::Set);
    context.AddLabel(LabelOf(*card, false));
}

void CardInventoryQuickCheatsMenuPage::CardContentDrawer::DrawOptions(DebugMenuContext& context) {
    const auto row = context.DoHorizontal();
    if (context.AddButton("UniqueIds", showUniqueIds ? "Hide UniqueIds" : "Show UniqueIds")) {
        showUniqueIds = !showUniqueIds;
        // Hiding one part of the label brings the other back, so a row never loses both. With both
        // shown, hiding the ids leaves the names; hiding the names next brings the ids back.
        showRealNames |= !showUniqueIds;
    }
    if (context.AddButton("RealNames", showRealNames ? "Hide Real names" : "Show Real names")) {
        showRealNames = !showRealNames;
        showUniqueIds |= !showRealNames;
    }
}

std::string CardInventoryQuickCheatsMenuPage::CardContentDrawer::LabelOf(const GameEntity& card,
                                                                         bool showsAll) const {
    std::string name;
    LocalizationService::TryGetStaticValue(card.Require<InfoModule>().Name(), name);
    // The filter asks for everything, so a search can match id or name even while one of them is
    // hidden in the row.
    if (showsAll || (showUniqueIds && showRealNames)) return Format("{0} \"{1}\"", card.ContentId(), name);
    return showUniqueIds ? card.ContentId().RawValue() : name;
}

}  // namespace Velmora
