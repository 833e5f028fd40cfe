/*
 * Holds the constant table of verbs that an action can have, each with its measure, the goals it
 * takes and, for some, the flags of ReportFor. GoalVerbs gives the whole table to callers that go
 * through it, and FindGoalVerb picks one entry by the name of its tag. The table lives as long as
 * the program, so the spans and pointers handed out stay valid.
 */
#include "core/actions/goal_verbs.h"

#include <algorithm>

namespace Velmora {

using enum VerbMeasure;
using enum VerbGoals;
using enum ReportFor;

// The rows are in alphabetical order for the reader; the search doesn't depend on it. A row
// without a third part keeps the default of GoalVerb. None is the only verb that takes Nothing,
// which is how a caller can leave it out of a list of goals.
static constexpr GoalVerb Verbs[] = {
    {Tags::Acquire, Count, Things},
    {Tags::BuildingInstantiated, Happens, Things},
    {Tags::BuildingPositionChanged, Happens, Things},
    {Tags::Close, Happens, Anything},
    {Tags::CloseCutscene, Happens, Anything},
    {Tags::Collect, Count, Anything},
    {Tags::Complete, Happens, Things},
    {Tags::CompleteMinigame, Count, Anything},
    {Tags::EndCeremony, Happens, Anything},
    {Tags::EnterAuctionState, Happens, Anything},
    {Tags::FullRent, Happens, Things, Missions},
    {Tags::Gain, Growth, Anything, Missions | Achievements},
    {Tags::GameStart, Happens, Anything},
    {Tags::Is, Exactly, Anything},
    {Tags::IsPlaceable, Happens, Things},
    {Tags::IsPlaced, PlacedBuildings, Things, Missions | Achievements | Lessons},
    {Tags::KillSwitchActivated, Happens, Anything},
    {Tags::Move, Count, Things},
    {Tags::MoveTo, Happens, Things},
    {Tags::NeedExchange, Latest, Things, Missions | Achievements},
    {Tags::None, Happens, Nothing},
    {Tags::ObjectiveComplete, Happens, Things},
    {Tags::Open, Count, Anything},
    {Tags::OpenCutscene, Happens, Anything},
    {Tags::Own, Copies, Things, Missions | Achievements},
    {Tags::OwnColor, Latest, Things, Achievements},
    {Tags::Place, Count, Things},
    {Tags::Purchase, Happens, Things, Unlocks | Missions | Achievements | Lessons},
    {Tags::Reach, Latest, Anything, Unlocks | Missions | Achievements | Lessons},
    {Tags::Remove, Count, Things},
    {Tags::Rotate, Count, Anything},
    {Tags::Spend, Count, Things},
    {Tags::StartCeremony, Happens, Anything},
    {Tags::SupplyNeeds, NeedSupply, Things, Missions | Achievements},
    {Tags::Tap, Happens, Anything},
    {Tags::TravelToCity, Latest, Things},
    {Tags::Unlock, Happens, Things, Missions | Achievements},
    {Tags::Upgrade, Count, Things},
    {Tags::UpgradeToLevel, CardsAtLevel, Things, Missions | Achievements | Lessons},
    {Tags::WinAuction, Count, Things},
    {Tags::ZoomIn, Count, Anything},
    {Tags::ZoomOut, Count, Anything},
};

std::span<const GoalVerb> GoalVerbs() {
    return Verbs;
}

// Compares whole names one after the other, and upper and lower case count as different.
const GoalVerb* FindGoalVerb(std::string_view name) {
    const auto* const found =
        std::ranges::find(Verbs, name, [](const GoalVerb& verb) { return verb.tag.Name(); });
    // The search gives the end of the table for an unknown name; callers get null instead.
    return found == std::end(Verbs) ? nullptr : found;
}

}  // namespace Velmora
