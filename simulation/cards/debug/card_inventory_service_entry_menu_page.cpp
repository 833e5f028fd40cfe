/*
 * Lets a card be added to a chosen inventory by typing its id, and prints the cards of an
 * inventory to the debug console. Draw handles the input and sends an AddCardRequest; OnEntities
 * later receives the entities and changes the inventory. While an answer is pending, presses on
 * Add and Print are ignored. One result text serves all inventories, so it shows under whichever
 * category is open.
 */
#include "simulation/cards/debug/card_inventory_service_entry_menu_page.h"

#include <charconv>

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "messages/entities.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {
namespace {

struct AddCardRequest : GameEntityByIdRequest {
    // The inventory under which Add was pressed, remembered because the card's id isn't used to
    // choose one.
    UniqueId city;
    int level = 1;
    int copies = 0;
};

int NumberIn(const std::string& text) {
    int number = 0;
    // Text that doesn't start with a number leaves 0, and so does an empty field or a number too
    // large for an int. Reading stops at the first other character: "12a" gives 12.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace

void CardInventoryServiceEntryMenuPage::SetupCommunicatorCallback() {
    On(&CardInventoryServiceEntryMenuPage::OnEntities);
}

void CardInventoryServiceEntryMenuPage::Draw(CardInventoryService& service, DebugMenuContext& context) {
    BehaviourUpdate();
    for (const Inventory& inventory : service.GetAllProviders()) {
        const auto category = context.AddCategory(Format("Inventory: {0}", inventory.CityId()));
        if (!category) continue;
        DrawAddCard(inventory, context);
        DrawPrintout(inventory, context);
        context.AddLabel("____________RESULT____________");
        context.AddLabel(resultLog);
    }
}

void CardInventoryServiceEntryMenuPage::DrawAddCard(const Inventory& inventory, DebugMenuContext& context) {
    // The city starts each key, so the same fields and buttons drawn for several inventories stay
    // distinct.
    const std::string& city = inventory.CityId().RawValue();
    const auto category = context.AddCategory(city + "AddCard", "Add card");
    if (!category) return;
    context.AddLabel("Put an UniqueId, level (optional), count (optional):");
    std::string id = context.AddInput(city + "uniqueIdField");
    AddCardRequest request{.city = inventory.CityId(),
                           .level = NumberIn(context.AddInput(city + "levelField")),
                           .copies = NumberIn(context.AddInput(city + "copiesCountField"))};
    if (!context.AddButton(city + "Add", "Add") || actionOccuring) return;

    // Spaces are dropped anywhere in the id, so input made only of spaces counts as empty.
    std::erase(id, ' ');
    resultLog = id.empty() ? "field is empty or null" : "Waiting for database...";
    if (id.empty()) return;
    // Set only after the check for an empty id, since without a request no answer would come to
    // clear it.
    actionOccuring = true;
    request.Init(TagMatchResultType::Equal, UniqueId(id));
    Send(std::move(request));
}

void CardInventoryServiceEntryMenuPage::DrawPrintout(const Inventory& inventory, DebugMenuContext& context) {
    const std::string& city = inventory.CityId().RawValue();
    const auto category = context.AddCategory(city + "Printout", "Inventory printout");
    if (!category) return;
    context.AddLabel("Print the content of the inventory\ninto the debug console");
    if (!context.AddButton(city + "Print", "Print") || actionOccuring) return;
    for (const auto& [id, entity] : inventory.AllCards()) {
        const auto& card = entity->Require<CardModule>();
        DEV_LOG(Format("{0}, lvl:{1}, x{2}{3}", id, card.Level(), card.CopiesCount(),
                       card.Purchased() ? ", purchased" : ""));
    }
    resultLog = Format("Inventory '{0}' printed\ninto the debug console", city);
}

void CardInventoryServiceEntryMenuPage::OnEntities(const GameEntityByIdResponse& response) {
    // Cleared before the early return below, or an id that finds nothing would leave both buttons
    // blocked.
    actionOccuring = false;
    const auto& request = response.RequestAs<AddCardRequest>();
    Inventory* inventory = Owner()->FindInventory(request.city);
    if (response.content.empty() || !inventory) {
        resultLog =
            Format("Composite Content with unique id '{0}' was not found", request.UniqueIds().front());
        return;
    }
    resultLog.clear();
    for (const GameEntityPtr& entity : response.content) {
        auto* card = entity->GetModule<CardModule>();
        if (!card) {
            resultLog += Format("GameEntity '{0}' doesn't have the module ModuleCard\n", *entity);
            continue;
        }
        card->SetLevelAndCopiesCount(request.level, request.copies);
        // The message and the log use the card that AddCard returns, since that is the one in the
        // inventory.
        const auto& held = inventory->AddCard(entity)->Require<CardModule>();
        GameActionMessage::Broadcast<Tags::Acquire>(Communicator(), {held.GetExtendedId()}, 1);
        resultLog +=
            Format("{0}, lvl:{1}, count:{2} added\n", held.GetUniqueId(), held.Level(), held.CopiesCount());
    }
    inventory->MarkAsNeedsSaving();
    Broadcast(ActiveInventoryUpdated{});
    resultLog += Format("Inv. had {0} card(s) now\n", inventory->AllCards().size());
}

}  // namespace Velmora
