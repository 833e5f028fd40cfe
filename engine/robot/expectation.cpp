/*
 * Reads one value of the running game again and again until it satisfies the comparisons that a
 * step lists. The constructor settles where the value comes from: a reader registered under the
 * name, or else the path, class and field split from it. Await hands the robot a check that reads
 * the value, tests it with IsMetBy and answers with what is still wrong. A number it ends on goes
 * into the robot's notedValues, from which a later "rose by" is measured.
 */
#include "engine/robot/expectation.h"

#include <fmt/format.h>

#include "engine/robot/steps.h"

namespace Velmora {

namespace {

constexpr const char* Comparisons[] = {"is", "at least", "at most", "rose by", "rose by at least"};

long double NumberOf(const TextNode& text) {
    const std::optional<long double> number = RobotValue(text.Word()).Number();
    if (!number) text.Fail("'" + text.Word() + "' is no number");
    return *number;
}

}  // namespace

Expectation::Expectation(const TextNode& step)
    : step(step), name(SubjectOf(step).Word()), readNamed(RobotWords::FindValue(name)) {
    if (!readNamed) {
        // It splits at the last dot and the last colon before it, so a path may hold dots of its
        // own: "A.B/C:Slider.value" gives "A.B/C", "Slider" and "value".
        const auto dot = name.rfind('.'), colon = name.rfind(':', dot);
        if (dot == std::string::npos || colon == std::string::npos)
            step.Fail("there is no value '" + name + "'; a field is written \"path:Class.field\"");
        path = name.substr(0, colon);
        className = name.substr(colon + 1, dot - colon - 1);
        fieldName = name.substr(dot + 1);
    }
    // Wish also puts the numeric comparisons through NumberOf, so an "expect" with a word that is
    // no number fails here, before any waiting.
    if (step.Find("expect") && Wish().empty()) step.Fail("nothing is expected of '" + name + "'");
}

std::string Expectation::Wish() const {
    std::string wish;
    for (const std::string comparison : Comparisons) {
        const TextNode* wanted = step.Find(comparison);
        if (!wanted) continue;
        if (comparison != "is") NumberOf(*wanted);
        // "rose by at least" loses its first four letters and reads "rise by at least", while "at
        // most" reads "be at most".
        const std::string verb = comparison == "is"               ? "be"
                                 : comparison.starts_with("rose") ? "rise" + comparison.substr(4)
                                                                  : "be " + comparison;
        wish += (wish.empty() ? " to " : " and ") + verb + " " + wanted->Word();
    }
    return wish;
}

RobotValue Expectation::ReadField(std::string& problem) const {
    const Ref<SceneObject> object = Target::FindByPath(path);
    // This stands if no component has the class. A component that has the class but not the field
    // replaces it below, and the search goes on to the next one.
    problem = object ? "'" + path + "' has no " + className : "there is no '" + path + "'";
    if (!object) return {};
    for (const Ref<Component>& component : object->Components()) {
        if (component->ClassType().Name() != className) continue;
        if (const Field* field = component->ClassType().GetDescription().FindField(fieldName))
            return field->Write(static_cast<const Component*>(&*component));
        problem = className + " has no '" + fieldName + "'";
    }
    return {};
}

bool Expectation::IsMetBy(const RobotValue& value, std::optional<long double> before) const {
    const std::optional<long double> number = value.Number();
    if (const TextNode* wanted = step.Find("is")) {
        // The caller must have made sure that there is a text, as Await does. Two spellings of the
        // same number count as the same.
        const bool isSame =
            *value.Text() == wanted->Word() || (number && number == RobotValue(wanted->Word()).Number());
        if (!isSame) return false;
    }
    const TextNode *least = step.Find("at least"), *most = step.Find("at most"), *rise = step.Find("rose by");
    if (least && !(number && *number >= NumberOf(*least))) return false;
    if (most && !(number && *number <= NumberOf(*most))) return false;
    const TextNode* leastRise = step.Find("rose by at least");
    // Await has filled in the earlier number whenever the step has one of the "rose by"
    // comparisons, so it can be read unasked here.
    if (leastRise && !(number && *number - *before >= NumberOf(*leastRise))) return false;
    return !rise || (number && *number - *before == NumberOf(*rise));
}

void Expectation::Await(Robot& robot) const {
    std::optional<long double> before;
    if (step.Find("rose by") || step.Find("rose by at least")) {
        if (!robot.notedValues.contains(name))
            step.Fail("'rose by' needs an earlier 'note' or 'expect' of " + name);
        before = robot.notedValues.at(name);
    }
    RobotValue value;
    robot.Await(step, "for '" + name + "'" + Wish(), [&]() -> std::string {
        std::string problem = "the game doesn't know it";
        value = readNamed ? readNamed() : ReadField(problem);
        if (!value.Text()) return problem;
        if (IsMetBy(value, before)) return {};
        return "it is " + *value.Text() + (before ? fmt::format(", after {:.19g}", *before) : "");
    });
    if (const std::optional<long double> number = value.Number()) robot.notedValues[name] = *number;
}

}  // namespace Velmora
