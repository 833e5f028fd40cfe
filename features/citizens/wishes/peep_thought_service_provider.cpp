/*
 * Makes the wishes of the open city, shows them as bubbles and ends them when they are paid,
 * declined or can't come true. Once loading has handed over the content and the city,
 * StartProcessing lets OnUpdate work: it rechecks the wishes, drops hopeless ones and makes a new
 * one when the timer allows. A new wish goes into inProgress, and its key waits in pendingBubbles
 * until ShowBubblesAt gets the lot's position. Events in the city drop unmet wishes at once or
 * raise needsCheck for the next update. Removals other than Clean go through ClearIf.
 */
#include "features/citizens/wishes/peep_thought_service_provider.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/text/upper_case.h"
#include "engine/maths/rounding.h"
#include "engine/scene/field_kinds.h"
#include "features/citizens/wishes/peep_thought_service.h"
#include "messages/auction_time.h"
#include "messages/doobers.h"
#include "services/localization/localization_service.h"
#include "services/localization/text_turns.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/citizens/peep_thoughts_modules.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/scalable_reward_module.h"
#include "ui/views/view_manager.h"
#include "world/city/world_city.h"

namespace Velmora {

namespace {

// A key without a text is returned as it is, so a missing text shows up as its key.
std::string TextOrKey(const std::string& key) {
    std::string text;
    return LocalizationService::TryGetStaticValue(key, text) ? text : key;
}

}  // namespace

void PeepThoughtServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    PeepThoughtService::ReceiveIdentificationFor(*this, action);
}

MessageCommunicator& PeepThoughtServiceProvider::Communicator() {
    return PeepThoughtService::Instance()->Communicator();
}

// --- loading ---

void PeepThoughtServiceProvider::SetFeature(const std::vector<GameEntityPtr>& entities) {
    if (entities.size() != 1)
        return DebugTools::LogError("Did not find exactly one Feature_PeepThoughts GameEntity");
    // OnUpdate requires this module of the feature, so an entity without it isn't kept, and
    // without a feature the timer makes no wishes.
    if (!entities.front()->GetModule<UnlockabilityModule>())
        return DebugTools::LogError("Did not find attached UnlockabilityModule");
    feature = entities.front();
}

void PeepThoughtServiceProvider::SetSettings(const GameEntityByIdResponse& response) {
    // Has to come before ResetTimer, which takes the period from the settings.
    settings = PeepThoughtsSettingsModule::GetModuleFrom(response);
    ResetTimer();
}

void PeepThoughtServiceProvider::SetCity(Ref<WorldCity> city) {
    currentCity = city->LayerBelow();
    rules.helpfulCards.Set(city);
}

void PeepThoughtServiceProvider::StartProcessing() {
    // Without a city both stay false, so SetCity has to come first. The raised needsCheck makes
    // the first update look at the city as it was loaded.
    canProcessPeepThoughts = needsCheck = static_cast<bool>(currentCity);
}

// The settings, the blocked lots, the timers and rules.served outlive this. No bubble is told to
// go, unlike in ClearIf.
void PeepThoughtServiceProvider::Clean() {
    feature = nullptr;
    currentCity = nullptr;
    tutorials = nullptr;
    canProcessPeepThoughts = needsCheck = mayBeHopeless = false;
    inProgress.Clear();
    pendingBubbles.clear();
    lastFulfilled.reset();
    rules.lotsOnOffer.clear();
    rules.helpfulCards = {};
}

void PeepThoughtServiceProvider::PayThanksDue() {
    if (!currentCity) return;
    const int cityLevel = currentCity->Level();
    // Level and wishes are copied because Clean empties both. It runs before the rewards are sent,
    // so a call that leads back here finds no city and pays nothing twice.
    const std::vector<PeepThought> thoughts = inProgress.All();
    Clean();
    for (const PeepThought& thought : thoughts) {
        if (!thought.IsMet()) continue;
        auto& reward = thought.rule->Require<ScalableRewardModule>();
        reward.GenerateRewards(cityLevel);
        Communicator().Send(Synchronous(reward.GetRewardRequest()));
    }
}

// The next player may be another one.
void PeepThoughtServiceProvider::OnSoftRestart() {
    Clean();
    // Clean leaves these records alone, so they last from one city to the next until a restart.
    rules.served = {};
}

// --- making wishes ---

void PeepThoughtServiceProvider::OnUpdate() {
    if (!canProcessPeepThoughts || !currentCity) return;
    // The flag is lowered before the check, so an event that raises it during the check still
    // counts for the next update. This runs even while the player is busy.
    if (std::exchange(needsCheck, false)) CheckWishes();
    if (!IsPlayerFree()) return;
    // CheckWishes raises this, and it stays raised until the player is free. So no wish is
    // withdrawn as hopeless while he is still building.
    if (std::exchange(mayBeHopeless, false))
        ForgetUnmet([this](const PeepThought& thought) { return !rules.CanBeFulfilled(thought); });
    if (generationTimer.TimeReached() && feature && feature->Require<UnlockabilityModule>().Satisfied()) {
        // Reset before the try, so that a try that finds no wish also waits a whole period for the
        // next one.
        ResetTimer();
        TryGeneratePeepThought();
    }
}

void PeepThoughtServiceProvider::CheckWishes() {
    // Brings the records up to the present state before the wishes are measured.
    rules.served.Note(*currentCity);
    for (PeepThought& thought : inProgress.All()) {
        // Kept for OnBuildingRegistered, which needs to know how the wish stood before a home
        // moved.
        thought.wasMet = thought.IsMet();
        // A wish whose bubble isn't shown yet is passed over, and ShowBubblesAt asks for another
        // check once it is. A met wish is announced again on each check, not just on the first.
        if (thought.wasMet && std::ranges::count(pendingBubbles, thought.key) == 0)
            Communicator().Send(SatisfyPeepThought{.key = thought.key});
    }
    mayBeHopeless = true;
}

// Who is building would fulfil a wish before he could read it, and a home in his hand leaves its shops without customers.
// A lesson may cover the wish, and lead to what fulfils it.
bool PeepThoughtServiceProvider::IsPlayerFree() {
    constexpr int RestSeconds = 8;
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    const bool isTaught = tutorials && tutorials->IsTutorialOccurring();
    // Each busy update starts the countdown anew, and a missing view manager counts as busy.
    // Whoever comes back to the city view after 20 seconds elsewhere is free about 8 seconds
    // later.
    if (isTaught || !views || !views->IsViewActive(View::CityHudView))
        restTimer.SetCountdownDuration(RestSeconds);
    // A timer that isn't running counts as free, so a player who hasn't been busy yet doesn't
    // wait.
    return !restTimer.IsRunning() || restTimer.TimeReached();
}

void PeepThoughtServiceProvider::ResetTimer() {
    // Without settings the timer is left cleared, and SetSettings starts it later.
    generationTimer.Clear();
    if (settings) generationTimer.SetCountdownDuration(Truncate<int>(settings->GenerationPeriod()));
}

// Reads the settings without a test, so the caller has to make sure that they are there. With a
// limit of 2 for each lot, a lot with one open wish passes and a lot with two doesn't.
bool PeepThoughtServiceProvider::CanWishOn(const SimulationProperty& property) const {
    return property.LockState() == PropertyLockState::Owned &&
           inProgress.TotalPerProperty(property.GetUniqueId()) < settings->MaxPerProperty() &&
           std::ranges::count(propertiesBlockedByHints, property.GetUniqueId()) == 0;
}

// A call from outside OnUpdate passes by the timer, the feature's lock and the player's rest, but
// not the limits for the city and the lot.
void PeepThoughtServiceProvider::TryGeneratePeepThought(Ref<SimulationProperty> property) {
    if (!settings || !currentCity || inProgress.Total() >= settings->MaxPerCity()) return;
    // Noted here too, since a call from outside may come without a check before it.
    rules.served.Note(*currentCity);
    PeepThoughtRules::Properties properties;
    for (const auto& [id, candidate] : currentCity->Properties()) {
        if ((!property || property->GetUniqueId() == id) && CanWishOn(*candidate))
            properties.push_back(candidate.get());
    }
    // The last fulfilled wish is taken out whether or not a new one is found, so it holds back
    // just the next try.
    const auto thought = rules.Generate(std::move(properties), inProgress, std::exchange(lastFulfilled, {}));
    if (thought) {
        // Added before its bubble is queued, because ShowBubblesAt looks for it among the open
        // wishes, and the answer may come during the request.
        inProgress.Add(*thought);
        QueueBubble(*thought);
    }
}

// --- bubbles ---

void PeepThoughtServiceProvider::QueueBubble(const PeepThought& thought) {
    // Queued before the request is sent, for ShowBubblesAt skips a wish whose key isn't waiting.
    pendingBubbles.push_back(thought.key);
    Communicator().Send(VisualPropertyDooberPositionRequest{.propertyId = thought.key.property});
}

void PeepThoughtServiceProvider::ShowBubblesAt(const UniqueId& propertyId, const Vector3& position) {
    for (const PeepThought& thought : inProgress.All()) {
        // One position serves all waiting wishes of the lot, and erasing the key shows each once.
        // If two wishes asked for the same lot, the first answer shows both and the second finds
        // nothing to do.
        if (thought.key.property != propertyId || std::erase(pendingBubbles, thought.key) == 0) continue;
        if (!thought.property) continue;  // the city went while the place was asked for
        const auto data = Compose(thought);
        data->position = position;
        Communicator().Send(ShowPeepThoughtBubble{.data = data});
        // The wish may have been met while it waited. CheckWishes kept quiet about it then, so it
        // has to look again.
        needsCheck = needsCheck || thought.IsMet();
    }
}

// Needs a wish whose property is still there, which ShowBubblesAt tests before the call.
std::shared_ptr<BasePeepThoughtData> PeepThoughtServiceProvider::Compose(const PeepThought& thought) const {
    const auto data = std::make_shared<BasePeepThoughtData>();
    const SimulationNeed* need = thought.Need();
    const bool isAboutNeed = !thought.needId.IsEmpty();
    std::string word;
    switch (thought.key.kind) {
        case PeepThoughtKind::ResidentialNeeds:
            word = residentialNeeds;
            data->type = ConstsFilter::PeepThoughtsResidentialNeeds;
            data->building = thought.building;
            break;
        case PeepThoughtKind::BusinessNeeds:
            word = businessNeeds;
            data->type = ConstsFilter::PeepThoughtsBusinessNeeds;
            break;
        case PeepThoughtKind::PropertyUpgrade:
            word = propertyUpgrade;
            data->type = ConstsFilter::PeepThoughtsPropertyUpgrade;
            break;
    }
    data->key = thought.key;
    data->lot = thought.property->Entity();
    if (need) data->needAffected = std::make_shared<NeedDependency>(need->NeedData());
    data->iconId = isAboutNeed ? thought.needId : ConstsFilter::PeepThoughtsPropertyUpgrade;
    const GameEntityPtr speaker = rules.ChooseCharacter(thought);
    data->characterVisualId = speaker->ContentId();
    data->characterNameLoc = speaker->Require<InfoModule>().Name();
    // The module is part of the rule, so the rule is handed over along with the module's address.
    data->scalableRewardModule = {thought.rule, &thought.rule->Require<ScalableRewardModule>()};

    // Chosen once for both texts, so that the thanks belong to the words of the wish. With the
    // default formats, HOME and ANY_B give WISH_HOME_ANY_B and WISH_HOME_ANY_B_THANKS.
    const std::string line = ChooseLine(thought, word);
    data->peepThoughtFlavorLoc = Format(flavorKeyFormat, word, line);
    data->rewardFlavorLoc = Format(rewardsKeyFormat, word, line);
    data->peepThoughtObjectiveKey = Format(objectiveKeyFormat, word);
    const std::string propertyName = TextOrKey(thought.property->Entity()->Require<InfoModule>().Name());
    const std::string nameOfNeed = ToUpperAscii(thought.needId.RawValue()) + "_NAME";
    // The second argument is the need's name, or the lot's name again if the wish is about no
    // need, so both places in the text are filled.
    data->peepThoughtObjectiveArgs = {propertyName, isAboutNeed ? TextOrKey(nameOfNeed) : propertyName};
    return data;
}

// A need or a lot without lines of its own has the general ones of its kind, and they take turns with its own. The
// lines of a need tell of going without, which a home with a shop beside it doesn't.
std::string PeepThoughtServiceProvider::ChooseLine(const PeepThought& thought,
                                                   const std::string& word) const {
    const UniqueId& subject = thought.needId.IsEmpty() ? thought.key.property : thought.needId;
    const bool hasSome = thought.key.kind == PeepThoughtKind::ResidentialNeeds && thought.startingAmount > 0;
    // A home that had some of the need at the start gets the lines for wanting more instead of
    // those of the need itself.
    const std::string own = hasSome ? "MORE" : ToUpperAscii(subject.RawValue());
    const auto lineOf = [&](const std::string& name) { return Format(flavorKeyFormat, word, name); };
    const auto exists = [&](const std::string& name) {
        std::string text;
        return LocalizationService::TryGetStaticValue(lineOf(name), text);
    };
    std::vector<std::string> names, lines;
    for (const std::string& first : {own, std::string("ANY")}) {
        char letter = 'A';
        // The first name has no letter and the next ones count from B: ANY, ANY_B, ANY_C. The
        // search ends at the first gap, so without ANY_B a text for ANY_C isn't found.
        for (std::string name = first; exists(name); name = Format("{0}_{1}", first, ++letter))
            names.push_back(name);
    }
    // Keeps the list from being empty, as a line has to be picked from it below.
    if (names.empty()) names.push_back("ANY");
    std::ranges::transform(names, std::back_inserter(lines), lineOf);
    // TextTurns picks among whole text keys, but Compose needs the bare name to build the key of
    // the thanks as well. So the pick is traced back to the name it was made from.
    return *std::ranges::find(names, TextTurns::Next(lines), lineOf);
}

// --- ending wishes ---

void PeepThoughtServiceProvider::ForgetUnmet(const std::function<bool(const PeepThought&)>& isGone) {
    ClearIf([&](const PeepThought& open) { return !open.IsMet() && isGone(open); });
}

void PeepThoughtServiceProvider::ClearIf(const std::function<bool(const PeepThought&)>& isGone) {
    // Walks over a copy, since Remove changes the list of open wishes.
    for (const PeepThought& thought : std::vector(inProgress.All())) {
        if (!isGone(thought)) continue;
        inProgress.Remove(thought.key);
        // Without this, a position that arrives late could find the key of a wish that is gone.
        std::erase(pendingBubbles, thought.key);
        Communicator().Send(RemovePeepThoughtBubble{.key = thought.key});
    }
}

// Takes the wish away even if it is met, unlike ForgetUnmet. The next one is a full period off.
void PeepThoughtServiceProvider::Decline(const PeepThoughtKey& key) {
    ClearIf([&](const PeepThought& open) { return open.key == key; });
    ResetTimer();
}

void PeepThoughtServiceProvider::Complete(const PeepThoughtKey& key) {
    const PeepThought* thought = inProgress.Find(key);
    if (!thought) return;
    // The reward is asked for before ClearIf, because the pointer leads to the wish that ClearIf
    // removes. A second call with the same key finds nothing and pays nothing.
    Communicator().Send(Synchronous(thought->rule->Require<ScalableRewardModule>().GetRewardRequest()));
    ClearIf([&](const PeepThought& open) { return open.key == key; });
    lastFulfilled = key;
    // Just the wish of a home restarts the wait. After one of a shop or a lot the timer runs on.
    if (key.kind == PeepThoughtKind::ResidentialNeeds) ResetTimer();
}

// A home takes its wish along within its lot, but not to another.
void PeepThoughtServiceProvider::OnBuildingRegistered(const UniqueId& buildingId,
                                                      const UniqueId& propertyId) {
    // Asks for wasMet, the result of the last check, and not for IsMet as ForgetUnmet does, since
    // the move may already have changed the answer. A home that had its wish met on the old lot
    // keeps its thanks.
    ClearIf([&](const PeepThought& open) {
        return open.key.building == buildingId && open.key.property != propertyId && !open.wasMet;
    });
    // The check waits for the next update, so several buildings registered before it cost one
    // check.
    needsCheck = true;
}

void PeepThoughtServiceProvider::OnBuildingRemoved(const UniqueId& buildingId) {
    ForgetUnmet([&](const PeepThought& open) { return open.key.building == buildingId; });
    needsCheck = true;
}

void PeepThoughtServiceProvider::SetAuctionLots(const AuctionLots& lots) {
    rules.lotsOnOffer = lots.onOffer;
    // A lot stays wished for while it is on offer or has been won. One that was won counts 0 + 1
    // and keeps its wish, while one whose offer ran out counts 0 + 0 and loses it if unmet.
    ForgetUnmet([&](const PeepThought& open) {
        return open.key.kind == PeepThoughtKind::PropertyUpgrade &&
               std::ranges::count(lots.onOffer, open.key.property) +
                       std::ranges::count(lots.won, open.key.property) ==
                   0;
    });
}

void PeepThoughtServiceProvider::BlockProperties(std::vector<UniqueId> propertyIds) {
    // The new list replaces the old one, so an empty list frees all lots. CanWishOn reads it to
    // keep new wishes away, and the step below drops the unmet ones already there.
    propertiesBlockedByHints = std::move(propertyIds);
    ForgetUnmet([&](const PeepThought& open) {
        return std::ranges::count(propertiesBlockedByHints, open.key.property) > 0;
    });
}

void PeepThoughtServiceProvider::Describe(Description& provider) {
    using Self = PeepThoughtServiceProvider;
    provider.Add<&Self::objectiveKeyFormat, &Self::flavorKeyFormat, &Self::rewardsKeyFormat,
                 &Self::residentialNeeds, &Self::businessNeeds, &Self::propertyUpgrade>();
}

}  // namespace Velmora
