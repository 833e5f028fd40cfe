/*
 * Checks the tutorials of a book and adds a problem for each step that couldn't work as written.
 * CheckTutorials goes through every thing, since one without tutorial rows just gives empty lists.
 * It holds popup places, step kinds, values and targets against the fixed tables below and against
 * the book. For each thing it also calls CheckReturns, which follows the steps across all
 * sequences of a tutorial and reports what is taken from the player and not given back by the end.
 */
#include <fmt/format.h>

#include <map>
#include <set>

#include "content/compiler/checks/checks.h"
#include "core/ids/tag_bank.h"
#include "core/ids/unique_id.h"

namespace Velmora::Authoring {

using Names = std::set<std::string>;

static const Names anchors = {"TopCenter",    "BottomCenter", "MiddleLeft",    "MiddleRight",
                              "MiddleCenter", "TopLeft",      "TopLeftCorner", "BottomLeft"};
// The empty name lets an arrow go without a direction; gestures and zooms have none, so those
// steps need a value.
static const Names directions = {"", "Top", "Bottom", "Left", "Right"};
static const Names gestures = {"PinchIn", "PinchOut", "Press",         "Rotation",
                               "Tilt",    "Drag",     "PressInverted", "DragInverted"};
static const Names zooms = {"CloseZoom", "BaseZoom", "MediumZoom", "FarZoom", "FarthestZoom"};

// What the value of a step may say, by the step's kind.
static const std::map<std::string, Names> values = {{"ShowTutorialArrow", directions},
                                                    {"ShowTutorialGesture", gestures},
                                                    {"MoveCamera", zooms},
                                                    {"MoveAndAlignCamera", zooms}};

// Steps whose target is something on the screen or in the city.
static const Names pointing = {
    "DisableButton",      "EnableButton",       "EnableInput", "HideUIComponent",
    "HighlightUIElement", "MoveAndAlignCamera", "MoveCamera",  "RemoveHighlightUIElement",
    "ShowTutorialArrow",  "ShowUIComponent"};

// What a lesson takes from the player, and the step that gives it back. Nothing else does when it has ended.
static const std::map<std::string, std::string> returns = {
    {"DisableAllInputs", "EnableAllInputs"},
    {"DisableAllUIInputs", "EnableAllUIInputs"},
    {"DisableBuildingInteractions", "EnableBuildingInteractions"},
    {"DisableBuildingSwitch", "EnableBuildingSwitch"},
    {"DisableButton", "EnableButton"},
    {"DisableEnterBuildingPlacement", "EnableEnterBuildingPlacement"},
    {"DisablePropertyInteractions", "EnablePropertyInteractions"},
    {"HideAllDoobers", "ShowAllDoobers"},
    {"HidePlacementArrows", "ShowPlacementArrows"},
    {"HideUIComponent", "ShowUIComponent"},
    {"LockCamera", "ReleaseCamera"},
    {"LockScrollers", "UnlockScrollers"},
    {"PauseAuctionTime", "ResumeAuctionTime"},
    {"RestrictMovementToProperty", "DisableMovementRestriction"}};

static void CheckReturns(const Book& book, const Thing& tutorial, Problems& problems) {
    // The key is the step that is still owed, with its target. What is left after the last
    // sequence was never given back.
    std::map<std::pair<std::string, std::string>, const Row*> taken;  // by the step that gives it back
    // Sequences are read in the order of their rows and share one map, so a later sequence may
    // give back what an earlier one took.
    for (const Row* part : tutorial.Rows("TutorialSequenceInfos")) {
        const Thing* sequence = book.Find(part->Text("tutorialSequenceId"));
        if (!sequence) continue;
        for (const Row* step : sequence->Rows("TutorialStepInfos")) {
            const std::string kind = step->Text("tutorialStep"), target = step->Text("tutorialStepTarget");
            // A step settles a debt only if its target is the same too: EnableButton for one
            // button leaves another one disabled. ClearAllTutorialElements counts as
            // EnableAllInputs here.
            taken.erase({kind == "ClearAllTutorialElements" ? "EnableAllInputs" : kind, target});
            const auto back = returns.find(kind);
            if (back == returns.end()) continue;
            // These two take away a single element, so each target is a debt of its own. The
            // others are kept under an empty target, whatever their step says, and the step that
            // settles them must have an empty target as well.
            const bool isOneElement = kind == "HideUIComponent" || kind == "DisableButton";
            // Taking the same thing twice leaves one entry, which points to the later step, and
            // one return settles both.
            taken[{back->second, isOneElement ? target : ""}] = step;
        }
    }
    for (const auto& [back, step] : taken) {
        problems.push_back(
            {step->PlaceOf("tutorialStep"),
             fmt::format("{}: no {} {} follows, so this is for good", tutorial.id, back.first, back.second)});
    }
}

static bool IsStep(const std::string& kind) {
    const Tag tag = TagBank::Get(kind);
    // A name that the bank knows as another sort of tag isn't enough; it has to match the tag for
    // tutorial steps.
    return tag && TagBank::TagMatches(Tags::TutorialStepTag, tag);
}

void CheckTutorials(const Book& book, Problems& problems) {
    for (const Thing& thing : book.things) {
        for (const Row* layout : thing.Rows("TutorialLayoutInfos")) {
            if (!anchors.contains(layout->Text("position")))
                problems.push_back({layout->PlaceOf("position"), thing.id + ": a popup has no place \"" +
                                                                     layout->Text("position") + "\""});
        }
        CheckReturns(book, thing, problems);
        const std::vector<const Row*> ends = thing.Rows("ConditionInfo");
        const std::vector<const Row*> steps = thing.Rows("TutorialStepInfos");
        // Steps and conditions belong together by their position: ends[i] says when steps[i] is
        // over, so the index is needed for both lists.
        for (std::size_t i = 0; i < steps.size(); ++i) {
            const Row* step = steps[i];
            const std::string kind = step->Text("tutorialStep");
            const std::string target = step->Text("tutorialStepTarget"),
                              value = step->Text("tutorialStepValue");
            const auto problem = [&](const std::string& text) {
                problems.push_back({step->PlaceOf("tutorialStep"), thing.id + ": " + text});
            };
            if (!IsStep(kind)) problem("\"" + kind + "\" is no step of a tutorial");
            const auto known = values.find(kind);
            // Kinds that the table doesn't list may have any value.
            if (known != values.end() && !known->second.contains(value))
                problem(fmt::format("{} knows no \"{}\"", kind, value));
            // Only the part before the first bar has to be visible: "A|B" is looked up as "A".
            // Without a bar, find gives npos and substr keeps the whole target.
            if (pointing.contains(kind) && !book.IsVisible(target.substr(0, target.find('|'))))
                problem("\"" + target + "\" is neither a thing nor an element of the screen");
            // Both a missing condition row and one with an empty verb mean that the step has no
            // end.
            if (kind == "SendToBackground" && (i >= ends.size() || ends[i]->Text("targetVerb").empty()))
                problem("without an `until` this would hold up all later tutorials");
            if (kind == "ShowTutorialPopup" && (!book.Find(target) || value.empty()))
                problem("a popup needs its layout and a text");
            // The thing must exist and also hold CardPackData, so the id of some other thing is
            // reported too.
            if (kind == "GivePlayerCardPack" &&
                !(book.Find(target) && book.Find(target)->First("CardPackData")))
                problem("there is no pack \"" + target + "\"");
        }
    }
}

}  // namespace Velmora::Authoring
