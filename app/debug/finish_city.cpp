#include "app/debug/finish_city.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/robot/steps.h"
#include "engine/scene/world.h"
#include "messages/game_session.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/city/simulation_city.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr double SettleSeconds = 0.2;  // for the services to pass the news on

MessageCommunicator& Bus() {
    return MessageService::DefaultCommunicator();
}

std::string Read(std::string_view value) {
    return RobotWords::FindValue(value)().Text().value_or("");
}

void Play(Robot& robot, const std::string& steps) {
    robot.Perform(TextNode::Parse(steps, "finish city"));
}

// Taps through all that celebrates, back to the HUD.
void Calm(Robot& robot) {
    Play(robot, "[{finish ceremonies: }, {play on: 120, until: in city, is: true}]");
}

void Travel(Robot& robot, const std::string& city) {
    Play(robot, "- {wait for: playable, within: 120}");
    if (Read("city") == city) return;
    Bus().Broadcast(ChangeGameSession{.newSessionId = city});
    Play(robot, Format("[{{expect: city, is: {0}, within: 120}}, {{wait for: playable, within: 120}}]", city));
}

void Raise(const GameEntity& entity, int level) {
    auto& card = entity.Require<CardModule>();
    card.SetLevelAndCopiesCount(std::max(level, card.Level()), std::max(card.CopiesCount(), 1));
    card.SetAsPaidFor();
    card.SetNotNew();
}

void OwnLots(const WorldCity& city, int level) {
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        Raise(*lot->Entity(), level);
        auto& card = lot->Entity()->Require<CardModule>();
        if (card.Purchased()) continue;
        card.SetPurchasedStatus(true);
        city.LayerBelow()->UpdatePropertyState(id);
        GameActionMessage::Broadcast<Tags::Purchase>(Bus(), {card.GetExtendedId()}, -1);
    }
}

const std::vector<Vector2Int>& FootprintOf(const GameEntityPtr& card) {
    return card->Require<FootprintModule>().Footprint();
}

bool TryPlace(WorldCity& city, WorldProperty& lot, const GameEntityPtr& card) {
    for (const int rotation : {0, 90, 180, 270}) {
        for (const WorldCellData& anchor : lot.Cells()) {
            const bool fits = std::ranges::all_of(FootprintOf(card), [&](const Vector2Int& offset) {
                const WorldCellData* cell = lot.FindCell(FootprintCell(anchor.cellPosition, offset, rotation));
                return cell && cell->cellState == CellState::Empty;
            });
            if (!fits) continue;
            WorldBuildingInstance& building = lot.GetBuildingInstance();
            building.SetupFor(card);
            city.RegisterBuilding(lot.GetUniqueId(), building, anchor.cellPosition, rotation);
            building.SetPosition(anchor.cellPosition, rotation);
            building.JumpToPosition();
            building.StartPlaced();
            building.BroadcastRegistered();
            return true;
        }
    }
    return false;
}

// The largest first, each on the emptiest lot that has room, so that all lots fill alike.
void PlaceBuildings(WorldCity& city, int level, const TextNode& step) {
    std::vector<GameEntityPtr> cards;
    for (const auto& [id, card] :
         CardInventoryService::Instance()->FindInventory(city.GetUniqueId())->AllCards()) {
        if (!card->GetModule<FootprintModule>()) continue;
        Raise(*card, level);
        if (!city.TryGetBuildingById(id)) cards.push_back(card);
    }
    std::ranges::stable_sort(cards, std::greater(), [](const auto& card) { return FootprintOf(card).size(); });

    std::vector<Ref<WorldProperty>> lots;
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        if (!lot->Cells().empty()) lots.push_back(lot);
    }
    for (const GameEntityPtr& card : cards) {
        std::ranges::stable_sort(lots, {}, [](const Ref<WorldProperty>& lot) {
            return lot->TotalBuiltTiles() / static_cast<double>(lot->Cells().size());
        });
        if (std::ranges::none_of(lots, [&](const auto& lot) { return TryPlace(city, *lot, card); }))
            step.Fail(Format("no lot has room for {0}", card->ContentId()));
    }
}

// Returns false when the story has nothing more to do in this city.
bool AdvanceStory() {
    if (const std::string mission = Read("claimable mission"); mission != "none") {
        Bus().Send(GrantAvailableReward{.rewardId = UniqueId(mission)});
        return true;
    }
    const std::string mission = Read("running mission");
    if (mission == "none") return false;
    MissionService::Instance()->CurrentEpisode()->DebugMeetObjectives(UniqueId(mission));
    return true;
}

void FinishStory(Robot& robot, const TextNode& step) {
    constexpr double LongestStory = 1200;
    const double start = robot.Time();
    while (AdvanceStory()) {
        do {
            robot.Wait(SettleSeconds);
            if (robot.Time() - start > LongestStory) step.Fail("the story doesn't end");
        } while (AdvanceStory());
        Calm(robot);  // the next episode may wait behind a ceremony
    }
}

void FinishCity(Robot& robot, const TextNode& step) {
    const int level = static_cast<int>(NumberOr(step, "card level", std::numeric_limits<int>::max()));
    Travel(robot, SubjectOf(step).Word());
    Calm(robot);

    const Ref<WorldCity> city = Application::Current().GetWorld().FindFirst<WorldCity>();
    OwnLots(*city, level);
    PlaceBuildings(*city, level, step);
    Bus().Broadcast(ActiveInventoryUpdated{});
    Bus().Broadcast(MandatorySaveMessage{});
    robot.Wait(1);
    Calm(robot);
    if (!step.Find("without story")) FinishStory(robot, step);
    Bus().Broadcast(MandatorySaveMessage{});
    robot.Wait(SettleSeconds);
}

}  // namespace

void AddFinishCityRobotStep() {
    RobotWords::AddStep({"finish city", {"card level", "without story"}, FinishCity});
}

}  // namespace Velmora
