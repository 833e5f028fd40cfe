#pragma once

#include "engine/robot/robot.h"

namespace Velmora {

// A step that waits until a value is as the script says. The value is one that the game has named, such as
// "coins", or a field of a component: "Menu/Volume:Slider.value".
class Expectation {
public:
    // Throws when there is no such value, or when nothing is expected of it.
    explicit Expectation(const TextNode& step);
    void Await(Robot& robot) const;

private:
    RobotValue ReadField(std::string& problem) const;
    bool IsMetBy(const RobotValue& value, std::optional<long double> before) const;
    std::string Wish() const;

    const TextNode& step;
    const std::string name;
    std::function<RobotValue()> readNamed;
    std::string path, className, fieldName;
};

}  // namespace Velmora
