#include "store/views/widgets/rest_after_purchase.h"

#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void RestAfterPurchase::Describe(Description& rest) {
    using Self = RestAfterPurchase;
    rest.Add<&Self::goods, &Self::seconds, &Self::secondsAfterTouch, &Self::mostSeconds,
             &Self::restingOpacity>();
}

void RestAfterPurchase::Begin() {
    secondsLeft = seconds;
    secondsRested = 0;
    goods->blocksTouches = false;
}

void RestAfterPurchase::OnUpdate() {
    const ViewManager& views = ViewManager::Instance();
    const bool isCelebrated = views.IsViewAdded(View::GameStoreSimpleRewardsCeremonyView) ||
                              views.IsViewAdded(View::GameStoreGetItemsCeremonyView);
    if (!isCelebrated && secondsLeft <= 0) return;
    const auto passed = static_cast<float>(Application::Current().GetClock().DeltaTime());
    secondsLeft = isCelebrated ? seconds : std::max(0.0f, secondsLeft - passed);
    secondsRested = isCelebrated ? 0 : secondsRested + passed;
    if (secondsLeft > 0 && secondsRested < mostSeconds &&
        !Application::Current().Get<Input>().Touches().empty())
        secondsLeft = std::max(secondsLeft, secondsAfterTouch);
    goods->blocksTouches = secondsLeft <= 0;
    goods->SetOpacity(1 - (1 - restingOpacity) * secondsLeft / seconds);
}

}  // namespace Velmora
