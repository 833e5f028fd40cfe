#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/navigation.h"
#include "services/profiler/owned_bench_mark.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class IPlayerProxy;
class Template;
class VideoSettings;

// The application's own. Automatic runs skip the film and the flights: both are recorded as seen, and the end of the
// flight is announced at once.
struct IntroOptions {
    bool areSkipped = false;
};

// After its city has loaded: the film, once per player, then the flight over the city, long the first time.
class IntroCutsceneBootstrapper : public CommunicatorBehaviour, public IVideoViewPlayer {
public:
    void VideoFinished() override;

    void OnCreated() override;
    static void Describe(Description& bootstrapper);

private:
    void SetupCommunicatorCallback() override;
    void Begin();
    void OpenVideo();
    void StartMapIntro();

    std::shared_ptr<const VideoSettings> videoSettings;
    std::shared_ptr<Template> longIntroBlueprint, shortIntroBlueprint;

    PendingAnswers answers{*this};
    UniqueId introCutsceneUniqueId;
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<VideoData> introVideoData;
    OwnedBenchMark filmBenchMark;
    bool isReturningFromMinigame = false;
};

}  // namespace Velmora
