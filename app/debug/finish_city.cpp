/*
 * Gives the robot a step that brings a city to its finished state. The step travels to the city,
 * buys its lots, raises its cards, plans a place for each building that isn't standing yet, and
 * then plays the story to its end. Lots and buildings are changed directly through the city and
 * its cards, while the story moves by rewards and met objectives, with waits in between for the
 * services. Buildings are placed only after a complete plan has been found.
 */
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

// Does nothing more when the game is already in that city. Otherwise the value "city" is awaited
// before "playable", because right after the broadcast the old city may still count as playable.
void Travel(Robot& robot, const std::string& city) {
    Play(robot, "- {wait for: playable, within: 120}");
    if (Read("city") == city) return;
    Bus().Broadcast(ChangeGameSession{.newSessionId = city});
    Play(robot,
         Format("[{{expect: city, is: {0}, within: 120}}, {{wait for: playable, within: 120}}]", city));
}

// Never lowers a card: asked for level 5, a card at 7 stays at 7. It ends with at least one copy.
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
        // Lots that are owned already are raised but not bought again, so no second purchase is
        // broadcast for them.
        if (card.Purchased()) continue;
        card.SetPurchasedStatus(true);
        city.LayerBelow()->UpdatePropertyState(id);
        GameActionMessage::Broadcast<Tags::Purchase>(Bus(), {card.GetExtendedId()}, -1);
    }
}

const std::vector<Vector2Int>& FootprintOf(const GameEntityPtr& card) {
    return card->Require<FootprintModule>().Footprint();
}

// Where one building shall stand. The lot is only pointed to, so a plan must not outlive the city
// it was made for.
struct Site {
    GameEntityPtr card;
    WorldProperty* lot;
    Vector3Int cell;
    int rotation;
};

// A lot during planning: the cells still free after the buildings planned so far, and a rank that
// Plan computes anew for each card.
struct Space {
    WorldProperty* lot;
    std::vector<Vector3Int> freeCells;
    float rank = 0;

    // Tries each free cell as anchor in four rotations and takes the first fit. The cells are
    // erased from a copy, so a failed try changes nothing: a footprint of four that finds only
    // three free cells counts 3 < 4 and goes on to the next rotation.
    std::optional<Site> Take(const GameEntityPtr& card) {
        for (const Vector3Int anchor : freeCells) {
            for (const int rotation : {0, 90, 180, 270}) {
                std::vector<Vector3Int> rest = freeCells;
                std::size_t taken = 0;
                for (const Vector2Int& offset : FootprintOf(card))
                    taken += std::erase(rest, FootprintCell(anchor, offset, rotation));
                if (taken < FootprintOf(card).size()) continue;
                freeCells = std::move(rest);
                return Site{card, lot, anchor, rotation};
            }
        }
        return std::nullopt;
    }
};

// Each card goes to the emptiest lot that has room, give or take the disorder. Stops at one that fits nowhere.
std::vector<Site> Plan(const WorldCity& city, const std::vector<GameEntityPtr>& cards, float disorder,
                       Random& random) {
    std::vector<Space> spaces;
    for (const auto& [id, lot] : city.GetPropertiesDictionary()) {
        Space space{&*lot};
        for (const WorldCellData& cell : lot->Cells()) {
            if (cell.cellState == CellState::Empty) space.freeCells.push_back(cell.cellPosition);
        }
        if (!space.freeCells.empty()) spaces.push_back(std::move(space));
    }
    std::vector<Site> sites;
    for (const GameEntityPtr& card : cards) {
        for (Space& space : spaces) {
            // The share of free cells, 0.75 for 6 of 8, plus a random part. At disorder 0 the
            // emptiest lot comes first for certain.
            space.rank = static_cast<float>(space.freeCells.size()) / space.lot->Cells().size() +
                         disorder * random.Range(0.0f, 1.0f);
        }
        std::ranges::stable_sort(spaces, std::greater(), &Space::rank);
        std::optional<Site> site;
        // none_of stops at the first lot that takes the card, and the lambda leaves the place in
        // site. After a break, the number of sites is the index of the card that found no room.
        if (std::ranges::none_of(spaces, [&](Space& space) { return bool(site = space.Take(card)); })) break;
        sites.push_back(*site);
    }
    return sites;
}

void Place(WorldCity& city, const Site& site) {
    WorldBuildingInstance& building = site.lot->GetBuildingInstance();
    building.SetupFor(site.card);
    city.RegisterBuilding(site.lot->GetUniqueId(), building, site.cell, site.rotation);
    building.SetPosition(site.cell, site.rotation);
    building.JumpToPosition();
    building.StartPlaced();
    building.BroadcastRegistered();
}

void PlaceBuildings(WorldCity& city, int level, const TextNode& step) {
    constexpr int Attempts = 200;
    std::vector<GameEntityPtr> cards;
    for (const auto& [id, card] :
         CardInventoryService::Instance()->FindInventory(city.GetUniqueId())->AllCards()) {
        if (!card->GetModule<FootprintModule>()) continue;
        // Buildings that stand already are raised and marked as purchased too; only the others go
        // on to be planned.
        Raise(*card, level);
        card->Require<CardModule>().SetPurchasedStatus(true);
        if (!city.TryGetBuildingById(id)) cards.push_back(card);
    }
    // Large footprints first, while there is still unbroken room; small ones fit into the gaps.
    std::ranges::stable_sort(cards, std::greater(),
                             [](const auto& card) { return FootprintOf(card).size(); });

    Random random(1);  // the same city with every seed
    std::vector<Site> sites;
    // Each attempt plans from scratch with more disorder, from 0 in steps of 0.02, and with
    // further random numbers. The loop ends at the first plan that holds all cards, and doesn't
    // start when there are none.
    for (int attempt = 0; attempt < Attempts && sites.size() < cards.size(); ++attempt)
        sites = Plan(city, cards, 0.02f * static_cast<float>(attempt), random);
    if (sites.size() < cards.size())
        step.Fail(Format("no lot has room for {0}", cards[sites.size()]->ContentId()));
    for (const Site& site : sites) Place(city, site);
}

// Returns false when the story has nothing more to do in this city.
bool AdvanceStory() {
    // Makes one move per call. A reward that waits is claimed before the running mission is pushed
    // on; "none" is the value's word for no mission.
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
        // The inner loop moves on as long as the story offers something, with a pause after each
        // move. When it runs dry, ceremonies are cleared and the story is asked once more; only a
        // second "nothing" ends it.
        do {
            robot.Wait(SettleSeconds);
            if (robot.Time() - start > LongestStory) step.Fail("the story doesn't end");
        } while (AdvanceStory());
        Calm(robot);  // the next episode may wait behind a ceremony
    }
}

void FinishCity(Robot& robot, const TextNode& step) {
    // Without "card level" the largest int is asked for.
    const int level = static_cast<int>(NumberOr(step, "card level", std::numeric_limits<int>::max()));
    Travel(robot, SubjectOf(step).Word());
    Calm(robot);

    // Looked up after Travel, which may have changed to another session.
    const Ref<WorldCity> city = Application::Current().GetWorld().FindFirst<WorldCity>();
    OwnLots(*city, level);
    PlaceBuildings(*city, level, step);
    Bus().Broadcast(ActiveInventoryUpdated{});
    // Saves the finished buildings before the story begins; the same message follows again at the
    // end for what the story has changed.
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
