#include "engine/scene/component_type.h"
#include "ui/views/base_view.h"

namespace Velmora {

namespace {

// Opens in place of a registered view that has no template. Shows nothing and takes any data.
class StandInView : public BaseCommunicatorView {
public:
    bool CanReactToAndroidBackButton() const override { return false; }
};

}  // namespace

void RegisterScreensStandInsComponents() {
    RegisterComponents<StandInView>();
}

}  // namespace Velmora
