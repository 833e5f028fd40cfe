/*
 * Keeps what the game teaches the robot in four maps by name: plain values, values with a subject,
 * targets and steps. The Add functions fill them and the Find functions look names up; an unknown
 * name gives an empty result, not an error.
 */
#include "engine/robot/robot_words.h"

#include <fmt/format.h>

#include <map>

namespace Velmora {

// Ten significant digits hide rounding noise: 0.1 + 0.2 reads as 0.3.
RobotValue::RobotValue(double number) : text(fmt::format("{:.10g}", number)) {}

std::optional<long double> RobotValue::Number() const {
    if (!text || text->empty()) return std::nullopt;
    char* end = nullptr;
    // The whole text must parse: "12" is a number, while "12 coins" is none, since end stops at
    // the blank.
    const long double number = std::strtold(text->c_str(), &end);
    return *end == 0 ? std::optional(number) : std::nullopt;
}

namespace RobotWords {

namespace {

template <class T>
using ByName = std::map<std::string, T, std::less<>>;

struct Words {
    ByName<std::function<RobotValue()>> values;
    ByName<std::function<RobotValue(const std::string&)>> valuesOf;
    ByName<TargetFinder> targets;
    ByName<Step> steps;
};

Words& Known() {
    // Made on first use, so it is ready even for an Add call made during static initialisation.
    static Words words;
    return words;
}

}  // namespace

void AddValue(std::string name, std::function<RobotValue()> read) {
    Known().values[std::move(name)] = std::move(read);
}

void AddValueOf(std::string name, std::function<RobotValue(const std::string&)> read) {
    Known().valuesOf[std::move(name)] = std::move(read);
}

void AddTarget(std::string firstEntry, TargetFinder find) {
    Known().targets[std::move(firstEntry)] = std::move(find);
}

void AddStep(Step step) {
    Known().steps[step.name] = step;
}

std::function<RobotValue()> FindValue(std::string_view name) {
    const Words& words = Known();
    if (const auto found = words.values.find(name); found != words.values.end()) return found->second;
    // The last blank splits off the subject: "level of AC_House" looks up "level of" and passes
    // "AC_House". A plain value of the full name comes first.
    const auto blank = name.rfind(' ');
    if (blank == std::string_view::npos) return {};
    const auto found = words.valuesOf.find(name.substr(0, blank));
    if (found == words.valuesOf.end()) return {};
    // The subject is copied, since name is only a view and the function may be called much later.
    return [read = found->second, subject = std::string(name.substr(blank + 1))] { return read(subject); };
}

TargetFinder FindTarget(std::string_view firstEntry) {
    const auto found = Known().targets.find(firstEntry);
    return found == Known().targets.end() ? TargetFinder() : found->second;
}

const Step* FindStep(std::string_view name) {
    const auto found = Known().steps.find(name);
    return found == Known().steps.end() ? nullptr : &found->second;
}

}  // namespace RobotWords

}  // namespace Velmora
