#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/robot/target.h"

namespace Velmora {

class Robot;
class TextNode;

// What a script can expect: a number, a word, or nothing while the game doesn't know it yet.
class RobotValue {
public:
    RobotValue() = default;
    RobotValue(std::string word) : text(std::move(word)) {}
    RobotValue(const char* word) : text(word) {}
    RobotValue(bool truth) : text(truth ? "true" : "false") {}
    RobotValue(double number);
    template <std::integral T>
    RobotValue(T number) : text(std::to_string(number)) {}

    const std::optional<std::string>& Text() const { return text; }
    std::optional<long double> Number() const;  // wide enough for every 64-bit amount

private:
    std::optional<std::string> text;
};

// What the rooms of the game teach the robot. Call these where a folder registers its components; they hold for
// the whole process, and a name that is added again replaces the first.
namespace RobotWords {

//   AddValue("coins", [] { ... })                          - expect: coins
//   AddValueOf("level of", [](const std::string& id) {})   - expect: level of AC_House_s1_Cottage
// The function is called between frames, also while the game loads.
void AddValue(std::string name, std::function<RobotValue()> read);
void AddValueOf(std::string name, std::function<RobotValue(const std::string& subject)> read);

//   AddTarget("cell", ...)                                 - tap: { cell: [2, 3], lot: AC_Property_Brown_Terrain01 }
// The function gets the whole target and is asked every frame until it names no problem. Where the robot means to
// touch it, it may bring the place into view.
using TargetFinder = std::function<Target::Sight(const TextNode& target, bool isForTouch)>;
void AddTarget(std::string firstEntry, TargetFinder find);

// A step of its own. It moves the game on through the robot, and fails with step.Fail.
struct Step {
    std::string name;
    std::vector<std::string_view> options;
    std::function<void(Robot& robot, const TextNode& step)> perform;
};
void AddStep(Step step);

// Each is empty when nobody has added the name.
std::function<RobotValue()> FindValue(std::string_view name);
TargetFinder FindTarget(std::string_view firstEntry);
const Step* FindStep(std::string_view name);

}  // namespace RobotWords

}  // namespace Velmora
