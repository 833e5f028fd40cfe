#pragma once

#include <cstdint>

#include "engine/ui/control.h"
#include "messages/camera.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class WorldBuildingInstance;

// Names the lot that the building stands on, and flies there.
class BigCardHeader : public Component {
public:
    void SetWorldBuildingInstance(Ref<WorldBuildingInstance> building);  // none hides it

    void OnCreated() override { lensButton->clicked.Add(this, &BigCardHeader::OnLocatorClicked); }
    static void Describe(Description& header);

private:
    void OnLocatorClicked();

    Ref<LocalizedText> valueLabel;
    Ref<Button> lensButton;
    CameraFocusZoom zoom = CameraFocusZoom::BaseZoom;
    bool mustAlignWithTarget = false;
    int yawDegrees = 0;

    Ref<WorldBuildingInstance> instance;
};

}  // namespace Velmora
