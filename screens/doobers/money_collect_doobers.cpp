/*
 * Creates a pickup for each registered lot, and plays the bills, sound and floating amount when
 * money is collected. A collection flies to a counter whose place on screen may first have to be
 * asked for; the collection then travels inside the request and is taken up again in OnLocation.
 * Both ways end in Play. Nothing here changes a balance: the collected message serves only to show
 * what was paid.
 */
#include "screens/doobers/money_collect_doobers.h"

#include "core/loading/loading_messages.h"
#include "core/space/camera_utilities.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/locations.h"
#include "messages/ui_unique_id_type.h"
#include "screens/doobers/money_collect_doober_controller.h"
#include "screens/hud/avoids_hud.h"
#include "ui/flights/flight_effects.h"
#include "ui/flights/money_collect_animation.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr float AmountRise = 80;  // while an amount can be read

// Carries its collection along, so that several can wait for their counters at once.
struct CounterLocationRequest : GetUniqueIdLocationRequest {
    using Family = GetUniqueIdLocationRequest;
    // Shared and const, because the request can outlast the message it was made from, and whoever
    // holds it only reads.
    std::shared_ptr<const MoneyCollected> collected;
};

}  // namespace

void MoneyCollectDoobers::Describe(Description& handler) {
    using Self = MoneyCollectDoobers;
    handler.Add<&Self::dooberBlueprint, &Self::moneyCollectAnimationBlueprint, &Self::floatingText,
                &Self::floatingDiamonds, &Self::pickups, &Self::collectRent, &Self::collectMoney>();
}

void MoneyCollectDoobers::SetupCommunicatorCallback() {
    On(&MoneyCollectDoobers::OnRegisterDoober);
    // Switches the common parent, so that one call hides or shows the pickups together and leaves
    // each one's own state alone.
    On<ShowMoneyCollectDoobers>([this] { pickups->SetActive(true); });
    On<HideMoneyCollectDoobers>([this] { pickups->SetActive(false); });
    On(&MoneyCollectDoobers::OnMoneyCollected);
    On(&MoneyCollectDoobers::OnLocation);
    On<GameLoadingUnloadVisualCityNotice>(&MoneyCollectDoobers::DestroyAllDoobers);
    On<TurnOnDebugDoobers>([this] {
        // Changing the type does nothing for a pickup that already shows the wanted visual, so a
        // repeated message costs little.
        for (const auto& doober : dooberList) doober->ChangeToDetailedDooberType();
    });
    On<TurnOffDebugDoobers>([this] {
        for (const auto& doober : dooberList) doober->ChangeToSimpleDooberType();
    });
}

void MoneyCollectDoobers::OnRegisterDoober(const RegisterMoneyCollectDoober& message) {
    if (!message.dooberDisplayable) return;  // its city went while the message waited
    dooberList.push_back(dooberBlueprint->Instantiate(&*pickups).Get<MoneyCollectDooberController>());
    dooberList.back()->Init(message);
}

void MoneyCollectDoobers::DestroyAllDoobers() {
    // The list is emptied before the first pickup is destroyed, so nothing that runs meanwhile can
    // find a half-destroyed entry in it.
    for (const auto& doober : std::exchange(dooberList, {})) {
        if (doober) doober->Object().Destroy();
    }
    // A hide still in force from the old city would otherwise keep the next city's pickups out of
    // sight.
    pickups->SetActive(true);
}

void MoneyCollectDoobers::OnMoneyCollected(const MoneyCollected& collected) {
    // A collection that names no target of its own goes to the coin counter.
    const bool isForCoins = collected.uiTargetUniqueId.IsEmpty();
    if (isForCoins && targetCurrencyTransform) return Play(collected, targetCurrencyTransform);
    CounterLocationRequest request;
    request.uniqueId =
        isForCoins ? ToUniqueId(UIUniqueIdType::SoftCurrencyWidgetIcon) : collected.uiTargetUniqueId;
    // The argument is only a reference to the message, while the answer may come after that
    // message has gone.
    request.collected = Keep(collected);
    Send(std::move(request));
}

void MoneyCollectDoobers::OnLocation(const GetUniqueIdLocationResponse& response) {
    const auto& places = response.uniqueIdLocationList;
    // Without a counter to fly to, the effect is dropped, sound and amount included.
    if (places.empty() || !places.front() || !places.front()->GetRect()) return;
    const MoneyCollected& collected = *response.RequestAs<CounterLocationRequest>().collected;
    // Only the coin counter is remembered. A collection with its own target must not replace it,
    // or later coins would fly to the wrong place.
    if (collected.uiTargetUniqueId.IsEmpty()) targetCurrencyTransform = places.front()->GetRect();
    Play(collected, places.front()->GetRect());
}

void MoneyCollectDoobers::Play(const MoneyCollected& collected, const Ref<UiRect>& destination) {
    const ViewManager& views = ViewManager::Instance();
    SceneObject& canvas = views.MainUICanvasRectTransform().Object();
    const Vector2 place =
        views.GetUiPositionFromWorldPos(CameraUtilities::GetCamera(), collected.elementPosition);

    SceneObject& bills = moneyCollectAnimationBlueprint->Instantiate(&canvas);
    bills.GetRect()->SetAnchoredPosition(place);
    bills.Get<MoneyCollectAnimation>()->StartAnimation(destination);
    // Having a lot is what picks the sound: collectRent with one, collectMoney without.
    AudioService::Post(collected.lot ? collectRent : collectMoney, collected.lot);

    SceneObject& amount =
        (collected.currencyType == CurrencyType::HardCurrency ? floatingDiamonds : floatingText)
            ->Instantiate(&canvas);
    UiRect& rect = *amount.GetRect();
    // The template's own position serves as an offset from the pickup. If it stands at (0, 40) and
    // the place is (100, 200), the amount starts at (100, 240).
    rect.SetAnchoredPosition(place + rect.AnchoredPosition());
    amount.Get<EvaporatingTextImage>()->SetText(std::to_string(collected.moneyAmount));
    // Runs after the amount has its place and its text, since it moves the rect from where it
    // stands; the rise is passed along so that the way up counts too.
    AvoidsHud::MoveClear(rect, AmountRise);
}

}  // namespace Velmora
