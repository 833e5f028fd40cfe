/*
 * Adds up the frame time while the city is at rest and falls back to zero in a frame that breaks
 * it, so a second call in one frame would count its time twice.
 */
#include "screens/hud/city_rest.h"

#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/states/ux_state_manager.h"
#include "services/input/input_service.h"

namespace Velmora {

bool CityRest::HasLasted(double longEnough) {
    const bool isAtRest = UxStateManager::IsInCity() && CeremonyQueueServiceProvider::IsIdle() &&
                          !UxStateManager::IsInLesson() &&
                          InputService::Instance()->RawTouches().empty();  // the wheel's are there too
    seconds = isAtRest ? seconds + Application::Current().GetClock().DeltaTime() : 0;
    return seconds >= longEnough;
}

}  // namespace Velmora
