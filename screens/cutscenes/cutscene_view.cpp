#include "screens/cutscenes/cutscene_view.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "screens/cutscenes/cutscene.h"

namespace Velmora {

void CutsceneView::Describe(Description& view) {
    using Self = CutsceneView;
    view.Add<&Self::anchor, &Self::skipButton, &Self::skipButtonPressed>();
}

void CutsceneView::OnCreated() {
    skipButton->Object().SetActive(false);
    skipButton->clicked.Add(this, &CutsceneView::Skip);
    link.Initialize<CutsceneCeremony>(Object(), [this](CutsceneCeremony&) { Play(); });
    Bus().Broadcast(CustceneLoadingTakeOver{});
}

void CutsceneView::Play() {
    if (currentCutscene || !IsOpen()) return;
    const auto ceremony = std::static_pointer_cast<CutsceneCeremony>(link.Ceremony());
    if (!ceremony->blueprint || !ceremony->blueprint->Root().Get<Cutscene>()) {
        DebugTools::LogError("The blueprint of {0} has no cutscene on its root", ceremony->cutsceneId);
        return OnCutsceneComplete();
    }
    skipButton->Object().SetActive(ceremony->showSkipButton);
    currentCutscene = ceremony->blueprint->Instantiate().Get<Cutscene>();
    currentCutscene->StartCutscene(
        ceremony,
        [self = Ref(this)] {
            if (self) self->OnCutsceneComplete();
        },
        anchor);
    link.UnregisterCallback();
}

void CutsceneView::Skip() {
    if (!currentCutscene) return;
    AudioService::Post(skipButtonPressed);
    currentCutscene->SkipCutscene();
}

void CutsceneView::OnCutsceneComplete() {
    // A tap that was meant for the button to skip mustn't meet what comes into its place. The HUD fades in meanwhile.
    if (skipButton->Object().IsActive()) ScheduleUiInputPause::Schedule(UiInputPauseDuration::OneSecond);
    link.CompleteAndUnregisterCeremony();
    Close();
}

// Taken away in mid-play, it leaves neither a camera nor a waiting queue behind. The cutscene still ends as if it had
// been skipped: the city's music and its first events wait for the flight.
void CutsceneView::DestroyView() {
    if (currentCutscene) currentCutscene->SkipCutscene();
    link.CompleteAndUnregisterCeremony();
}

}  // namespace Velmora
