/*
 * Keeps the record of a roam and writes it to the log: time, memory, objects, restarts and visits.
 * Places and the visit counts know just what NotePlaces has seen, so it has to be called
 * regularly. The values under "report" are read afresh for each line.
 */
#include "engine/robot/roam_report.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <malloc.h>
#include <unistd.h>

#include <fstream>
#include <sstream>

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace Velmora {

namespace {

constexpr double Megabyte = 1 << 20;
// Ten million ticks make a second.
constexpr double TicksPerHour = 3600 * 1e7;

// The sanitizers have an allocator of their own, so with them this is 0.
double HeapInUse() {
    // Large blocks that malloc maps directly are missing from uordblks and are counted in hblkhd,
    // so the sum of both is what is in use.
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

double ResidentMemory() {
    double allPages = 0, residentPages = 0;
    // The file counts in pages, the whole size first and the resident part second. If it can't be
    // read, both stay 0.
    std::ifstream("/proc/self/statm") >> allPages >> residentPages;
    return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE));
}

std::int64_t UtcTicks() {
    return Application::Current().GetClock().UtcTicks();
}

}  // namespace

RoamReport::RoamReport(const Robot& robot, const TextNode& step)
    : robot(robot), startTime(robot.Time()), startTicks(UtcTicks()) {
    for (const char* name : {"city", "views"}) {
        if (const auto value = RobotWords::FindValue(name)) placeValues.push_back(value);
    }
    if (const TextNode* names = step.Find("report")) {
        for (const TextNode& name : names->OneOrMany()) {
            // LogState calls the reader without asking whether there is one, so an unknown name
            // has to fail here.
            if (!RobotWords::FindValue(name.Word())) name.Fail("there is no value '" + name.Word() + "'");
            reportedValues.push_back(name.Word());
        }
    }
}

bool RoamReport::NotePlaces() {
    std::set<std::string> now;
    for (const auto& value : placeValues) {
        std::istringstream words(value().Text().value_or(""));
        for (std::string word; words >> word;) now.insert(word);
    }
    if (now == places) return false;
    for (const std::string& place : now) {
        // A visit begins when a place turns up that wasn't there at the last look. Going from
        // "city" to "city shop" adds one to "shop" and none to "city".
        if (!places.contains(place)) ++visits[place];
    }
    places = std::move(now);
    return true;
}

std::string RoamReport::Places() const {
    return fmt::format("[{}]", fmt::join(places, ", "));
}

void RoamReport::LogState() const {
    std::string line = fmt::format(
        "Roamed {:.2f} h of frames, {:.1f} h of the clock: heap {:.1f} MB, resident {:.1f} MB, {} objects, "
        "{} restarts",
        (robot.Time() - startTime) / 3600, static_cast<double>(UtcTicks() - startTicks) / TicksPerHour,
        HeapInUse() / Megabyte, ResidentMemory() / Megabyte, Application::Current().GetWorld().ObjectCount(),
        restarts);
    for (const std::string& name : reportedValues)
        line += fmt::format(", {}: {}", name, RobotWords::FindValue(name)().Text().value_or("unknown"));
    WriteLog(LogSeverity::Info, line);
}

void RoamReport::LogPlaces() const {
    std::string line = "Reached:";
    for (const auto& [place, count] : visits) line += fmt::format(" {}={}", place, count);
    WriteLog(LogSeverity::Info, line);
}

}  // namespace Velmora
