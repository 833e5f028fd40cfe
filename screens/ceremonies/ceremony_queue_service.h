#pragma once

#include <map>
#include <optional>

#include "core/services/service_communicator_behaviour.h"
#include "messages/ceremonies.h"
#include "messages/input_blocking.h"

namespace Velmora {

class CeremonyQueueServiceProvider;
struct GameEntityByIdResponse;

// Takes ceremonies from the bus and hands them to its provider, which plays them.
class CeremonyQueueService
    : public ServiceCommunicatorBehaviour<CeremonyQueueService, CeremonyQueueServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    template <class Message, class Handler>
    void OnWithQueue(Handler handler);
    void OnFinalizeNotice();
    void OnSettings(const GameEntityByIdResponse& response);
};

// Plays ceremonies one at a time, lowest priority value first, and blocks touches from the first to the last.
// None begins while the player has a building in the hand. A level-up, and with it whatever comes after it, also waits
// until he is back in the city from the menu in which he has earned it; meanwhile the queue counts as idle.
class CeremonyQueueServiceProvider : public ProviderFor<CeremonyQueueService, CeremonyQueueServiceProvider>,
                                     public ICeremonyQueue {
public:
    using Priorities = std::map<CeremonyType::Enum, int>;

    // Of the running game's queue.
    static bool IsActiveCeremony() { return Active() != nullptr; }
    static std::shared_ptr<ICeremony> Active();
    static std::shared_ptr<ICeremony> Playing();  // the active one, unless it is complete
    static bool IsToCome(CeremonyType::Enum type);
    static bool IsIdle();  // none is active, and none is about to begin

    // Ceremonies wait until the first call, and keep waiting through later ones.
    void InitializeQueues(Priorities table);
    void EnqueueCeremony(std::shared_ptr<ICeremony> ceremony);
    void Pause() { canProcessEventQueue = false; }
    void Resume() { canProcessEventQueue = true; }
    void Activate() { isAcceptingEvents = true; }
    void Deactivate() { isAcceptingEvents = false; }
    void SetInputBlockerProxy(Ref<IInputBlockerProxy> proxy);
    void SetGameplayBlocker(Ref<IGameplayBlocker> blocker) { gameplayBlocker = blocker; }
    void OnCeremonyUIReady();
    void MakeWayForLevelUp() const;  // the view of a lot closes for one that it has brought

    std::shared_ptr<ICeremony> ActiveCeremony() const override { return activeCeremony; }
    bool IsOccupied() const override { return !priorities || activeCeremony || HasNext(); }
    std::string PrintQueueStatus() const override;
    const std::vector<std::shared_ptr<ICeremony>>& Waiting() const { return waiting; }  // the next one first
    int PriorityOf(const ICeremony& ceremony) const;  // a type without a row comes last

    int Priority() const override { return 0; }
    void Clean() override;
    void OnUpdate() override;

private:
    void OnSoftRestart() override { Clean(); }
    bool HasNext() const;
    void SortWaiting();
    void StartNextCeremony();
    void FinishActiveCeremony();
    void SetBlocking(bool blocks);
    void WatchActiveCeremony();

    std::optional<Priorities> priorities;
    std::vector<std::shared_ptr<ICeremony>> waiting;
    std::shared_ptr<ICeremony> activeCeremony;
    Ref<IInputBlockerProxy> inputBlockerProxy;
    Ref<IGameplayBlocker> gameplayBlocker;
    bool canProcessEventQueue = true;
    bool isAcceptingEvents = true;
    bool isBlocking = false;
    bool isSeen = false;                 // a view has asked for the active ceremony
    std::optional<double> secondsStuck;  // since it last offered a way on; none once that has been logged
};

}  // namespace Velmora
