#pragma once

#include "messages/view_data.h"
#include "services/profiler/owned_bench_mark.h"
#include "ui/text/app_informations.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Image;
class LoadingFlavorText;

// Covers the screen while the game starts, restarts, travels, or loads a mini-game, and closes itself a moment
// after the load has finished. All loading screens are this class with a template of their own.
class LoadingView : public BaseCommunicatorView, public IViewDataReceiver<std::shared_ptr<LoadingViewData>> {
public:
    static bool IsFirstLoading();  // since the game was installed

    void SetViewData(const std::shared_ptr<LoadingViewData>& data) override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool) override {}
    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    static void Describe(Description& view);

private:
    static constexpr int FRAMESKIP_COUNT = 2;

    void SetupCommunicatorCallback() override;
    void OnNewLoad();
    void OnLoadFinished();
    void OnTakeOver();
    void Finish();

    Ref<LoadingFlavorText> loadingFlavorText;
    Ref<SceneObject> feedbackLayer;  // all that says "loading"
    Ref<Image> bar;
    AppInformations appInfos;
    bool useAppInfos = true;
    float minimumLoadTime = 1;  // seconds; a flash of a screen would only irritate
    float finishedLoadingHideDelay = 1;

    std::string lastSessionId;
    OwnedBenchMark benchMark;
    double startingLoadingTime = 0;
    double elapsedTotalTime = 0;
    double elapsedFinishTime = -1;  // below 0 until the load has finished
    float progress = 0.05f;         // what the bar moves to
    int frameSkipCount = FRAMESKIP_COUNT;
    bool loadComplete = false;
    bool ignoreNextLoadingFinish = false;
    bool ignoreCutsceneTakeOver = false;
};

// Opens the first loading view.
class LoadingViewBootstrapper : public Component {
public:
    void OnCreated() override;
};

}  // namespace Velmora
