#pragma once

#include "engine/ui/control.h"
#include "screens/dialogs/progress_bar.h"
#include "ui/views/base_view.h"

namespace Velmora {

class GameEntity;

// Says at which level the feature opens whose marker the player has tapped.
class FeatureLockedView : public BaseView, public IViewDataReceiver<std::shared_ptr<GameEntity>> {
public:
    void SetViewData(const std::shared_ptr<GameEntity>& feature) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnCreated() override;

    static void Describe(Description& view);

private:
    void ShowPictures(const UniqueId& feature, bool hasProgress);

    Ref<Image> imgFeatureIcon, imgFeatureBanner;
    Ref<ProgressBar> progressBar;
    Ref<LocalizedText> txtTitle, txtDescription;
    Ref<Button> closeButton;
};

}  // namespace Velmora
