#pragma once

#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace Velmora {

// What a player without an ad network sees in place of a video: a few seconds that can be left early.
class StandInAdSheet : public Component {
public:
    static void Describe(Description& description);
    void OnCreated() override;
    void OnUpdate() override;

private:
    void Show(const std::string& newPlacement);
    void End(bool wasWatched);

    Ref<SceneObject> sheet;
    Ref<SceneObject> spots;  // one of its children at a time
    Ref<Label> countdown;
    Ref<Image> bar;
    Ref<Button> leave;

    std::optional<std::string> placement;  // while it is shown
    double secondsLeft = 0;
    std::size_t timesShown = 0;
};

}  // namespace Velmora
