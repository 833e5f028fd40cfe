#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

// Single-precision numbers count in steps of one up to here.
static constexpr double largestAmount = 16'777'216;

static double CityLevelOf(const Row& row) {
    const bool lists = !row.Texts("targetGoal").empty();
    const std::string goal = lists ? row.Texts("targetGoal")[0] : row.Text("targetGoal");
    if (row.Text("targetVerb") != "Reach" || goal != "CityLevel") return 0;
    return lists ? row.Numbers("targetValue")[0] : row.Number("targetValue");
}

void CheckRewards(const Book& book, Problems& problems) {
    std::map<std::string, double> storyLevel;  // what a city has reached when its story has come this far
    for (const Thing& giver : book.things) {
        const bool isPack = giver.First("CardPackData");
        const bool isPrice = giver.First("UpgradeInfos");
        const bool isStory = book.kinds.Is(giver.kind, "storyMission");
        const std::string city = giver.id.substr(0, giver.id.find('_'));
        for (const Row* goal : giver.Rows("MissionObjectiveInfos")) {
            if (isStory) storyLevel[city] = std::max(storyLevel[city], CityLevelOf(*goal));
        }
        bool hasCurrency = false;
        for (const Row* row : giver.Rows("PackedContent")) {
            const std::string id = row->Text("cardUniqueId");
            const double quantity = row->Number("quantity");
            const auto problem = [&](const std::string& text) {
                problems.push_back(
                    {row->PlaceOf("cardUniqueId"), fmt::format("{}: {} {}", giver.id, id, text)});
            };
            hasCurrency |= id.starts_with("Resource_");
            if (quantity >= largestAmount) problem("is too much to be counted exactly");
            if (isPrice) continue;

            const Thing* given = book.Find(id);
            if (id == "Resource_Experience") problem("can't be given: nobody takes it");
            if (!given) continue;
            if (isPack && given->First("CardPackData")) problem("is a pack within a pack");
            if (const Row* card = given->First("BuildingInfos"); card && quantity > card->Number("maxLevel"))
                problem("is more copies than the card has levels");
            for (const Row* condition : given->Rows("ConditionInfo")) {
                if (isStory && CityLevelOf(*condition) > storyLevel[city])
                    problem("is still locked when this is given");
            }
        }
        if (isStory && !hasCurrency) problems.push_back({giver.place, giver.id + " gives no currency"});
    }
}

}  // namespace Velmora::Authoring
