/*
 * Registers the framework's text components with the engine in a single call.
 */
#include "engine/scene/component_type.h"
#include "store/framework/ui/text_wrapper.h"

namespace Velmora {

void RegisterStoreFrameworkComponents() {
    RegisterComponents<TextWrapper, UnifyTextSize, FrameworkLocalizedText>();
}

}  // namespace Velmora
