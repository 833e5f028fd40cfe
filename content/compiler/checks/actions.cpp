/*
 * Checks what the conditions and objectives of the things in a book refer to, and adds a problem
 * for whatever doesn't fit. CheckActions takes the rows of each thing one by one, then
 * CheckCircles looks at all things together: it notes what each one needs first and searches these
 * needs depth first for a way back to the start. Both read goals and contexts through the same two
 * helpers. The book itself isn't changed, and a problem in one row doesn't keep the others from
 * being checked.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "content/compiler/checks/checks.h"
#include "core/actions/goal_verbs.h"
#include "core/ids/unique_id.h"

namespace Velmora::Authoring {

static constexpr std::size_t MostGoals = 5;

// What the player acts on.
static bool IsKnown(const Book& book, const std::string& goal) {
    return goal.empty() || book.IsVisible(goal);
}

// Whether an id made of tags stands for at least one thing.
static bool SelectsAThing(const Book& book, const std::string& goal) {
    // Cards get these tags only while the game runs.
    const UniqueId filter =
        UniqueId::Remove(UniqueId::Create<Tags::Rarity, Tags::Landmark, Tags::Level>(), UniqueId(goal));
    // If the goal consists of nothing but the removed tags, no filter is left and it passes
    // without a search.
    return filter.IsEmpty() || std::ranges::any_of(book.things, [&](const Thing& thing) {
               return UniqueId(thing.id).Is(filter);
           });
}

static std::vector<std::string> Contexts(const Row& row) {
    std::vector<std::string> contexts = row.Texts("targetContext");
    // Added even when it is empty, so the result has at least one entry; CheckAction tells a
    // missing context by all entries being empty.
    contexts.push_back(row.Text("targetContext"));
    return contexts;
}

static std::vector<std::string> Goals(const Row& row) {
    std::vector<std::string> goals = row.Texts("targetGoal");
    if (!goals.empty()) return goals;
    const std::string text = row.Text("targetGoal");
    // Splits at each bar: "A|B" has size 3 and gives "A" from 0 to 1 and "B" from 2 to 3, then
    // start is 4 and the loop ends. Because of the <=, an empty text still gives one empty goal,
    // so the result is never empty.
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find('|', start), text.size());
        goals.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return goals;
}

static void CheckAction(const Book& book, const Thing& thing, const Row& row, Problems& problems) {
    const std::string verb = row.Text("targetVerb");
    const auto problem = [&](const std::string& text) {
        problems.push_back({row.PlaceOf("targetVerb"), thing.id + ": " + text});
    };
    // A step may end without any action, and a tutorial may start only on demand.
    const bool waitsForNothing = (thing.conditions == "TutorialStepExit" && verb.empty()) ||
                                 (thing.conditions == "Tutorial" && verb == "None");
    const GoalVerb* const known = FindGoalVerb(verb);
    // Ends the check of this row: without a usable verb there is no telling what its goals should
    // be.
    if ((!known || known->goals == VerbGoals::Nothing) && !waitsForNothing)
        return problem("\"" + verb + "\" is no action of the player");
    // known may still be null here, for a tutorial step that ends without an action.
    const bool isAboutThings = known && known->goals == VerbGoals::Things;

    const std::vector<std::string> goals = Goals(row);
    if (goals.size() > MostGoals) problem(fmt::format("at most {} goals", MostGoals));
    for (const std::string& goal : goals) {
        if (!IsKnown(book, goal))
            problem("\"" + goal + "\" is neither a thing nor made of tags");
        else if (isAboutThings && !SelectsAThing(book, goal))
            problem("there is no thing that \"" + goal + "\" stands for");
    }
    const std::vector<std::string> contexts = Contexts(row);
    for (const std::string& context : contexts) {
        if (!IsKnown(book, context)) problem("\"" + context + "\" is no place");
    }
    // Reading the first goal needs no check for an empty list, since Goals gives at least one.
    if (goals[0] == "CityLevel" && std::ranges::all_of(contexts, &std::string::empty))
        problem("which city? Write: in AC");
}

// Unlock conditions compare actions by the exact id; these are the ones that the game reports that way.
static void CheckUnlock(const Book& book, const Thing& thing, const Row& row, Problems& problems) {
    const std::string verb = row.Text("targetVerb"), goal = row.Text("targetGoal");
    // The goal is taken as one id and isn't split at bars, so "A|B" finds no thing and can't count
    // as a mission, event or lot.
    const Thing* named = book.Find(goal);
    const bool heard = verb == "GameStart" || (verb == "Reach" && goal == "CityLevel") ||
                       (verb == "Complete" && goal == "PlayerProfile") ||
                       (verb == "Complete" && named &&
                        (named->First("MissionObjectiveInfos") || named->First("BracketAssociation"))) ||
                       (verb == "Purchase" && named && named->First("PropertyInfos"));
    if (!heard) {
        problems.push_back(
            {row.PlaceOf("targetVerb"), thing.id + ": unlocks only with GameStart, Reach CityLevel, Complete "
                                                   "MISSION, EVENT or PlayerProfile, or Purchase LOT"});
    }
}

// What opens the city whose tag the id begins with.
static const Thing* WayInto(const Book& book, const std::string& id) {
    // "AC_House_Tent" and plain "AC" both lead to "AC_TravelAvailable". The result is null if the
    // book has no such thing.
    return book.Find(CityOf(id) + "_TravelAvailable");
}

// Whether a thing can only be had after itself. The missions of a story follow one another, and whatever lies
// or happens in a city comes after that city.
static void CheckCircles(const Book& book, Problems& problems) {
    std::map<const Thing*, std::vector<const Thing*>> before;
    const Thing* mission = nullptr;
    for (const Thing& thing : book.things) {
        std::vector<const Thing*>& needs = before[&thing];
        for (const char* type : {"ConditionInfo", "MissionObjectiveInfos"}) {
            for (const Row* row : thing.Rows(type)) {
                for (const std::string& goal : Goals(*row)) {
                    if (const Thing* named = book.Find(goal)) needs.push_back(named);
                }
                for (const std::string& context : Contexts(*row)) {
                    if (const Thing* city = WayInto(book, context)) needs.push_back(city);
                }
            }
        }
        // The thing that opens a city carries the city's tag itself, and without the second test
        // it would wait for itself.
        if (const Thing* city = WayInto(book, thing.id); city && city != &thing) needs.push_back(city);
        if (!book.kinds.Is(thing.kind, "storyMission")) continue;
        // Relies on the order of the book: a story mission needs the one directly before it,
        // provided that the first two characters of their ids agree. With another prefix a new
        // chain begins.
        if (mission && mission->id.substr(0, 2) == thing.id.substr(0, 2)) needs.push_back(mission);
        mission = &thing;
    }
    std::map<const Thing*, int> state;  // 1: on the way, 2: done
    const auto visit = [&](const auto& self, const Thing* thing) -> void {
        state[thing] = 1;
        // A need in state 1 lies on the path that led here, so the path closes. If A needs B, B
        // needs C and C needs A, the visit from A reports C and A, the pair that closes the ring.
        // State 0 is what the map gives for a thing not yet visited.
        for (const Thing* need : before[thing]) {
            if (state[need] == 0)
                self(self, need);
            else if (state[need] == 1)
                problems.push_back(
                    {thing->place, fmt::format("{} and {} wait for each other", thing->id, need->id)});
        }
        // Things that are done are passed over from now on, so two ways to the same need aren't
        // taken for a circle.
        state[thing] = 2;
    };
    for (const Thing& thing : book.things) {
        if (state[&thing] == 0) visit(visit, &thing);
    }
}

void CheckActions(const Book& book, Problems& problems) {
    for (const Thing& thing : book.things) {
        std::set<std::pair<std::string, std::string>> seen;
        for (const Row* row : thing.Rows("ConditionInfo")) {
            CheckAction(book, thing, *row, problems);
            if (thing.conditions == "Unlockability") CheckUnlock(book, thing, *row, problems);
            // Compares verb and goal as written, not the context: the same action in two cities
            // counts as a repetition. Steps of this one kind are left out before anything is put
            // into the set.
            if (thing.conditions != "TutorialStepExit" &&
                !seen.emplace(row->Text("targetVerb"), row->Text("targetGoal")).second) {
                problems.push_back(
                    {row->PlaceOf("targetVerb"), thing.id + ": two conditions wait for the same action"});
            }
        }
        for (const Row* row : thing.Rows("MissionObjectiveInfos")) {
            CheckAction(book, thing, *row, problems);
            // Counts just goals given as a list. A single text, even with bars in it, gives 0 and
            // passes, while two goals with one value are reported.
            const std::size_t goals = row->Texts("targetGoal").size();
            if (row->Texts("targetValue").size() < goals || row->Texts("targetContext").size() < goals)
                problems.push_back(
                    {row->PlaceOf("targetGoal"), thing.id + ": each goal needs a value and a context"});
        }
    }
    CheckCircles(book, problems);
}

}  // namespace Velmora::Authoring
