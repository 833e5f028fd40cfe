/*
 * Draws a debug page that lists the buffs of all providers, creates new ones from typed text and
 * removes them all. The text fields are kept between draws and are parsed only when the create
 * button is pressed. CreateBuff then checks them and calls AddBuff on the matching provider
 * directly, so no Chance card is involved. The outcome of the last attempt stays in result, which
 * is shown below the button.
 */
#include "simulation/buffs/debug/buff_service_entry_menu_page.h"

#include <cmath>
#include <cstdio>

#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/base/enum.h"

namespace Velmora {
namespace {

// The last %c catches leftovers: "01:30:00" fills three fields and passes, "01:30:00x" fills four
// and is refused. The widths keep the numbers within an int. Minutes may exceed 59, so "00:90:00"
// is read as ninety minutes.
std::optional<TimeSpan> ParseDuration(const std::string& text) {
    int hours = 0, minutes = 0, seconds = 0;
    char rest = 0;
    if (std::sscanf(text.c_str(), "%4d:%2d:%2d %c", &hours, &minutes, &seconds, &rest) != 3)
        return std::nullopt;
    return TimeSpan(hours, minutes, seconds);
}

// strtof stops at the first character that it can't read, so anything left at end means bad input:
// "0.25" passes, "0.25x" doesn't. Empty text needs its own test, as end then points at the
// terminator. "inf" and "nan" are refused too.
std::optional<float> ParseValue(const std::string& text) {
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    return text.empty() || *end || !std::isfinite(value) ? std::nullopt : std::optional(value);
}

bool HasTags(const UniqueId& id) {
    return id.GetTagContainer().Tags().Count() > 0;
}

// Converts only UTC times, so that a time that is already local isn't shifted twice.
DateTime Local(DateTime time) {
    return time.Kind() == DateTimeKind::Utc ? time.ToLocal() : time;
}

}  // namespace

void BuffServiceEntryMenuPage::Draw(BuffService& service, DebugMenuContext& context) {
    if (const auto buffs = context.AddCategory("Buffs")) {
        for (const BuffInstance& buff : service.GetAllActiveBuffs()) {
            // Negative for a buff that has ended but is still in its provider's list, such as one
            // of another city; the label then says how long ago it ended.
            const TimeSpan left = Local(buff.endTime) - TimeService::CurrentTime();
            context.AddLabel(Format("buff=> type:{0} value:{1}", EnumName(buff.type), buff.value));
            context.AddLabel(
                Format("Filter:{0} city:{1} \n", buff.filter, buff.city) +
                Format("started at: {0}/ ends at: {1}\n", Local(buff.startTime), Local(buff.endTime)) +
                Format("{0}{1:hh\\:mm\\:ss}\n",
                       left > TimeSpan() ? "remaining time: " : "buff expired since: ", left));
        }
    }
    if (const auto creation = context.AddCategory("Create buff")) DrawCreation(service, context);
    context.DoSpace();
    if (context.AddButton("Remove all buffs")) service.RemoveAllBuffs();
}

void BuffServiceEntryMenuPage::DrawCreation(BuffService& service, DebugMenuContext& context) {
    if (const auto type = context.AddCategory("Type:")) {
        std::vector<std::string> buffTypes;
        // Offers just the types that have a provider, since CreateBuff needs one to add the buff
        // to.
        for (const auto& provider : service.GetAllValidProviders())
            buffTypes.push_back(EnumName(provider.BuffHandled()));
        context.AddLabel("Type of buff ");
        const int selected = context.AddSelectionGrid("typeField", buffTypes);
        // An index outside the list, as when no provider is registered, leaves the former choice
        // in place.
        if (selected < std::ssize(buffTypes)) buffTypeSelected = buffTypes[selected];
        context.AddLabel("Selected: " + buffTypeSelected);
    }
    // Writes to the field only while its category is open. A closed category therefore keeps the
    // last text, or the default from the header if it was never opened.
    const auto input = [&](const char* title, const char* help, const char* key, const char* initial,
                           std::string& field) {
        const auto category = context.AddCategory(title);
        if (!category) return;
        context.AddLabel(help);
        field = context.AddInput(key, initial);
    };
    input("City:",
          "Can be a city names (AC, Paris, London etc) Global (all the cities)\nor combinations (AC_Paris, "
          "Paris_London):",
          "cityField", "AC", cityField);
    input("Filter:",
          "Use underscores to use multiple filter at once. Example of "
          "filters:\nBuilding\nRarity5\nBusiness_Decoration\nYellow",
          "filterField", "", filterField);
    input("Value:",
          "The buff effect. Ex: 0.25 value for the rent production buff means 25%\n of rent increase.\nFor "
          "the upgrade cost, a value of -0.30 will reduce the cost of an upgrade of 30%",
          "valueField", "", valueField);
    input("Duration:", "How long the buff last, in hours, minutes and seconds.\nFormat expected: 00:00:00",
          "durationField", "00:00:00", durationField);

    if (context.AddButton("CreateBuffButton", "Create buff")) CreateBuff(service);
    context.AddLabel(result);
}

// Every check comes before AddBuff, so wrong input adds nothing. The first check that fails
// decides the message, which fail both logs and stores for the page.
void BuffServiceEntryMenuPage::CreateBuff(BuffService& service) {
    const auto fail = [this](std::string message) { DebugTools::LogError(result = std::move(message)); };
    const UniqueId city(cityField), filter(filterField);
    const auto duration = ParseDuration(durationField);
    const auto value = ParseValue(valueField);
    if (!HasTags(city)) return fail("The field city doesn't have tags '" + cityField + "'");
    if (!city.Is(Tags::ICityDatabaseName) && !city.Is(Tags::Global)) {
        return fail("The city field is not a city tag '" + cityField + "' or a global tag");
    }
    if (!HasTags(filter)) return fail(Format("Filter field is empty '{0}'", filter));
    if (!duration) return fail("TimeSpan format duration is wrong '" + durationField + "'");
    if (!value) return fail(Format("valueField '{0}' is not a number", valueField));

    for (auto& provider : service.GetAllValidProviders()) {
        // The choice is stored as the name of the type, so names are compared here. The first
        // provider that matches takes the buff and ends the search.
        if (EnumName(provider.BuffHandled()) != buffTypeSelected) continue;
        provider.AddBuff(*value, filter, city, *duration);
        result = "buff created";
        return;
    }
    result = "Could not create a buff. Didn't find a buff provider with type: " + buffTypeSelected;
}

}  // namespace Velmora
