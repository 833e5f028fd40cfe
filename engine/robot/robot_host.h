#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Velmora {

// The program that a robot plays. As it stands here it only steps the current application, which is enough for
// tests of single screens; the game overrides the rest. Nothing is called within a frame.
class RobotHost {
public:
    virtual ~RobotHost() = default;

    virtual void Step();
    // The game has quit, or the run has been ended from outside.
    virtual bool HasEnded() const;
    // It ended because of what the robot touched, so a restart may follow.
    virtual bool WasQuitByRobot() const { return HasEnded(); }
    // Empty when it is playable.
    virtual std::string WhyNotPlayable() const { return {}; }
    // Pauses the game, lets the clock jump, and resumes.
    virtual void Away(double seconds);
    // Starts again on the same data, with or without the last save.
    virtual void Restart(bool isKilled, double secondsAway);
    // The objects that the game knows by this id.
    virtual std::vector<Ref<SceneObject>> FindById(std::string_view id) const { return {}; }
    virtual void SaveScreenshot(const std::string& path);
};

}  // namespace Velmora
