/*
 * Plays ceremonies one at a time in order of priority and blocks touches around them. The service
 * translates messages into calls on its first valid provider, which holds the waiting list and the
 * active ceremony. After loading, OnFinalizeNotice asks for the settings and the blockers, and
 * nothing starts before InitializeQueues has brought a table. From then on OnUpdate drives one
 * step per frame: start the front ceremony, watch it, or finish it once it is complete. In
 * between, a view's CeremonyUIReady is answered with the active ceremony.
 */
#include "screens/ceremonies/ceremony_queue_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "messages/card_packs.h"
#include "messages/cards.h"
#include "messages/city_levels.h"
#include "messages/input_blocking.h"
#include "screens/ceremonies/card_pack_opening_ceremony.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/modules/settings/ceremony_queue_module.h"
#include "ui/views/view_manager.h"
#include "world/placement/building_placement_service_provider.h"

namespace Velmora {

namespace {

constexpr double Patience = 10;  // seconds

// Null without a service or a valid provider; the static queries below then answer as if nothing
// were queued.
const CeremonyQueueServiceProvider* RunningQueue() {
    const Ref<CeremonyQueueService> service = CeremonyQueueService::ExistingInstance();
    return service ? service->GetFirstValidProvider() : nullptr;
}

// Its buttons would go with their screen, and it would stay in the hand.
bool IsBuildingInHand() {
    const auto placement = Application::Current().GetWorld().FindFirst<BuildingPlacementServiceProvider>();
    return placement && placement->BuildingWorld() &&
           ViewManager::Instance().IsViewAdded(View::BuildingEditView);
}

// One that a lot has brought follows that lot's own celebration, which has led back to the city.
bool WaitsForCity(const ICeremony& ceremony) {
    const auto* levelUp = dynamic_cast<const CityLevelUpCeremony*>(&ceremony);
    return levelUp && !levelUp->forceOpenLevelUpView && UxStateManager::IsPlayerBusy();
}

// An upgrade is celebrated where it was bought: on a panel that stays in use.
bool IsOnPanelInUse(const ICeremony& ceremony) {
    return ceremony.GetCeremonyType() == CeremonyType::CardUpgrade;
}

bool HasWayOn() {
    return std::ranges::any_of(Application::Current().GetWorld().FindAll<Button>(), [](const auto& button) {
        return button->IsInteractable() && Target::ReachObject(button->Object()).problem.empty();
    });
}

bool IsForcedLevelUp(const std::shared_ptr<ICeremony>& ceremony) {
    const auto* levelUp = dynamic_cast<const CityLevelUpCeremony*>(ceremony.get());
    return levelUp && levelUp->forceOpenLevelUpView;
}

}  // namespace

// --- the service ---

template <class Message, class Handler>
void CeremonyQueueService::OnWithQueue(Handler handler) {
    // The provider is looked up when the message arrives, not at setup, and without one the
    // message is dropped. A handler is either a member function without arguments or a callable
    // that takes the queue and the message.
    On<Message>([this, handler](const Message& message) {
        CeremonyQueueServiceProvider* const queue = GetFirstValidProvider();
        if (!queue) return;
        if constexpr (std::is_member_function_pointer_v<Handler>)
            (queue->*handler)();
        else
            handler(*queue, message);
    });
}

void CeremonyQueueService::SetupCommunicatorCallback() {
    using Queue = CeremonyQueueServiceProvider;
    OnWithQueue<EnqueueCeremony>(
        [](Queue& queue, const auto& message) { queue.EnqueueCeremony(message.ceremony); });
    OnWithQueue<ShowCityLevelUpCeremony>([](Queue& queue, const auto& show) {
        // Queued first, because MakeWayForLevelUp searches the waiting list for it.
        queue.EnqueueCeremony(show.cityLevelUpCeremony);
        queue.MakeWayForLevelUp();
    });
    OnWithQueue<CardPackOpeningCeremonyTriggerMessage>([](Queue& queue, const auto& pack) {
        queue.EnqueueCeremony(std::make_shared<CardPackOpeningCeremony>(pack));
    });
    On<PropertyPurchaseCeremonyTriggerMessage>(
        [](const auto& gift) { PropertyUnlockCeremony::SendPropertyUnlock(gift.property, false, true); });
    OnWithQueue<PauseCeremonyProcess>(&Queue::Pause);
    OnWithQueue<ResumeCeremonyProcess>(&Queue::Resume);
    OnWithQueue<GameLoadingLoadMinigameNotice>(&Queue::Deactivate);
    OnWithQueue<GameLoadingUnloadMinigameNotice>(&Queue::Activate);
    OnWithQueue<CeremonyUIReady>(&Queue::OnCeremonyUIReady);
    OnWithQueue<GetCeremonyQueueRequest>(
        [this](Queue& queue, const auto& request) { Reply(request, {.ceremonyQueue = &queue}); });

    On<GameLoadingFinalizeNotice>(&CeremonyQueueService::OnFinalizeNotice);
    On(&CeremonyQueueService::OnSettings);
    OnWithQueue<GetInputBlockerProxyResponse>(
        [](Queue& queue, const auto& response) { queue.SetInputBlockerProxy(response.proxy); });
    OnWithQueue<GetGameplayBlockerResponse>(
        [](Queue& queue, const auto& response) { queue.SetGameplayBlocker(response.blocker); });
}

void CeremonyQueueService::OnFinalizeNotice() {
    Send(RequestEntities({ConstsFilter::GameSettings}, TagMatchResultType::MatchPartial));
    Send(GetInputBlockerProxyRequest{});
    Send(GetGameplayBlockerRequest{});
    TaskLoadingMessage::SendStatusUpdate<CeremonyQueueService>(LoadingTrackingStatus::StartedLoading);
}

void CeremonyQueueService::OnSettings(const GameEntityByIdResponse& response) {
    // Without the table, which is logged, ceremonies play in the order in which they come.
    CeremonyQueueServiceProvider::Priorities table;
    if (const auto module = CeremonyQueueModule::GetModuleFrom(response)) {
        for (const auto& row : module->CeremonyQueuePriorityData()) table[row->type] = row->priority;
    }
    // An empty table is handed over too: the queue waits for a table to exist, not for its rows.
    if (CeremonyQueueServiceProvider* const queue = GetFirstValidProvider())
        queue->InitializeQueues(std::move(table));
    // Sent with or without a table or a queue, to close the StartedLoading of OnFinalizeNotice.
    TaskLoadingMessage::SendStatusUpdate<CeremonyQueueService>(LoadingTrackingStatus::Finished);
}

// --- the queue ---

std::shared_ptr<ICeremony> CeremonyQueueServiceProvider::Active() {
    return RunningQueue() ? RunningQueue()->activeCeremony : nullptr;
}

// A complete ceremony stays active until OnUpdate finishes it, so Active can still return one that
// Playing leaves out.
std::shared_ptr<ICeremony> CeremonyQueueServiceProvider::Playing() {
    const std::shared_ptr<ICeremony> active = Active();
    return active && active->GetCeremonyStatus() != CeremonyStatus::Complete ? active : nullptr;
}

bool CeremonyQueueServiceProvider::IsToCome(CeremonyType::Enum type) {
    return RunningQueue() &&
           std::ranges::count(RunningQueue()->waiting, type, &ICeremony::GetCeremonyType) > 0;
}

// A front level-up that waits for the city counts as idle, though it is still in the list.
bool CeremonyQueueServiceProvider::IsIdle() {
    return !RunningQueue() || (!RunningQueue()->activeCeremony && !RunningQueue()->HasNext());
}

// Looks at the front alone, so a level-up that waits for the city holds back what is behind it.
bool CeremonyQueueServiceProvider::HasNext() const {
    return !waiting.empty() && !WaitsForCity(*waiting.front());
}

void CeremonyQueueServiceProvider::InitializeQueues(Priorities table) {
    priorities = std::move(table);
    // Ceremonies may have come before the table, and stand in order of arrival until now.
    SortWaiting();
}

void CeremonyQueueServiceProvider::SetInputBlockerProxy(Ref<IInputBlockerProxy> proxy) {
    inputBlockerProxy = proxy;
    // Blocking may have begun before there was a proxy; this passes it on to the new one.
    if (isBlocking) SetBlocking(true);
}

// Lower numbers play first. A type missing from the table gets the number of rows: with priorities
// 0, 1 and 2 it gets 3 and comes last. Without a table all are equal.
int CeremonyQueueServiceProvider::PriorityOf(const ICeremony& ceremony) const {
    if (!priorities) return 0;
    const auto found = priorities->find(ceremony.GetCeremonyType());
    return found == priorities->end() ? static_cast<int>(priorities->size()) : found->second;
}

void CeremonyQueueServiceProvider::SortWaiting() {
    // Stable, so ceremonies of equal priority keep their order of arrival.
    std::ranges::stable_sort(waiting, {}, [this](const auto& ceremony) { return PriorityOf(*ceremony); });
}

void CeremonyQueueServiceProvider::EnqueueCeremony(std::shared_ptr<ICeremony> ceremony) {
    if (!ceremony || !isAcceptingEvents) return;
    waiting.push_back(std::move(ceremony));
    SortWaiting();
    // Blocks at once when a ceremony could start in the next update, so that no touch gets through
    // before then. The conditions match those under which OnUpdate starts one.
    if (canProcessEventQueue && priorities && !activeCeremony && HasNext() && !IsBuildingInHand())
        SetBlocking(true);
}

void CeremonyQueueServiceProvider::OnCeremonyUIReady() {
    if (!activeCeremony) return;
    // Only the first request marks it as seen, restarts the patience count and may pause input;
    // each later one still gets the broadcast.
    if (!std::exchange(isSeen, true)) {
        secondsStuck = 0;
        // A second tap on what led here mustn't close it unseen.
        if (!IsOnPanelInUse(*activeCeremony))
            ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
    }
    Bus().Broadcast(ActiveCeremonyStarted{.ceremony = activeCeremony});
    MakeWayForLevelUp();
}

// The level-up may come before the lot's view is there to hear of it, as after an auction.
void CeremonyQueueServiceProvider::MakeWayForLevelUp() const {
    // Called when a view asks and when a level-up is queued, so it works whichever comes last.
    if (isSeen && activeCeremony && activeCeremony->GetCeremonyType() == CeremonyType::PropertyUnlock &&
        std::ranges::any_of(waiting, IsForcedLevelUp))
        Bus().Send(ForceClosePropertyUnlockCeremonyViewMessage{});
}

void CeremonyQueueServiceProvider::OnUpdate() {
    // The local pointer keeps the ceremony alive if its update leads to Clean. It is updated even
    // while the queue is paused.
    if (const std::shared_ptr<ICeremony> playing = activeCeremony) playing->UpdateCeremony();
    if (!priorities) return;
    if (!canProcessEventQueue) {
        // Whoever paused it has the screen now, such as a video with its skip button.
        if (!activeCeremony) SetBlocking(false);
        return;
    }
    if (!activeCeremony) return StartNextCeremony();
    if (gameplayBlocker && !IsOnPanelInUse(*activeCeremony)) gameplayBlocker->KeepAlive();
    if (activeCeremony->GetCeremonyStatus() == CeremonyStatus::Complete)
        FinishActiveCeremony();
    else
        WatchActiveCeremony();
}

void CeremonyQueueServiceProvider::StartNextCeremony() {
    if (!HasNext() || IsBuildingInHand()) return SetBlocking(false);
    // Active before it starts, since a view may ask for it during StartCeremony; for the same
    // reason the count and isSeen are reset first. The local copy outlasts a Clean in between.
    const std::shared_ptr<ICeremony> ceremony = activeCeremony = waiting.front();
    waiting.erase(waiting.begin());
    secondsStuck = 0;
    isSeen = false;
    ceremony->SetInputBlocker(inputBlockerProxy);
    // One that fails to start is completed, so a later update finishes it and the queue goes on.
    if (!Guard("starting a ceremony", [&] { ceremony->StartCeremony(); })) ceremony->CompleteCeremony();
    SetBlocking(true);
    GameActionMessage::Broadcast<Tags::StartCeremony>(Bus(),
                                                      {UniqueId(EnumName(ceremony->GetCeremonyType()))});
}

void CeremonyQueueServiceProvider::FinishActiveCeremony() {
    MessageCommunicator& communicator = Bus();
    const std::shared_ptr<ICeremony> ceremony = activeCeremony;
    // With nothing to follow, touches are freed and AllCeremoniesComplete goes out while the
    // ceremony is still active, before it is cleaned.
    if (!HasNext()) {
        SetBlocking(false);
        communicator.Broadcast(AllCeremoniesComplete{});
    }
    Guard("cleaning a ceremony", [&] { ceremony->CleanCeremony(); });
    activeCeremony = nullptr;
    // Asked again, because a listener or the cleaning may have queued another, and EnqueueCeremony
    // doesn't block while one is active.
    if (HasNext()) SetBlocking(true);
    communicator.Broadcast(CompleteActiveCeremonyBroadcast{.ceremonyType = ceremony->GetCeremonyType()});
    GameActionMessage::Broadcast<Tags::EndCeremony>(communicator,
                                                    {UniqueId(EnumName(ceremony->GetCeremonyType()))});
}

// Screens share the blocker's switch with the queue, so an idle queue leaves it alone.
void CeremonyQueueServiceProvider::SetBlocking(bool blocks) {
    // Remembered even without a proxy, so that SetInputBlockerProxy can catch up. Block is
    // repeated on each call, while Unblock is sent only if the queue itself was blocking.
    const bool wasBlocking = std::exchange(isBlocking, blocks);
    if (!inputBlockerProxy) return;
    if (blocks)
        inputBlockerProxy->Block();
    else if (wasBlocking)
        inputBlockerProxy->Unblock();
}

void CeremonyQueueServiceProvider::WatchActiveCeremony() {
    // Counts up frame by frame; an empty count means that the warning has gone out for this
    // ceremony.
    if (!secondsStuck || (*secondsStuck += Application::Current().GetClock().DeltaTime()) < Patience) return;
    secondsStuck = 0;
    // A seen ceremony with a usable button starts another 10 seconds, so a screen that gets stuck
    // later is still noticed.
    if (isSeen && HasWayOn()) return;
    secondsStuck.reset();  // once is enough
    DEV_LOG_WARNING(this, Format(isSeen ? "{0} is on the screen, and offers no way on"
                                        : "{0} blocks all touches, and no view has asked for it",
                                 TypeNameOf(*activeCeremony)));
}

void CeremonyQueueServiceProvider::Clean() {
    // Without priorities OnUpdate starts nothing until InitializeQueues is called again.
    priorities.reset();
    waiting.clear();
    activeCeremony = nullptr;
    canProcessEventQueue = isAcceptingEvents = true;
    SetBlocking(false);
}

std::string CeremonyQueueServiceProvider::PrintQueueStatus() const {
    std::string status =
        Format("Active ceremony: {0}, canProcessEventQueue: {1}\n",
               activeCeremony ? TypeNameOf(*activeCeremony) : "no active ceremony", canProcessEventQueue);
    status += "  Queue elements";
    // No priority listed yet. As the list is sorted, a heading is due when the priority changes:
    // 0, 0, 2 gives two.
    int listed = -1;
    for (const auto& ceremony : waiting) {
        const int priority = PriorityOf(*ceremony);
        if (std::exchange(listed, priority) != priority)
            status += Format("\nPriority {0} - {1}:\n", priority, TypeName<ICeremony>());
        status += TypeNameOf(*ceremony) + ", ";
    }
    return status;
}

}  // namespace Velmora
