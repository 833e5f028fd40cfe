/*
 * Checks what things give and what they cost, both of which stand in PackedContent rows.
 * CheckRewards tells the two apart by UpgradeInfos: a thing that has them names its price there,
 * any other gives the content away.
 */
#include <fmt/format.h>

#include <utility>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

// Single-precision numbers count in steps of one up to here.
static constexpr double LargestAmount = 16'777'216;

void CheckRewards(const Book& book, Problems& problems) {
    for (const Thing& giver : book.things) {
        const bool isPack = giver.First("CardPackData");
        const bool isPrice = giver.First("UpgradeInfos");
        std::string money;
        for (const Row* row : giver.Rows("PackedContent")) {
            const std::string id = row->Text("cardUniqueId");
            const double quantity = row->Number("quantity");
            const auto problem = [&](const std::string& text) {
                problems.push_back(
                    {row->PlaceOf("cardUniqueId"), fmt::format("{}: {} {}", giver.id, id, text)});
            };
            // The limit itself is refused, too: one more would be 16,777,217, which single
            // precision can't hold.
            if (quantity >= LargestAmount) problem("is too much to be counted exactly");
            if (isPrice) {
                if (!id.starts_with("Resource_")) continue;
                // exchange hands back the id of the price row before, which is empty for the
                // first. A second row is reported even if it names the same resource.
                if (!std::exchange(money, id).empty()) problem("is a second price");
                if (giver.First("PropertyInfos") && id != "Resource_Soft_Currency")
                    problem("buys no lot: their signs count in coins");
                continue;
            }

            const Thing* given = book.Find(id);
            if (id == "Resource_Experience") problem("can't be given: nobody takes it");
            if (!given) continue;
            if (isPack && given->First("CardPackData")) problem("is a pack within a pack");
            // With a top level of 10, ten copies pass and eleven are reported.
            if (const Row* card = given->First("BuildingInfos"); card && quantity > card->Number("maxLevel"))
                problem("is more copies than the card has levels");
        }
    }
}

}  // namespace Velmora::Authoring
