#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/robot/robot.h"
#include "engine/robot/robot_words.h"
#include "messages/content_access.h"
#include "messages/rewards.h"

namespace Velmora {

// Steps with which a script gets a player who is further on than a new one.
namespace {

constexpr double SettleSeconds = 0.2;  // for the services to pass the news on

void Give(Robot& robot, const TextNode& step) {
    std::vector<Reward> rewards;
    for (const auto& [name, amount] : step.Require("give").Entries()) {
        const UniqueId id = name == "coins"  ? ConstsFilter::ResourceSoftCurrency
                            : name == "gems" ? ConstsFilter::ResourceHardCurrency
                                             : UniqueId(name);
        rewards.push_back({id, amount.AsUnsigned()});
    }
    MessageService::DefaultCommunicator().Send(
        RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Robot"), rewards));
    robot.Wait(SettleSeconds);
}

void Unlock(Robot& robot, const TextNode& step) {
    for (const TextNode& id : step.Require("unlock").OneOrMany())
        MessageService::DefaultCommunicator().Send(ForceUnlock{.gameEntityId = UniqueId(id.Word())});
    robot.Wait(SettleSeconds);
}

void UnlockLevel(Robot& robot, const TextNode& step) {
    const RobotValue city = RobotWords::FindValue("city")();
    if (!city.Text()) step.Fail("the player is in no city");
    GameActionMessage::Broadcast<Tags::Reach, Tags::CityLevel>(MessageService::DefaultCommunicator(),
                                                               {UniqueId(*city.Text())},
                                                               step.Require("unlock level").AsNumber());
    robot.Wait(SettleSeconds);
}

}  // namespace

void RegisterSimulationDebugComponents() {
    RobotWords::AddStep({"give", {}, Give});
    RobotWords::AddStep({"unlock", {}, Unlock});
    RobotWords::AddStep({"unlock level", {}, UnlockLevel});
}

}  // namespace Velmora
