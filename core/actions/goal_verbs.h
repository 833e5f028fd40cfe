#pragma once

#include <span>

#include "core/ids/tag.h"

namespace Velmora {

// How a goal or condition measures the actions of its verb; each has a class in
// simulation/conditions/condition_evaluators.cpp.
enum class VerbMeasure {
    Count,            // adds up the values
    Latest,           // takes the latest value
    Happens,          // it is enough that it happens
    Exactly,          // the latest value has to be the target, not more
    Growth,           // how much a value has grown since the goal was set
    Copies,           // how many copies of a card the player has
    PlacedBuildings,  // how many different buildings stand in the city
    CardsAtLevel,     // how many different cards have reached a level
    NeedSupply,       // how much of a need its buildings get
};

// What the content may name as the goal of a verb.
enum class VerbGoals {
    Things,    // things of the tables, or tags that select some
    Anything,  // figures and parts of the screen, too
    Nothing,   // the content can't wait for it: no action has the verb
};

// Whose goals are about how things stand, so that what was reached before counts. The owner of such a goal asks for
// an evaluation report.
enum class ReportFor : unsigned { Nobody = 0, Unlocks = 1, Missions = 2, Achievements = 4, Lessons = 8 };
constexpr ReportFor operator|(ReportFor a, ReportFor b) {
    return static_cast<ReportFor>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool Includes(ReportFor all, ReportFor one) {
    return (static_cast<unsigned>(all) & static_cast<unsigned>(one)) != 0;
}

struct GoalVerb {
    Tag tag;
    VerbMeasure measure;
    VerbGoals goals;
    ReportFor reports = ReportFor::Nobody;
};

// All verbs that missions, achievements, unlocks and lessons can wait for. The compiler of the content and the game
// both go by this list.
std::span<const GoalVerb> GoalVerbs();
const GoalVerb* FindGoalVerb(std::string_view name);  // nullptr: not a verb to wait for

}  // namespace Velmora
