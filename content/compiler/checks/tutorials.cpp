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

static bool IsStep(const std::string& kind) {
    const Tag tag = TagBank::Get(kind);
    return tag && TagBank::TagMatches(Tags::TutorialStepTag, tag);
}

void CheckTutorials(const Book& book, Problems& problems) {
    for (const Thing& thing : book.things) {
        for (const Row* layout : thing.Rows("TutorialLayoutInfos")) {
            if (!anchors.contains(layout->Text("position")))
                problems.push_back({layout->PlaceOf("position"), thing.id + ": a popup has no place \"" +
                                                                     layout->Text("position") + "\""});
        }
        for (const Row* step : thing.Rows("TutorialStepInfos")) {
            const std::string kind = step->Text("tutorialStep");
            const std::string target = step->Text("tutorialStepTarget"),
                              value = step->Text("tutorialStepValue");
            const auto problem = [&](const std::string& text) {
                problems.push_back({step->PlaceOf("tutorialStep"), thing.id + ": " + text});
            };
            if (!IsStep(kind)) problem("\"" + kind + "\" is no step of a tutorial");
            const auto known = values.find(kind);
            if (known != values.end() && !known->second.contains(value))
                problem(fmt::format("{} knows no \"{}\"", kind, value));
            if (pointing.contains(kind) && !book.IsVisible(target.substr(0, target.find('|'))))
                problem("\"" + target + "\" is neither a thing nor an element of the screen");
            if (kind == "ShowTutorialPopup" && (!book.Find(target) || value.empty()))
                problem("a popup needs its layout and a text");
            if (kind == "GivePlayerCardPack" &&
                !(book.Find(target) && book.Find(target)->First("CardPackData")))
                problem("there is no pack \"" + target + "\"");
        }
    }
}

}  // namespace Velmora::Authoring
