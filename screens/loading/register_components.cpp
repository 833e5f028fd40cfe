#include "screens/loading/loading_screen.h"
#include "screens/loading/login_refusal.h"

namespace Velmora {

void RegisterScreensLoadingComponents() {
    RegisterComponents<LoadingScreen, LoginRefusal>();
}

}  // namespace Velmora
