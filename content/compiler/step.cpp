/*
 * Rewrites the one-line form of a tutorial step into the separate fields of a row. An "until"
 * field yields the condition after the separator as "when"; a "step" field yields the words before
 * it. A row with neither is left alone.
 */
#include "content/compiler/step.h"

#include <sstream>

namespace Velmora::Authoring {

static constexpr std::string_view Until = " until ";

static std::string Take(Row& row, std::string_view field) {
    std::string text = row.Text(field);
    std::erase_if(row.fields.entries, [&](const Entry& entry) { return entry.key == field; });
    return text;
}

void ExpandStep(Row& row) {
    if (const Node* end = row.fields.Find("until")) {
        // Copied first, since Take erases the entry that end points into.
        const Place place = end->place;
        const std::string text = Take(row, "until");
        const std::size_t start = text.find(Until);
        // A step without an ending still gets a "when", with an empty text.
        row.fields.Set("when",
                       Node::Text(start == text.npos ? "" : text.substr(start + Until.size()), place));
        return;
    }
    const Node* step = row.fields.Find("step");
    if (!step) return;
    const Place place = step->place;
    const std::string text = Take(row, "step");
    const std::vector<std::string> names = {"tutorialStep", "tutorialStepTarget", "tutorialStepValue"};
    std::istringstream words(text.substr(0, text.find(Until)));
    std::size_t position = 0;
    for (std::string word; words >> word;) {
        // Numbers and "in STATE" don't use up a position, but "-" does: in "GivePlayerCurrency
        // SoftCurrency 250.5" the value stays unset, while "OverrideOnScreenMrFendrakeBubble -
        // TEXT" has an empty target and TEXT as its value.
        if (word == "in" && words >> word)
            row.fields.Set("entranceContext", Node::Text(word, place));
        else if (Node::Text(word, place).IsNumber())
            row.fields.Set("tutorialStepQuantity", Node::Text(word, place));
        else if (position < names.size())
            row.fields.Set(names[position++], Node::Text(word == "-" ? "" : word, place));
        else
            throw Problem{place,
                          "Write a step as KIND [TARGET [VALUE]] [NUMBER] [in STATE] [until ACTION], not \"" +
                              text + "\""};
    }
}

}  // namespace Velmora::Authoring
