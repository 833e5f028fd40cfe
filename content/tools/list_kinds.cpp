// list_kinds CONTENT   lists every kind of lesson step, goal, prize, offer and so on that the game can play, with a place
//                      in the content that uses it. Fails for a kind that nothing uses, unless unused_kinds.yaml says why.

#include <cstdio>
#include <exception>
#include <optional>
#include <set>

#include "content/compiler/compile.h"
#include "core/actions/goal_verbs.h"
#include "core/ids/tag_bank.h"
#include "engine/base/enum.h"
#include "schema/database/task_type.h"
#include "store/database/store_enums.h"

using namespace Velmora;
using namespace Velmora::Authoring;

namespace {

// By group and name, with the first place that uses each.
class KindList {
public:
    using Kind = std::pair<std::string, std::string>;

    // Offering a kind again changes nothing: try_emplace keeps the entry and the place it may have
    // already.
    void Offer(const std::string& group, std::string_view name) {
        kinds.try_emplace({group, std::string(name)});
    }
    template <class Enum>
    void OfferAll(const std::string& group) {
        for (const Enum value : EnumValues<Enum>()) Offer(group, EnumName(value));
    }
    // Counts only for a kind that was offered before, so each list function offers its kinds
    // first. Other names, also the empty one, are passed over without a problem. The first place
    // stays, and later uses don't replace it.
    void Use(const std::string& group, const std::string& name, const Place& place) {
        const auto kind = kinds.find({group, name});
        if (kind != kinds.end() && !kind->second) kind->second = place;
    }

    // The exceptions stand under the reason that they share, by group.
    Problems Check(const Node& exceptions) const {
        Problems problems;
        std::set<Kind> explained;
        // The exceptions are nested three deep: a reason, below it the groups, and below each
        // group a list of names. The reason itself is for the reader and isn't looked at here.
        for (const auto& [reason, groups] : exceptions.entries) {
            for (const auto& [group, names] : groups.entries) {
                for (const Node& name : names.items) {
                    const auto kind = kinds.find({group, name.text});
                    explained.emplace(group, name.text);
                    if (kind == kinds.end())
                        problems.push_back({name.place, "There is no " + group + " \"" + name.text + "\""});
                    else if (kind->second)
                        problems.push_back(
                            {name.place, "The " + group + " \"" + name.text + "\" is used by now, in " +
                                             kind->second->ToString() + ": take it off this list"});
                }
            }
        }
        // What is left has neither a use nor an exception. There is no place in the content to
        // point to, so the problem carries the place of the list of exceptions.
        for (const auto& [kind, place] : kinds) {
            if (!place && !explained.contains(kind))
                problems.push_back(
                    {exceptions.place, "Nothing uses the " + kind.first + " \"" + kind.second + "\""});
        }
        return problems;
    }

    // The map sorts by group and then by name, so each group comes out in one block. A dash stands
    // for a kind without a use, also when an exception explains it.
    void Print() const {
        for (const auto& [kind, place] : kinds)
            std::printf("%-12s %-36s %s\n", kind.first.c_str(), kind.second.c_str(),
                        place ? place->ToString().c_str() : "-");
    }

private:
    // An empty place means that the kind was offered but no use has been found yet.
    std::map<Kind, std::optional<Place>> kinds;
};

// --- the game's tables ---

void ListSteps(const Book& book, KindList& kinds) {
    // Goes through the tag numbers from 1 up to End, which is itself left out. Only a tag that
    // matches both the tutorial step and the action verb is offered as a step, so new tags of that
    // sort turn up here without a change.
    for (int number = 1; number < static_cast<int>(TagNumber::End); ++number) {
        const Tag tag{static_cast<TagNumber>(number)};
        if (TagBank::TagMatches(Tags::TutorialStepTag, tag) &&
            TagBank::TagMatches(Tags::IGameActionVerb, tag))
            kinds.Offer("step", tag.Name());
    }
    for (const Thing& thing : book.things) {
        for (const Row* step : thing.Rows("TutorialStepInfos"))
            kinds.Use("step", step->Text("tutorialStep"), step->PlaceOf("tutorialStep"));
    }
}

// Lists the verbs that conditions and objectives wait for, and next to them the forms that a
// condition can take: repeated, with a choice of goals, with several conditions in one set, or for
// something that becomes available later.
void ListGoals(const Book& book, KindList& kinds) {
    for (const GoalVerb& verb : GoalVerbs()) {
        if (verb.goals != VerbGoals::Nothing) kinds.Offer("goal", verb.tag.Name());
    }
    for (const char* form : {"all of several", "any of several", "one of several things", "more than once"})
        kinds.Offer("condition", form);
    kinds.Offer("condition", "available later");

    for (const Thing& thing : book.things) {
        // Only the rows of ConditionInfo make up a set. The objectives below are counted for their
        // verbs and forms, but not for "all of several" or "any of several".
        const std::vector<const Row*> conditions = thing.Rows("ConditionInfo");
        for (const char* type : {"MissionObjectiveInfos", "ConditionInfo"}) {
            for (const Row* row : thing.Rows(type)) {
                const Place place = row->PlaceOf("targetVerb");
                kinds.Use("goal", row->Text("targetVerb"), place);
                if (row->Number("repeatCount") > 1) kinds.Use("condition", "more than once", place);
                // The sign | parts the things of which one will do: a goal "A|B" is a use of this
                // form, a goal "A" isn't.
                if (row->Text("targetGoal").find('|') != std::string::npos)
                    kinds.Use("condition", "one of several things", place);
            }
        }
        // A first condition of GameStart is met from the beginning, so such a thing doesn't count
        // as one that becomes available later.
        if (thing.conditions == "Availability" && !conditions.empty() &&
            conditions[0]->Text("targetVerb") != "GameStart")
            kinds.Use("condition", "available later", thing.place);
        // Each step of a lesson has a set of its own.
        if (thing.conditions == "TutorialStepExit" || conditions.size() < 2) continue;
        // One condition alone is neither form, so this is reached with two or more. "Additive"
        // asks for all of them, and any other type counts as any of them.
        const bool needsAll =
            thing.First("ConditionSatisfactionTypeInfo")->Text("satisfactionType") == "Additive";
        kinds.Use("condition", needsAll ? "all of several" : "any of several", conditions[0]->fields.place);
    }
}

// The rows hold the task type as a number. It is turned into the name of the enum value, because
// OfferAll has entered the kinds under those names.
void ListTasks(const Book& book, KindList& kinds) {
    kinds.OfferAll<TaskType::Enum>("task");
    for (const Thing& thing : book.things) {
        for (const Row* task : thing.Rows("TaskData"))
            kinds.Use("task", EnumName(static_cast<TaskType::Enum>(task->Number("taskType"))), thing.place);
    }
}

// Gives the name under which ListPrizes offers a prize. A currency goes by its own id, and
// earnings count as the soft currency. Other things are told by the first row type that fits, in
// the order below. The empty text for the rest is never offered, so Use passes over it.
std::string PrizeOf(const Book& book, const std::string& id) {
    const Thing* thing = book.Find(id);
    if (!thing) return "";
    if (thing->kind == "currency") return id;
    if (thing->kind == "earnings") return "Resource_Soft_Currency";
    return thing->First("BuildingInfos")        ? "building"
           : thing->First("PropertyInfos")      ? "lot"
           : thing->First("CardPackData")       ? "pack"
           : thing->First("PlayerTokenDetails") ? "playing piece"
                                                : "";
}

// What the player wins; what is bought isn't a prize.
void ListPrizes(const Book& book, KindList& kinds) {
    for (const Thing& thing : book.things) {
        if (thing.kind == "currency") kinds.Offer("prize", thing.id);
    }
    for (const char* prize : {"building", "lot", "pack", "playing piece"}) kinds.Offer("prize", prize);

    for (const Thing& thing : book.things) {
        for (const Row& row : thing.rows) {
            // PackedContent counts only in a thing that also has objectives, since elsewhere it
            // may be something bought. The two other row types count wherever they stand; all
            // further types are skipped.
            if (row.type == "PackedContent"
                    ? !thing.First("MissionObjectiveInfos")
                    : row.type != "RewardPerBracketRank" && row.type != "ScalableRewardData")
                continue;
            for (const auto& [field, value] : row.fields.entries) {
                // The shortened ending fits both "uniqueId" and a longer name that ends in
                // "UniqueId". The plain "uniqueId" is left out, so that only fields with a prefix
                // count as prizes.
                if (field != "uniqueId" && field.ends_with("niqueId"))
                    kinds.Use("prize", PrizeOf(book, value.text), value.place);
            }
        }
    }
}

// Offers each city paired with each minigame, so a pair that no problem uses shows up as a gap.
// The name of a game is what follows the first underscore of its id: "A_B" gives "B", and an id
// without an underscore stays whole. Both loops must cut it in the same way, or the names wouldn't
// meet.
void ListProblems(const Book& book, KindList& kinds) {
    for (const Thing& city : book.things) {
        if (city.kind != "city") continue;
        for (const Thing& game : book.things) {
            if (game.kind == "minigame")
                kinds.Offer("problem", CityOf(city.id) + " " + game.id.substr(game.id.find('_') + 1));
        }
    }
    for (const Thing& thing : book.things) {
        for (const Row* problem : thing.Rows("CityProblemsInfo")) {
            const std::string game = problem->Text("minigameId");
            kinds.Use("problem", problem->Text("cityId") + " " + game.substr(game.find('_') + 1),
                      thing.place);
        }
    }
}

// --- the store's tables ---

using StoreTables = std::map<std::string, Node>;

// The row that is called by its uid or name; a multiplier may follow.
const Node* FindRow(const StoreTables& store, const std::string& table, const std::string& reference) {
    // "Name:5" and "Name[5]" both give "Name"; without either sign the whole reference is the
    // name.
    const std::string name = reference.substr(0, reference.find_first_of(":["));
    for (const auto& [uid, row] : store.at(table).Find("Data")->entries) {
        if (uid == name || row.TextOf("Name") == name) return &row;
    }
    return nullptr;
}

// Draws hold further rows.
void UseContent(const StoreTables& store, const std::string& reference, const Place& place, KindList& kinds) {
    // Counts the reward type and growth of one content row and then calls itself for its items, so
    // what lies inside a draw counts for the place that the offer names. A reference without a row
    // is passed over.
    const Node* content = FindRow(store, "GameStoreContentData", reference);
    if (!content) return;
    kinds.Use("goods", content->TextOf("RewardType"), place);
    const std::string scale = content->TextOf("ScaleType");
    kinds.Use("growth", scale.empty() ? "None" : scale, place);
    const Node* items = content->Find("Items");
    // The choice yields a list by value, a copy or an empty one, which lives until the loop ends.
    for (const Node& item : items ? items->items : std::vector<Node>())
        UseContent(store, item.text, place, kinds);
}

// The first three groups of uses come from the fields of the offers, and goods and growth from the
// contents that these refer to. Only rows in the four tables below are starting points.
void ListOffers(const StoreTables& store, KindList& kinds) {
    kinds.OfferAll<RequirementType>("requirement");
    kinds.OfferAll<CooldownMode>("cooldown");
    kinds.OfferAll<StoreRewardType>("goods");
    kinds.OfferAll<ScaleType>("growth");
    for (const char* offer : {"capsule for a limited time", "chain of two tabs"}) kinds.Offer("offer", offer);

    for (const char* table :
         {"GameStoreData", "GameStoreCardPackData", "GameStoreEndlessItemData", "GameStoreEndlessTabData"}) {
        for (const auto& [uid, row] : store.at(table).Find("Data")->entries) {
            // An offer that isn't enabled can't be met in the game, so nothing in it counts as a
            // use.
            if (row.TextOf("Enabled") != "true") continue;
            const std::string cooldown = row.TextOf("CooldownMode");
            kinds.Use("cooldown", cooldown.empty() ? "None" : cooldown, row.place);
            if (row.Find("MasterTabId")) kinds.Use("offer", "chain of two tabs", row.place);
            if (const Node* contents = row.Find("ItemContent")) {
                for (const Node& content : contents->items)
                    UseContent(store, content.text, content.place, kinds);
            }
            const Node* requirements = row.Find("Requirements");
            if (!requirements) continue;
            for (const Node& reference : requirements->items) {
                const Node* requirement = FindRow(store, "GameStoreRequirementsData", reference.text);
                if (!requirement) continue;
                // One requirement can count twice: for its type, and as a time limit if it has
                // HourDuration and belongs to a capsule with a cost.
                kinds.Use("requirement", requirement->TextOf("RequirementType"), reference.place);
                // That of a free capsule is its pause.
                if (row.Find("Cost") && row.Find("CapsuleAssetID") && requirement->Find("HourDuration"))
                    kinds.Use("offer", "capsule for a limited time", reference.place);
            }
        }
    }
}

}  // namespace

// Returns 0 if all is well, 1 for problems or an exception, and 2 for a wrong call.
int main(int count, char** arguments) try {
    if (count != 2) {
        std::fprintf(stderr, "list_kinds CONTENT\n");
        return 2;
    }
    const Path content = arguments[1];
    Problems problems;
    const Book book = ReadBook(ReadSources(content / "tables"), problems);
    StoreTables store;
    // Tables are filed by file name without folder and ending, which is how FindRow and ListOffers
    // ask for them. A table that they ask for and don't find ends the program through the
    // exception of at().
    for (const auto& [file, text] : ReadSources(content / "store"))
        store[Path(file).stem().string()] = ReadNode(file, text, problems);
    const Path exceptions = content / "unused_kinds.yaml";
    const Node unused = ReadNode(exceptions.string(), ReadFile(exceptions), problems);

    // The lists may come in any order, but Check has to wait for all of them, or kinds used later
    // would seem unused.
    KindList kinds;
    ListSteps(book, kinds);
    ListGoals(book, kinds);
    ListTasks(book, kinds);
    ListPrizes(book, kinds);
    ListProblems(book, kinds);
    ListOffers(store, kinds);
    kinds.Print();
    // Standard output may be buffered and the errors are not, so without this the problems could
    // appear in the middle of the list.
    std::fflush(stdout);
    for (const Problem& problem : kinds.Check(unused)) problems.push_back(problem);
    for (const Problem& problem : problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    return problems.empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
