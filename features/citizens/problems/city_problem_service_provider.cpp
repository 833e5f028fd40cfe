/*
 * Keeps the problems and slots of each city and takes a problem from its outbreak to its reward.
 * Content and the saved record fill cityDatas; OnUpdate then gives problems to slots that are due,
 * and RefreshVisual shows those of the open city. Solving runs from BeginProblem through
 * HandleMinigameWon and TryShowPendingRewardCeremony to EndActiveProblem, linked by
 * currentlyPlayedProblem, gamesWon and a pending flag. Bubbles and the camera need the place of a
 * property, which is requested by message and arrives later in StorePropertyFocusLocation.
 */
#include "features/citizens/problems/city_problem_service_provider.h"

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "core/util/random_choice.h"
#include "data/save/save_soon.h"
#include "features/citizens/problems/city_problem_game_configuration.h"
#include "features/citizens/problems/city_problem_messages.h"
#include "features/citizens/problems/city_problem_service.h"
#include "features/citizens/problems/city_problems_app_save.h"
#include "messages/camera.h"
#include "messages/ceremonies.h"
#include "messages/city_problems.h"
#include "messages/dialogs.h"
#include "messages/doobers.h"
#include "messages/local_notifications.h"
#include "messages/minigames.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/city/simulation_city.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

void CityProblemServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    CityProblemService::ReceiveIdentificationFor(*this, action);
}

MessageCommunicator& CityProblemServiceProvider::Communicator() {
    // Messages go out through the service's communicator, so the service instance must exist
    // before anything here sends.
    return CityProblemService::Instance()->Communicator();
}

// Adds an empty city when the id is new; the id is passed twice, as the key and for the
// constructor. Use FindCity for a question that must not add anything.
CityProblemSlots& CityProblemServiceProvider::GetCityData(const UniqueId& cityId) {
    return cityDatas.try_emplace(cityId, cityId).first->second;
}

const CityProblemSlots* CityProblemServiceProvider::FindCity(const UniqueId& cityId) const {
    const auto city = cityDatas.find(cityId);
    return city == cityDatas.end() ? nullptr : &city->second;
}

const CityProblemSlots* CityProblemServiceProvider::ActiveCity() const {
    // Null when no city is open, and also when the open one has no entry in cityDatas. Callers
    // have to allow for both.
    return simulationCity ? FindCity(simulationCity->GetUniqueId()) : nullptr;
}

// --- loading and saving ---

void CityProblemServiceProvider::StoreGameEntities(const std::vector<GameEntityPtr>& entities) {
    // An entity is filed under the first module that matches, so one with a problem module is
    // never read as a slot or reward. A city's entry appears with its first problem or slot
    // module, whichever comes first.
    for (const GameEntityPtr& entity : entities) {
        if (auto* problem = entity->GetModule<CityProblemModule>())
            GetCityData(problem->CityId()).AddProblem({entity, problem});
        else if (const auto* slots = entity->GetModule<CityProblemSlotModule>())
            GetCityData(slots->CityId()).SetSlotData(*slots);
        else if (entity->GetModule<ScalableRewardModule>())
            scalableRewards[entity->ContentId()] = entity;
    }
}

// The city and the record come in any order. The city has to know its problems before it pays for the time away.
void CityProblemServiceProvider::SetActiveCity(Ref<SimulationCity> city) {
    simulationCity = city;
    // The same test stands at the end of Load. Whichever of the two runs first lacks the other's
    // half and sends nothing; the second finds both.
    if (HasProblemsInActiveCity()) SendProblematicPropertiesToCity();
}

void CityProblemServiceProvider::Load(const CityProblemsAppSave& save) {
    save.LoadTo(*this);
    hasSavedSlots = true;
    if (HasProblemsInActiveCity()) SendProblematicPropertiesToCity();
}

void CityProblemServiceProvider::OnLoadingFinished() {
    // The exchange returns the old value, so the set-up below runs on the first call after Clean.
    // Later calls, such as the one after a mini-game, only show a reward that is waiting.
    if (std::exchange(isLoaded, true)) return TryShowPendingRewardCeremony();
    // Without a loaded record the slots stay untouched, as filling them could give out problems
    // that contradict the saved ones.
    canProcessCityProblems = hasSavedSlots;
    if (const CityData* city = ActiveCity()) {
        for (const CityProblemPtr& problem : city->ActiveProblems()) RefreshVisual(*city, problem);
        ResumeSolvedProblem(*city);
    }
}

// The game ended between the win and its reward.
void CityProblemServiceProvider::ResumeSolvedProblem(const CityData& city) {
    const SlotData* solved = city.SolvedSlot();
    if (!solved) return;
    // Rebuilds the state that HandleMinigameWon would have left, including the number of wins. The
    // flag has to be set before the ceremony is tried, since that call consumes it.
    currentlyPlayedProblem = solved->problem;
    gamesWon = solved->gamesWon;
    isPendingRewardCeremony = true;
    Communicator().Send(
        RemoveCityProblemBubbleOfPropertyDirect{.propertyId = currentlyPlayedProblem->PropertyId()});
    TryShowPendingRewardCeremony();
}

void CityProblemServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(std::make_shared<CityProblemsAppSave>());
}

void CityProblemServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before the record is read the slots don't reflect the player's progress, so nothing is
    // offered for saving.
    if (!hasSavedSlots) return;
    const auto save = NewSave<CityProblemsAppSave>();
    save->AddToSave(*this);
    saves.push_back(save);
}

void CityProblemServiceProvider::Clean() {
    cityDatas.clear();
    scalableRewards.clear();
    propertyFocusLocations.clear();
    simulationCity = nullptr;
    currentlyPlayedProblem = nullptr;
    // Clearing isLoaded makes the next OnLoadingFinished do its full set-up again.
    // lastFocusedProblem and hasPlayedMinigame are left alone, so a player who has finished a
    // problem doesn't go back to easy games on changing city.
    isPendingRewardCeremony = isPlaceAwaited = hasSavedSlots = isLoaded = canProcessCityProblems = false;
}

// --- breaking out ---

void CityProblemServiceProvider::OnUpdate() {
    // Covers all cities in the map, not just the open one; RefreshVisual drops the others.
    if (!canProcessCityProblems) return;
    for (auto& [id, city] : cityDatas) {
        for (SlotData& slot : city.slots) {
            if (!slot.IsDue()) continue;
            city.AssignProblem(slot);
            // The slot can still be empty when no problem was assigned. The change is marked for
            // saving in either case.
            if (slot.problem) RefreshVisual(city, slot.problem);
            MarkAsNeedsSaving();
        }
    }
}

void CityProblemServiceProvider::CreateProblemForPurchasedUtility(const GameActionMessage& action) {
    const UniqueId property = action.Goal();
    if (action.Verb() != UniqueId::Create<Tags::Purchase>()) return;
    if (!property.Is(Tags::Utility)) return;
    // A plain find, because GetCityData would add an empty city for a property whose city has no
    // problem content.
    const auto found = cityDatas.find(ConstsFilter::City.Filter(property));
    if (found == cityDatas.end()) return;

    CityData& city = found->second;
    const CityProblemPtr problem = city.FindProblem(property);
    // With no slots there is nothing to put the problem in, and an active problem must not be
    // placed twice. One solved slot anywhere in the city is enough to refuse.
    if (!problem || city.slots.empty() || city.IsActive(*problem) ||
        city.SolvedSlot() ||  // its reward must not be lost
        !CityProblemGameConfiguration::IsCityProblemEnabled(problem->MinigameId()))
        return;
    // Null when no other problem had to make room. Otherwise the displaced problem's bubble has to
    // go, since its slot now holds the new one.
    if (const CityProblemPtr evicted = city.ForceAssignProblem(problem))
        Communicator().Send(RemoveCityProblemBubbleOfPropertyDirect{.propertyId = evicted->PropertyId()});
    RefreshVisual(city, problem);
    MarkAsNeedsSaving();
}

// --- showing ---

void CityProblemServiceProvider::RefreshVisual(const CityData& city, const CityProblemPtr& problem) const {
    // Compares addresses, so callers must pass the element stored in cityDatas; a copy of the open
    // city would be taken for another city.
    if (&city != ActiveCity()) return;
    RefreshHudButtonVisibility();
    ShowBubble(city, problem);
    SendProblematicPropertiesToCity();
    Communicator().Send(RefreshCityProblemNotification{});
}

void CityProblemServiceProvider::ShowBubble(const CityData& city, const CityProblemPtr& problem) const {
    const UniqueId property = problem->PropertyId();
    // With no known place this only asks for it. The answer reaches StorePropertyFocusLocation,
    // which calls back here, and the second pass finds the place and sends the bubble.
    if (!propertyFocusLocations.contains(property))
        return Communicator().Send(VisualPropertyDooberPositionRequest{.propertyId = property});
    Communicator().Send(ShowCityProblemBubbleDirect{.position = propertyFocusLocations.at(property),
                                                    .cityProblemModule = problem,
                                                    .propertyId = property,
                                                    .propertyLoc = city.GetPropertyLocId(*problem)});
}

void CityProblemServiceProvider::StorePropertyFocusLocation(const UniqueId& propertyId,
                                                            const Vector3& position) {
    // Must be stored before ShowBubble runs, which would otherwise ask for the place again.
    propertyFocusLocations[propertyId] = position;
    const CityData* city = ActiveCity();
    const CityProblemPtr problem = city ? city->FindProblem(propertyId) : nullptr;
    const SlotData* solved = city ? city->SolvedSlot() : nullptr;
    // The problem may have ended while the answer was on its way. A solved one waits for its
    // reward and has already lost its bubble, so it must not get a new one.
    if (problem && city->IsActive(*problem) && !(solved && solved->problem == problem))
        ShowBubble(*city, problem);
    if (isPlaceAwaited) FocusCameraOnActiveCityProblem();
}

void CityProblemServiceProvider::SendProblematicPropertiesToCity() const {
    const CityData* city = ActiveCity();
    if (!city) return;
    ProblematicPropertiesMessage message;
    // Sends the complete list each time. It is also sent when empty, which is how the city learns
    // that the last problem is gone.
    for (const CityProblemPtr& problem : city->ActiveProblems())
        message.problemsPropertyIds.push_back(problem->PropertyId());
    Communicator().Send(std::move(message));
}

void CityProblemServiceProvider::RefreshHudButtonVisibility() const {
    if (HasProblemsInActiveCity()) {
        Communicator().Send(ShowCityProblemHudButtonDirect{});
        Communicator().Send(
            UpdateLocalNotificationMessage{.notificationId = NotificationId::CITY_PROBLEM_ONGOING});
    } else {
        Communicator().Send(HideCityProblemHudButtonDirect{});
        RefreshDeviceNotification();
    }
}

void CityProblemServiceProvider::RefreshDeviceNotification() const {
    // One purchased property with a problem entity, in any city, is enough to keep the
    // notification. Only when the search finds none is it unscheduled.
    for (const auto& [cityId, city] : cityDatas) {
        for (const auto& [id, problem] : city.problemEntities) {
            if (city.IsPropertyPurchased(*problem))
                return Communicator().Send(
                    UpdateLocalNotificationMessage{.notificationId = NotificationId::CITY_PROBLEM_ONGOING});
        }
    }
    Communicator().Send(
        UnscheduleLocalNotificationMessage{.notificationId = NotificationId::CITY_PROBLEM_ONGOING});
}

// The missions that ask for a problem lead here, and must not keep anybody waiting for hours.
void CityProblemServiceProvider::EndWaitInActiveCity() {
    // The caller must have checked that a city is open. The loop stops at the first slot that gets
    // a problem, so at most one is shown per call.
    CityData& city = GetCityData(simulationCity->GetUniqueId());
    for (SlotData& slot : city.slots) {
        city.AssignProblem(slot);
        if (!slot.problem) continue;
        RefreshVisual(city, slot.problem);
        return MarkAsNeedsSaving();
    }
}

// Only the open city has places to look at.
void CityProblemServiceProvider::FocusCameraOnActiveCityProblem() {
    // Tries to bring a problem forward, then the next line tests again. The notice appears when no
    // city is open or no slot could be filled.
    if (simulationCity && !HasProblemsInActiveCity()) EndWaitInActiveCity();
    if (!HasProblemsInActiveCity()) return DirectNotification::SendDefault("CITYPROBLEM_NONE");
    const std::vector<CityProblemPtr> problems = ActiveCity()->ActiveProblems();
    std::size_t index = SharedRandom().Range(0, static_cast<int>(problems.size()));
    // Avoids showing the same problem twice running. With three problems, index 2 moves on to 3 %
    // 3 = 0; with a single one, 1 % 1 = 0 picks it again.
    if (problems[index]->ContentId() == lastFocusedProblem) index = (index + 1) % problems.size();
    lastFocusedProblem = problems[index]->ContentId();

    const auto place = propertyFocusLocations.find(problems[index]->PropertyId());
    isPlaceAwaited = place == propertyFocusLocations.end();  // its bubble has asked for it
    // The camera stays where it is for now; StorePropertyFocusLocation calls this method again
    // when a place arrives.
    if (isPlaceAwaited) return;
    Communicator().Send(FocusCameraOnTarget{.targetLocation = place->second,
                                            .zoomValue = CameraFocusZoom::BaseZoom,
                                            .yawDegrees = 90,
                                            .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
}

// --- solving ---

void CityProblemServiceProvider::BeginProblem(const CityProblemPtr& problem) {
    currentlyPlayedProblem = problem;
    // The count belongs to one problem, so wins from an earlier one must not carry over.
    gamesWon = 0;
    PlayMinigameDirectMessage play;
    play.minigameID = problem->MinigameId();
    // Stays easy until EndActiveProblem has run once. A game that was begun but never led to a
    // reward doesn't count.
    play.difficulty =
        hasPlayedMinigame
            ? RandomSelect<MinigameDifficulty>(
                  {MinigameDifficulty::Easy, MinigameDifficulty::Medium, MinigameDifficulty::Hard})
            : MinigameDifficulty::Easy;
    play.rewards = GetRewards(*problem, false);
    play.doubleRewards = GetRewards(*problem, true);
    Communicator().Send(std::move(play));
}

void CityProblemServiceProvider::HandleMinigameWon(const UniqueId& minigameId) {
    if (!currentlyPlayedProblem) {
        return DebugTools::LogRefusal(
            "Could not handle the victory of the minigame {0}. You can ignore this if you started the "
            "minigame directly from the debug menu",
            minigameId);
    }
    // Only noted here. The ceremony waits for the OnLoadingFinished that follows the return from
    // the mini-game, so a further round can still raise the count.
    isPendingRewardCeremony = true;
    ++gamesWon;
    // The player has been told that the reward is theirs, and may leave the next round in any way.
    if (SlotData* slot = GetCityData(currentlyPlayedProblem->CityId()).FindSlot(*currentlyPlayedProblem)) {
        // The slot's copy is what ResumeSolvedProblem reads when the game ends before the reward
        // is granted.
        slot->gamesWon = gamesWon;
        MarkAsNeedsSaving();
        SaveSoon();
    }
    Communicator().Send(
        RemoveCityProblemBubbleOfPropertyDirect{.propertyId = currentlyPlayedProblem->PropertyId()});
}

void CityProblemServiceProvider::TryShowPendingRewardCeremony() {
    // Clears the flag as it tests it, so repeated calls don't queue a second ceremony for the same
    // win. currentlyPlayedProblem stays set, because EndActiveProblem still needs it.
    if (!std::exchange(isPendingRewardCeremony, false) || !currentlyPlayedProblem) return;
    const CityProblemModule& problem = *currentlyPlayedProblem;
    OpenCityProblemDirect open{
        .cityProblemModule = currentlyPlayedProblem,
        .isComplete = true,
        .cityProblemPropertyLoc = GetCityData(problem.CityId()).GetPropertyLocId(problem),
        .rewards = GetRewards(problem, gamesWon >= NUMBER_OF_GAMES_TO_WIN)};
    Communicator().Send(EnqueueCeremony{.ceremony = std::make_shared<CityProblemCompleteCeremony>(
                                            std::move(open), problem.MinigameId(), gamesWon)});
}

void CityProblemServiceProvider::EndActiveProblem() {
    // Taking the pointer out makes a second call do nothing, and the local copy keeps the module
    // alive while its slot is cleared.
    const CityProblemPtr problem = std::exchange(currentlyPlayedProblem, nullptr);
    if (!problem) return;
    ClearProblem(*problem);
    // Has to follow ClearProblem: the button is hidden only if the solved problem no longer counts
    // as active.
    RefreshHudButtonVisibility();
    hasPlayedMinigame = true;
    Communicator().Broadcast(CityProblemResolvedBroadcast{.propertyId = problem->PropertyId()});
    MarkAsNeedsSaving();
    SaveSoon();  // together with the reward
}

void CityProblemServiceProvider::ClearProblem(const CityProblemModule& problem) {
    const UniqueId property = problem.PropertyId();
    // Comes first, because the list sent to the city below is read from the slots.
    GetCityData(problem.CityId()).ClearProblem(problem);
    Communicator().Send(RemoveCityProblemBubbleOfPropertyDirect{.propertyId = property});
    SendProblematicPropertiesToCity();
    Communicator().Send(RefreshCityProblemNotification{});
}

std::vector<Reward> CityProblemServiceProvider::GetRewards(const CityProblemModule& problem,
                                                           bool isAlternate) const {
    std::vector<Reward> rewards;
    for (const auto& row : problem.Owner().Require<CityProblemRewardModule>().CityProblemRewards()) {
        // Each row gives either its normal or its alternate reward. A pack is granted once;
        // another id is looked up among the scalable rewards and can yield several. An id that is
        // neither adds nothing.
        const UniqueId id(isAlternate ? row->alternateRewardUniqueId : row->rewardUniqueId);
        if (id.Is(Tags::Pack)) {
            rewards.push_back({id, 1});
        } else if (scalableRewards.contains(id)) {
            std::ranges::copy(
                scalableRewards.at(id)->Require<ScalableRewardModule>().GenerateRewards(CityLevel()),
                std::back_inserter(rewards));
        }
    }
    return rewards;
}

int CityProblemServiceProvider::CityLevel() const {
    if (simulationCity) return simulationCity->Level();
    DebugTools::LogError(
        "[CityProblemServiceProvider] - Could not find the current city level in the city metrics");
    // Reached when no city is open. The value goes on to GenerateRewards as the level, so rewards
    // should be worked out while a city is open.
    return -1;
}

// --- questions ---

bool CityProblemServiceProvider::HasPropertyProblem(const UniqueId& propertyId) const {
    // The city is derived from the property's id, so this also answers for cities that aren't
    // open. An unknown city or property gives false.
    const CityData* city = FindCity(ConstsFilter::City.Filter(propertyId));
    const CityProblemPtr problem = city ? city->FindProblem(propertyId) : nullptr;
    return problem && city->IsActive(*problem);
}

bool CityProblemServiceProvider::HasProblemsInActiveCity() const {
    const CityData* city = ActiveCity();
    return city && !city->ActiveProblems().empty();
}

// A slot that holds a problem counts as the largest span.
TimeSpan CityProblemServiceProvider::GetHighestProblemCooldown() const {
    TimeSpan highest;
    for (const auto& [id, city] : cityDatas) {
        for (const SlotData& slot : city.slots)
            highest = std::max(highest, slot.cooldownTimer.TimeRemaining());
    }
    // Slots with 1 and 3 hours left give 3 hours. If no slot has time left, or there are no slots,
    // the answer is 4 hours and not zero.
    return highest > TimeSpan() ? highest : TimeSpan::FromHours(4);
}

}  // namespace Velmora
