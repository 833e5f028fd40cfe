#pragma once

#include <string_view>
#include <vector>

#include "ui/views/view_ids.h"

namespace Velmora {

// The screens that a lesson speaks about. While the player is on another one, the lesson waits unseen.
class LessonPlace {
public:
    void MoveTo(std::string_view viewNames);  // several are separated by "|"
    void Leave() { views.clear(); }           // from here on only dialogs cover the lesson
    bool IsOpen() const;                      // one of them is, and nothing covers it
    bool IsCovered() const;                   // by another screen, or by a dialog

private:
    std::vector<ViewId> views;
};

}  // namespace Velmora
