/*
 * Takes the sentence in a row's "when" field apart and puts targetVerb, repeatCount, targetGoal,
 * targetValue and targetContext in its place. The first word is the verb; the rest is cut at
 * commas, one target for each part. An objective gets lists with an entry for each target, while a
 * row of another type gets plain texts and may have only one target.
 */
#include "content/compiler/when.h"

#include <algorithm>
#include <cctype>
#include <sstream>

#include "core/text/upper_case.h"

namespace Velmora::Authoring {

namespace {

struct Target {
    std::string goal;
    std::string value = "0";
    std::string context;
};

bool IsRepeat(const std::string& word) {
    return word.size() > 1 && word[0] == 'x' && std::all_of(word.begin() + 1, word.end(), ::isdigit);
}

}  // namespace

void ExpandWhen(Row& row) {
    const Node* when = row.fields.Find("when");
    if (!when) return;
    // A copy, because the node that "when" points to is erased from the row further down, while
    // the place is still needed for the new fields.
    const Place place = when->place;
    const Problem unclear{
        place, "Write an action as VERB [GOAL [VALUE]] [in CONTEXT] [xTIMES], not \"" + when->text + "\""};

    std::string verb, word;
    std::string repeat = "0";
    std::vector<Target> targets;
    std::istringstream sentence(when->text);
    sentence >> verb;
    // "UpgradeToLevel House 1, 2" leaves " House 1" and " 2": the first target has goal House and
    // value 1, the second an empty goal and value 2.
    for (std::string part; std::getline(sentence, part, ',');) {
        std::istringstream words(part);
        Target target;
        for (int position = 0; words >> word; ++position) {
            if (word == "in") {
                if (!(words >> target.context)) throw unclear;
            } else if (IsRepeat(word)) {
                // Counts for the whole row, whichever target it stands in; a later one replaces an
                // earlier one.
                repeat = word.substr(1);
            } else if (Node::Text(word, place).IsNumber()) {
                target.value = word;
            } else if (position == 0) {
                target.goal = word;
            } else {
                throw unclear;
            }
        }
        targets.push_back(target);
    }
    // A verb alone, such as "GameStart", still gets one target, with value 0 and no goal or
    // context.
    if (targets.empty()) targets.emplace_back();

    std::erase_if(row.fields.entries, [](const Entry& entry) { return entry.key == "when"; });
    const auto set = [&](const std::string& field, const std::string& text) {
        row.fields.Set(field, Node::Text(text, place));
    };
    set("targetVerb", verb);
    set("repeatCount", repeat);
    if (row.type == "MissionObjectiveInfos") {
        Node goals = Node::List({}, place), amounts = goals, contexts = goals;
        for (const Target& target : targets) {
            goals.items.push_back(Node::Text(target.goal, place));
            amounts.items.push_back(Node::Text(target.value, place));
            contexts.items.push_back(Node::Text(target.context, place));
        }
        row.fields.Set("targetGoal", goals);
        row.fields.Set("targetValue", amounts);
        row.fields.Set("targetContext", contexts);
        return;
    }
    if (targets.size() > 1) throw unclear;
    if (verb != "GameStart" && !row.fields.Find("description")) {
        set("description", "CONDITION_" + ToUpperAscii(verb));
    }
    set("targetGoal", targets[0].goal);
    set("targetValue", targets[0].value);
    set("targetContext", targets[0].context);
}

}  // namespace Velmora::Authoring
