/*
 * Gives robot scripts words that move a game forward and one value to read from it. A step reads
 * its arguments from the script, sends messages or changes the game directly, and then waits, so
 * that the next step finds the effects in place. RegisterSimulationDebugComponents ties the words
 * to these functions and has to run before a script uses them.
 */
#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/robot/robot.h"
#include "engine/robot/robot_words.h"
#include "messages/content_access.h"
#include "messages/rewards.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_world_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// Steps with which a script gets a player who is further on than a new one.
namespace {

constexpr double SettleSeconds = 0.2;  // for the services to pass the news on

void Give(Robot& robot, const TextNode& step) {
    std::vector<Reward> rewards;
    for (const auto& [name, amount] : step.Require("give").Entries()) {
        // Coins and gems are short words for the two currencies; another name is taken as an id.
        // All entries travel as one container, so there is one message and one wait.
        const UniqueId id = name == "coins"  ? ConstsFilter::ResourceSoftCurrency
                            : name == "gems" ? ConstsFilter::ResourceHardCurrency
                                             : UniqueId(name);
        rewards.push_back({id, amount.AsUnsigned()});
    }
    Bus().Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Robot"), rewards));
    robot.Wait(SettleSeconds);
}

void Unlock(Robot& robot, const TextNode& step) {
    for (const TextNode& id : step.Require("unlock").OneOrMany())
        Bus().Send(ForceUnlock{.gameEntityId = UniqueId(id.Word())});
    robot.Wait(SettleSeconds);
}

// Returns nullptr without a world service or while the city value has no text, so callers have to
// check.
Ref<SimulationCity> PresentCity() {
    const Ref<SimulationWorldService> world = SimulationWorldService::ExistingInstance();
    const RobotValue city = RobotWords::FindValue("city")();
    return world && city.Text() ? world->FindCity(UniqueId(*city.Text())) : nullptr;
}

void Own(Robot& robot, const TextNode& step) {
    const UniqueId id(step.Require("own").Word());
    const GameEntityPtr lot = CardInventoryService::Instance()->FindCard(id);
    if (!lot || !PresentCity()) step.Fail("there is no such lot");
    lot->Require<CardModule>().SetPurchasedStatus(true);
    PresentCity()->UpdatePropertyState(id);
    // Sent last, so that whoever hears of the purchase finds the card and the city already
    // changed.
    GameActionMessage::Broadcast<Tags::Purchase>(Bus(), {id}, -1);
    robot.Wait(SettleSeconds);
}

RobotValue RentBonusInPercent() {
    const Ref<SimulationCity> city = PresentCity();
    // A factor of 1.25 reads as 125. Outside a city the value is empty, which a script can tell
    // from 0.
    return city ? RobotValue(std::lround(city->GetRentBonusFactor() * 100)) : RobotValue();
}

void UnlockLevel(Robot& robot, const TextNode& step) {
    const RobotValue city = RobotWords::FindValue("city")();
    if (!city.Text()) step.Fail("the player is in no city");
    // Only the news of the level goes out; nothing is set here. The city's id is enough for that,
    // so the city itself isn't looked up.
    GameActionMessage::Broadcast<Tags::Reach, Tags::CityLevel>(Bus(), {UniqueId(*city.Text())},
                                                               step.Require("unlock level").AsNumber());
    robot.Wait(SettleSeconds);
}

void Complete(Robot& robot, const TextNode& step) {
    for (const TextNode& mission : step.Require("complete").OneOrMany())
        GameActionMessage::Broadcast<Tags::Complete>(Bus(), {UniqueId(mission.Word())});
    robot.Wait(SettleSeconds);
}

}  // namespace

void RegisterSimulationDebugComponents() {
    RobotWords::AddStep({"give", {}, Give});
    RobotWords::AddStep({"unlock", {}, Unlock});
    RobotWords::AddStep({"own", {}, Own});
    RobotWords::AddValue("rent bonus", RentBonusInPercent);
    RobotWords::AddStep({"unlock level", {}, UnlockLevel});
    RobotWords::AddStep({"complete", {}, Complete});
}

}  // namespace Velmora
