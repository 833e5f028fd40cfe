/*
 * Drives three popups: one for a lack of currency, one that shows a reward flying in, and one that
 * offers another pack for a video. Buttons are wired in OnCreated, while SetViewData brings the
 * caller's callback and input blocker, which the first two use when they end. Each popup guards
 * its outcome, since a tap, the back button and the end of an animation can all lead to it.
 * Results leave through the caller's callback or as messages on the bus.
 */
#include "features/shop/views/currency_popups.h"

#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "features/shop/widgets/reward_flight.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/shop.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"

namespace Velmora {
// --- not enough ---

void NotEnoughCurrencyPopupView::Describe(Description& popup) {
    using Self = NotEnoughCurrencyPopupView;
    popup.Add<&Self::softCurrencyTitleText, &Self::hardCurrencyTitleText, &Self::softCurrencyText,
              &Self::hardCurrencyText, &Self::missingText, &Self::softCurrencyIcon, &Self::hardCurrencyIcon,
              &Self::acceptButton, &Self::declineButton>();
}

void NotEnoughCurrencyPopupView::OnCreated() {
    for (const auto& button : {acceptButton, declineButton}) {
        button->clicked.Add(this, [this, isAccepted = button == acceptButton] {
            Answer(isAccepted);
            // The callback or a message sent by Answer may already have closed the popup.
            if (IsOpen()) Close();
        });
    }
}

void NotEnoughCurrencyPopupView::SetViewData(const NotEnoughCurrencyPopupViewData& data) {
    viewData = data;
    const bool isHard = data.currencyType == CurrencyType::HardCurrency;
    // For any other currency the data is kept, but titles, texts and icons stay as they were.
    if (!isHard && data.currencyType != CurrencyType::SoftCurrency) return;
    hardCurrencyTitleText->Object().SetActive(isHard);
    hardCurrencyText->Object().SetActive(isHard);
    hardCurrencyIcon->SetActive(isHard);
    softCurrencyTitleText->Object().SetActive(!isHard);
    softCurrencyText->Object().SetActive(!isHard);
    softCurrencyIcon->SetActive(!isHard);
    missingText->Object().SetActive(data.missing > 0);
    missingText->LocalizeKeyWithParameters(isHard ? "SHOP_MISSING_GEMS" : "SHOP_MISSING_COINS",
                                           {std::to_string(data.missing)});
}

// Writes into the stored view data, so it has to come after SetViewData, which would replace both
// values with its own.
void NotEnoughCurrencyPopupView::SetCurrentBuilding(std::shared_ptr<GameEntity> building,
                                                    Ref<SceneObject> sceneObject) {
    viewData.selectedBuilding = std::move(building);
    viewData.selectedBuildingSceneObject = sceneObject;
}

void NotEnoughCurrencyPopupView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button asks to close the app and leaves the popup open. Otherwise
    // it counts as a tap on decline and so reaches Answer by the usual way.
    isTutorialRunning ? UIMessageUtils::SendCloseAppRequest() : declineButton->Click();
}

void NotEnoughCurrencyPopupView::Answer(bool isAccepted) {
    // The first answer decides, and later calls do nothing. The flag is set before the callback
    // runs, so a callback that leads back here can't answer twice.
    if (std::exchange(isAnswered, true)) return;
    if (viewData.onPopupActionExecuted) viewData.onPopupActionExecuted(isAccepted);
    if (!isAccepted) return Bus().Send(NotEnoughCurrencyPopupClosedDirect{});
    if (!viewData.openedFromShop) return OpenStore();
    GoToSpecificShopTabMessage goTo;
    // Coins need no line of their own: the message then keeps its default tab.
    if (viewData.currencyType == CurrencyType::HardCurrency)
        goTo.shopTabType = GameStoreTabTypeEnum::HardCurrency;
    Bus().Broadcast(std::move(goTo));
}

void NotEnoughCurrencyPopupView::OpenStore() const {
    if (ViewManager::Instance().IsViewActive(View::ShopView)) return;
    OpenShopView open;
    // The building and its scene object travel only as a pair; if either is gone, the store opens
    // without a selection.
    if (viewData.selectedBuilding && viewData.selectedBuildingSceneObject) {
        open.selectedBuilding = viewData.selectedBuilding;
        open.selectedBuildingSceneObject = viewData.selectedBuildingSceneObject;
    }
    // From a mini-game the gems tab is chosen even when coins are missing, because coins aren't
    // sold there.
    const bool needsGems =
        viewData.currencyType == CurrencyType::HardCurrency || viewData.origin == ShopOrigin::Minigame;
    // Only one case is left out: a currency that is neither gems nor coins, asked for from the
    // Hud. The message then goes out with its default tab, origin and visitedFrom.
    if (needsGems || viewData.currencyType == CurrencyType::SoftCurrency ||
        viewData.origin != ShopOrigin::Hud) {
        open.tab = needsGems ? GameStoreTabTypeEnum::HardCurrency : GameStoreTabTypeEnum::SoftCurrency;
        open.origin = viewData.origin;
        open.visitedFrom = viewData.visitedFrom;
    }
    Bus().Broadcast(std::move(open));
}

// --- earned by a video ---

void GetMoreCurrencyRewardPopupView::Describe(Description& popup) {
    using Self = GetMoreCurrencyRewardPopupView;
    popup
        .Add<&Self::titleText, &Self::descriptionText, &Self::hardCurrencyTitleKey,
             &Self::hardCurrencyDescriptionKey, &Self::softCurrencyTitleKey,
             &Self::softCurrencyDescriptionKey, &Self::okButton, &Self::hardCurrencyPicture,
             &Self::softCurrencyPicture, &Self::hardCurrencyTarget, &Self::softCurrencyTarget, &Self::prop>();
}

void GetMoreCurrencyRewardPopupView::OnCreated() {
    okButton->clicked.Add(this, &GetMoreCurrencyRewardPopupView::OnOk);
}

void GetMoreCurrencyRewardPopupView::SetViewData(const GetMoreCurrencyRewardPopupViewData& data) {
    typedData = data;
    const bool isHard = data.currencyType == CurrencyType::HardCurrency;
    // Returning here also means that no flight starts and the input blocker is never touched.
    if (!isHard && data.currencyType != CurrencyType::SoftCurrency) return;
    titleText->LocalizeKey(isHard ? hardCurrencyTitleKey : softCurrencyTitleKey);
    descriptionText->LocalizeKey(isHard ? hardCurrencyDescriptionKey : softCurrencyDescriptionKey);
    hardCurrencyPicture->Object().SetActive(isHard);
    softCurrencyPicture->Object().SetActive(!isHard);
    StartRoutine(*this, isHard ? FlyIn(hardCurrencyPicture, hardCurrencyTarget)
                               : FlyIn(softCurrencyPicture, softCurrencyTarget));
}

// Blocks touches, waits for the frame to come in and then flies the prop from the picture to the
// target. The picture's place is read only after the wait, when it no longer moves with the frame.
Routine GetMoreCurrencyRewardPopupView::FlyIn(Ref<Image> picture, Ref<UiRect> target) {
    flyingPropStarted = true;
    if (typedData.inputBlocker) typedData.inputBlocker->Block();
    co_await Seconds(ViewFrame::InSeconds);
    co_await FlyReward(prop, picture->GetSprite(), picture->Object().GetRect(), target);
    EndFlight();
}

// Reached both by the landing and by the OK button. Clearing the flag lets only the first of them
// through, so one Block is matched by one Unblock and the display is refreshed once.
void GetMoreCurrencyRewardPopupView::EndFlight() {
    if (!std::exchange(flyingPropStarted, false)) return;
    if (typedData.inputBlocker) typedData.inputBlocker->Unblock();
    Bus().Broadcast(UpdateCurrencyHud{});
}

void GetMoreCurrencyRewardPopupView::OnOk() {
    // Ends the flight first, so touches are free again before the caller's code runs.
    EndFlight();
    // The callback is taken out of the data before it is called, so a second tap can't accept the
    // reward twice.
    if (const auto accept = std::exchange(typedData.onAcceptCallback, nullptr)) accept();
    Bus().Send(CloseGetMoreCurrencyRewardPopupRequest{});
}

void GetMoreCurrencyRewardPopupView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    isTutorialRunning ? UIMessageUtils::SendCloseAppRequest() : okButton->Click();
}

// --- one more pack ---

void VideoAdConfirmationPopupView::Describe(Description& popup) {
    using Self = VideoAdConfirmationPopupView;
    popup.Add<&Self::closeButton, &Self::playVideoAdButton>();
}

void VideoAdConfirmationPopupView::OnCreated() {
    closeButton->clicked.Add(this, [this] { End(false); });
    playVideoAdButton->clicked.Add(this, [this] { End(true); });
}

void VideoAdConfirmationPopupView::End(bool playsVideo) {
    if (!IsOpen()) return;  // the first tap decides
    // The popup sends its claim and closes without waiting for a reply. Whether the video offer
    // still stands is decided by the receiver.
    if (playsVideo) Bus().Send(ShopTryClaimFreePackMessage{{}, {.packId = shopFreeTimedPackId}});
    Close();
}

}  // namespace Velmora
