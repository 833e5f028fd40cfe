#include "screens/cards/covered_tap.h"

#include "engine/app/application.h"
#include "engine/ui/control.h"
#include "engine/ui/pointer_events.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

namespace {

constexpr double SecondsOfADoubleTap = 0.6;

// Cards are buttons, too, but a tap on a picture only asks its sparkles to hurry. Another finger may rest on the list.
Ref<Button> FindBelow(const Button& cover) {
    Application& application = Application::Current();
    for (const Touch& touch : application.Get<Input>().Touches()) {
        if (touch.IsDown()) continue;
        for (const UiHit& hit : application.Get<PointerEvents>().HitsAt(touch.position)) {
            const Ref<Button> button = hit.object->GetAbove<Button>();
            if (button.TryGet() == &cover) continue;
            return button && !button->Object().Get<MenuCard>() ? button : nullptr;
        }
    }
    return nullptr;
}

}  // namespace

bool CoveredTap::IsPressed(const Button& cover) {
    Application& application = Application::Current();
    return std::ranges::any_of(application.Get<Input>().Touches(), [&](const Touch& touch) {
        const PointerEvent* event = application.Get<PointerEvents>().Find(touch.finger);
        return event && event->clickTarget.TryGet() == &cover.Object();
    });
}

void CoveredTap::BeginCelebration() {
    wanted = nullptr;
    beginning = Application::Current().GetClock().Time();
}

// The second half of a double tap doesn't ask for the next level, whose higher price hasn't been read.
void CoveredTap::Remember(const Button& cover, const Button& upgradeButton) {
    const Ref<Button> tapped = FindBelow(cover);
    const bool isDoubleTap = Application::Current().GetClock().Time() - beginning <= SecondsOfADoubleTap;
    if (tapped && !(isDoubleTap && tapped.TryGet() == &upgradeButton)) wanted = tapped;
}

void CoveredTap::Click() {
    const Ref<Button> button = std::exchange(wanted, nullptr);
    if (button && button->IsActiveAndEnabled() && button->IsInteractable()) button->Click();
}

}  // namespace Velmora
