/*
 * Passes the robot's frames, absences and pictures on to the current application. A frame counts
 * as 1/60 of a second however long it really takes. Restart throws here.
 */
#include "engine/robot/robot_host.h"

#include "engine/app/application.h"
#include "engine/rendering/display.h"

namespace Velmora {

void RobotHost::Step() {
    Application::Current().Step(1.0 / 60);
}

bool RobotHost::HasEnded() const {
    return Application::Current().HasQuit();
}

void RobotHost::Away(double seconds) {
    constexpr int FramesToSettle = 3;  // until the messages about it have gone round
    for (const bool isAway : {true, false}) {
        Application& application = Application::Current();
        application.ReportFocus(!isAway);
        application.ReportPause(isAway);
        for (int frame = 0; frame < FramesToSettle; ++frame) Step();
        // The jump comes after the paused frames and before the resume, so the game runs on only
        // once the time has passed.
        if (isAway) application.GetClock().Source().Advance(seconds);
    }
}

void RobotHost::Restart(bool, double) {
    throw StateError("only the whole game can restart");
}

void RobotHost::SaveScreenshot(const std::string& path) {
    Application::Current().Get<Display>().SaveScreenshot(path);
}

}  // namespace Velmora
