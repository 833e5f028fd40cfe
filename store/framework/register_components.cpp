#include "engine/scene/component_type.h"
#include "store/framework/ui/component_event_sender.h"
#include "store/framework/ui/numeral_tweener.h"
#include "store/framework/ui/scroll_paging_animator.h"
#include "store/framework/ui/scroll_view_controller.h"
#include "store/framework/ui/text_wrapper.h"
#include "store/framework/util/scene_helpers.h"

namespace Velmora {

void RegisterStoreFrameworkComponents() {
    RegisterComponents<TextWrapper, UnifyTextSize, FrameworkLocalizedText, NumeralTweener,
                       ScrollViewController, ScrollPagingAnimator, ComponentEventSender,
                       CameraFrustumGuide>();
}

}  // namespace Velmora
