#pragma once

#include <memory>
#include <vector>

#include "core/actions/game_action_cache.h"
#include "core/services/service_communicator_behaviour.h"
#include "core/update/update_messages.h"
#include "messages/entities.h"
#include "simulation/city/city_reports.h"
#include "simulation/city/simulation_city.h"

namespace Velmora {

struct AddMoneyToPropertyWalletMessage;
struct EntityInInventoryResponse;
struct RetrieveSimulationPropertyRequest;
struct UnlockabilitySatisfied;

// Connects the loaded city to the rest of the game: fetches what it needs to start, tells it of changes, and
// answers for it. The world builds the city, and saves it.
class SimulationWorldService : public ServiceCommunicatorBehaviour<SimulationWorldService, SimulationCity>,
                               public IWorldService<SimulationCity>,
                               public IUpdatable {
public:
    Ref<SimulationCity> FindCity(const UniqueId& id) const override;
    GameActionCache& MessageCache() const { return *messageCache; }

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnRegularUpdate() override;

protected:
    bool SurvivesSceneLoads() const override { return false; }
    void SetupCommunicatorCallback() override;
    void OnRegister(SimulationCity& city) override;
    void OnUnregister(SimulationCity& city) override { postpone = true; }

private:
    using FillReport = void (*)(const SimulationCity&, const EvaluationReportBroadcast&,
                                CityReports::Payloads&);
    struct PostponedReports {
        FillReport fill;
        std::vector<std::shared_ptr<const EvaluationReportBroadcast>> requests;
    };

    template <class Change, class... Arguments>
    void ForEachCity(Change change, const Arguments&... arguments);

    void OnPropertyEntityResponse(const EntityInInventoryResponse& response);
    void OnConstantsResponse(const GameEntityByIdResponse& response);
    void OnUnlockabilitySatisfied(const UnlockabilitySatisfied& message);
    void OnGameActionMessage(const GameActionMessage& action);
    void OnFillPropertyWallet(const AddMoneyToPropertyWalletMessage& message);
    void OnRetrieveSimulationProperty(const RetrieveSimulationPropertyRequest& request);

    template <class Request>
    void AnswerReports(FillReport fill);
    void Answer(const EvaluationReportBroadcast& request, FillReport fill);
    void HandlePostponedReports();

    // The cities hold it too: they may outlive the service.
    const std::shared_ptr<GameActionCache> messageCache = std::make_shared<GameActionCache>();
    bool isGameLoading = false;
    // While a city is being set up its figures are wrong, so reports wait, grouped by their type.
    bool postpone = true;
    OrderedMap<const Type*, PostponedReports> postponedReports;
};

}  // namespace Velmora
