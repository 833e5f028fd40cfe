/*
 * Registers the player's components and gives the robot words that read coins, gems and city. Each
 * value is looked up when it is asked for.
 */
#include "engine/robot/robot_words.h"
#include "simulation/player/player_bootstrap.h"
#include "simulation/player/player_service.h"
#include "simulation/player/player_session.h"

namespace Velmora {
namespace {

RobotValue VisibleAmount(CurrencyType::Enum type) {
    // Only looks for a service that already exists, so a query doesn't start one.
    const auto service = PlayerService::ExistingInstance();
    const Player* player = service ? service->CurrentPlayer() : nullptr;
    // An empty value means that there is no player yet, which a robot can tell from an amount of
    // 0.
    return player ? player->WalletLocked().GetCurrencyAmount(type) : RobotValue();
}

RobotValue CurrentCity() {
    const auto service = GameDataService::ExistingInstance();
    const auto* session =
        service ? service->GetFirstValidProvider<PlayerSessionDataServiceProvider>() : nullptr;
    return session ? session->CurrentContext().RawValue() : RobotValue();
}

}  // namespace

void RegisterSimulationPlayerComponents() {
    RegisterComponents<PlayerBootstrap, PlayerSessionDataServiceProvider>();
    RobotWords::AddValue("coins", [] { return VisibleAmount(CurrencyType::SoftCurrency); });
    RobotWords::AddValue("gems", [] { return VisibleAmount(CurrencyType::HardCurrency); });
    RobotWords::AddValue("city", CurrentCity);
}

}  // namespace Velmora
