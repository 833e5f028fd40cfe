#pragma once

#include "messages/dialogs.h"
#include "ui/views/base_view.h"
#include "ui/views/view_data.h"

namespace Velmora {

class Button;
class Image;
class LocalizedText;
class Template;
class UiRect;

// Offers the way to the store. However it ends, its sender hears of it exactly once.
class NotEnoughCurrencyPopupView : public BaseView, public IViewDataReceiver<NotEnoughCurrencyPopupViewData> {
public:
    void SetViewData(const NotEnoughCurrencyPopupViewData& data) override;
    void SetCurrentBuilding(std::shared_ptr<GameEntity> building, Ref<SceneObject> sceneObject);

    void OnCreated() override;
    void DestroyView() override { Answer(false); }
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& popup);

private:
    void Answer(bool isAccepted);
    void OpenStore() const;

    Ref<LocalizedText> softCurrencyTitleText, hardCurrencyTitleText, softCurrencyText, hardCurrencyText;
    Ref<LocalizedText> missingText;
    Ref<SceneObject> softCurrencyIcon, hardCurrencyIcon;
    Ref<Button> acceptButton, declineButton;

    NotEnoughCurrencyPopupViewData viewData;
    bool isAnswered = false;
};

// After a video that earned coins or gems: they fly to the top bar.
class GetMoreCurrencyRewardPopupView : public BaseView,
                                       public IViewDataReceiver<GetMoreCurrencyRewardPopupViewData> {
public:
    void SetViewData(const GetMoreCurrencyRewardPopupViewData& data) override;
    void OnCreated() override;
    void DestroyView() override { EndFlight(); }
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    static void Describe(Description& popup);

private:
    Routine FlyIn(Ref<Image> picture, Ref<UiRect> target);
    void EndFlight();
    void OnOk();

    Ref<LocalizedText> titleText, descriptionText;
    std::string hardCurrencyTitleKey, hardCurrencyDescriptionKey;
    std::string softCurrencyTitleKey, softCurrencyDescriptionKey;
    Ref<Button> okButton;
    Ref<Image> hardCurrencyPicture, softCurrencyPicture;
    Ref<UiRect> hardCurrencyTarget, softCurrencyTarget;
    std::shared_ptr<Template> prop;

    GetMoreCurrencyRewardPopupViewData typedData;
    bool flyingPropStarted = false;
};

// Asks whether the player wants to watch a video for one more free pack. Its data is the free item's id.
class VideoAdConfirmationPopupView : public BaseView, public IViewDataReceiver<UniqueId> {
public:
    void SetViewData(const UniqueId& id) override { shopFreeTimedPackId = id; }
    void OnCreated() override;
    static void Describe(Description& popup);

private:
    void End(bool playsVideo);

    Ref<Button> closeButton, playVideoAdButton;
    UniqueId shopFreeTimedPackId;
};

}  // namespace Velmora
