/*
 * Runs the cards shown before and after an episode. The shared base hides the host, speech bubble
 * and logo in OnCreated, fills in texts by episode id, fetches the city's logo and brings the host
 * in, while each subclass decides what Continue does. The intro asks for the current episode as
 * soon as it is created and animates in TransitionIn regardless of the answer. The outro gets its
 * episode from the ceremony link and starts its animation only when the logo has arrived. In both,
 * the continue button stays locked until there is something to continue to or a way out is needed.
 */
#include "screens/missions/narrative_views.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/text/upper_case.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/city_levels.h"
#include "messages/input_blocking.h"
#include "messages/narrative.h"
#include "messages/navigation.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// Added to the host's resting x, not used as a position itself: a host resting at 200 starts from
// -800.
constexpr float OFF_SCREEN_POSITION = -1000;

Tween SlideTo(const Ref<UiRect>& rect, const Vector2& position, float seconds) {
    return GetTweens().To(rect, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition, position, seconds);
}

// Always ends at full scale, so it only shows as a pop if the object was scaled to 0 beforehand.
// OutBack overshoots slightly before it settles.
Tween PopUp(SceneObject& object, float seconds) {
    return ScaleTo(object, Vector3(1), seconds).SetEase(Ease::OutBack);
}

}  // namespace

void NarrativeCardView::Describe(Description& view) {
    using Self = NarrativeCardView;
    view.Add<&Self::continueButton, &Self::narrativeTitle, &Self::narrativeDescription, &Self::narrativeLogo,
             &Self::characterTransform, &Self::speechBubble>();
}

void NarrativeCardView::OnCreated() {
    // Locked until LoadCityLogo has its city answer, or until the intro finds that there is no
    // episode.
    continueButton->SetInteractable(false);
    continueButton->clicked.Add(this, [this] {
        // Locking before Continue keeps a second click from running it again while the view is on
        // its way out.
        continueButton->SetInteractable(false);
        Continue();
    });
    // Has to be read before the next line moves the host away, as BringInCharacter slides back to
    // this position.
    characterRestPosition = characterTransform->AnchoredPosition();
    characterTransform->SetAnchoredPosition(characterRestPosition + Vector2(OFF_SCREEN_POSITION, 0));
    speechBubble->GetTransform().SetLocalScale(Vector3(0));
    narrativeLogo->SetEnabled(false);
}

// Outside a tutorial the back button acts as a click on continue, so it is just as locked while
// that button is.
void NarrativeCardView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning)
        UIMessageUtils::SendCloseAppRequest();
    else if (continueButton->Interactable())
        continueButton->Click();
}

// Builds both text keys from the upper-cased id: an episode "abc" with the suffix "_DESC" gives
// ABC_NAME and ABC_DESC.
void NarrativeCardView::ShowEpisode(const UniqueId& episode, std::string_view descriptionSuffix) {
    const std::string prefix = ToUpperAscii(episode.RawValue());
    narrativeTitle->LocalizeKey(prefix + "_NAME");
    narrativeDescription->LocalizeKey(prefix + std::string(descriptionSuffix));
}

// Two waits follow one another: the city's answer, which unlocks the continue button, and then the
// library, which supplies the sprite. The player can thus go on without waiting for the picture;
// onShown runs only once the logo is visible, and may be empty.
void NarrativeCardView::LoadCityLogo(std::function<void()> onShown) {
    answers.Ask(CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity},
                [this, onShown](const CityLevelAndWealthResponse& city) {
                    auto& library = Object().Add<FeatureUnlockAssetLibraryInstance>();
                    // Set before SetUniqueId, so that the callback is in place whenever that call
                    // leads to an assignment.
                    library.onAssetAssigned = [this, &library, onShown,
                                               id = UniqueId(city.cityId).AddTag(Tags::CityInfo)] {
                        narrativeLogo->SetSprite(library.GetLibraryElement(id).featureSprite);
                        narrativeLogo->SetEnabled(true);
                        if (onShown) onShown();
                    };
                    library.SetUniqueId(UniqueId(FeatureUnlockAssetLibraryConsts::City));
                    continueButton->SetInteractable(true);
                });
}

void NarrativeCardView::BringInCharacter() {
    // Appended, not joined: the bubble opens only after the host has arrived, one second in all at
    // 0.5 each.
    GetTweens()
        .NewSequence(this)
        .Append(SlideTo(characterTransform, characterRestPosition, TWEEN_DURATION))
        .Append(PopUp(*speechBubble, TWEEN_DURATION));
}

void NarrativeIntroView::Describe(Description& view) {
    using Self = NarrativeIntroView;
    NarrativeCardView::Describe(view);
    view.Add<&Self::partCount, &Self::tapToContinueText, &Self::tapToContinueLoopDuration,
             &Self::tapToContinue>();
}

void NarrativeIntroView::OnCreated() {
    NarrativeCardView::OnCreated();
    tapToContinueText->SetOpacity(0);
    answers.Ask(GetNarrativeMissionProxyRequest{}, [this](const GetNarrativeMissionProxyResponse& answer) {
        const Ref<INarrativeMissionProxy>& episode = answer.narrativeMissionProxy;
        // Kept for Continue, which has no access to this answer and must choose between closing
        // and opening the mission.
        hasEpisode = static_cast<bool>(episode);
        if (!hasEpisode) {
            DebugTools::LogError("No narrative mission service currently exists.");
            return continueButton->SetInteractable(true);  // as the way out
        }
        ShowEpisode(episode->NarrativeOwnerUniqueId(), "_DESC");
        // The part being played is the one after those completed: with 2 of 5 done, the text gets
        // 3 and 5.
        partCount->Localize({std::to_string(episode->NumCompletedMissions() + 1),
                             std::to_string(episode->NumTotalMissions())});
        LoadCityLogo({});
        Broadcast(NarrativeIntroViewed{.introViewed = episode->NarrativeOwnerUniqueId()});
    });
}

void NarrativeIntroView::TransitionIn() {
    // A second tap on the last words of a story mustn't close it unread.
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
    BringInCharacter();
    const auto opacity = [](LocalizedText& text) { return text.GetColor().a; };
    // Pulses between 0, set in OnCreated, and 1. The duration is for one direction, so at the
    // default of 2 a full pulse takes four seconds.
    GetTweens()
        .To(tapToContinueText, opacity, &LocalizedText::SetOpacity, 1.0f, tapToContinueLoopDuration)
        .SetLoops(Endless, LoopKind::BackAndForth);
    GameActionMessage::Broadcast<Tags::Open>(Communicator(), {UniqueId::Create<Tags::NarrativeIntroMenu>()});
}

void NarrativeIntroView::Continue() {
    // Without an episode there is no mission to open, so the button only closes, with neither the
    // sound nor the tap message.
    if (!hasEpisode) return Send(CloseMissionView{});
    AudioService::Post(tapToContinue);
    GameActionMessage::Broadcast<Tags::Tap>(Communicator(), {UniqueId::Create<Tags::NarrativeIntroMenu>()});
    Broadcast(OpenMissionView{});
}

void NarrativeOutroCeremonyView::Describe(Description& view) {
    using Self = NarrativeOutroCeremonyView;
    NarrativeCardView::Describe(view);
    view.Add<&Self::narrativeLogocontainerTransform, &Self::completedText,
             &Self::centralLogoApparitionDuration>();
}

void NarrativeOutroCeremonyView::OnCreated() {
    NarrativeCardView::OnCreated();
    // Animate scales these three back up; until then they take no visible space.
    for (SceneObject* part :
         {&narrativeLogocontainerTransform->Object(), completedText.TryGet(), &continueButton->Object()})
        part->GetTransform().SetLocalScale(Vector3(0));
}

void NarrativeOutroCeremonyView::TransitionIn() {
    link.Initialize<NarrativeOutroCeremony>(Object(), [this](const NarrativeOutroCeremony& outro) {
        // Nothing can be shown without an episode, so the card leaves at once through the same
        // exit as a click.
        if (outro.narrativeEntities.empty()) {
            DebugTools::LogError("The outro names no episode");
            return Continue();
        }
        ShowEpisode(outro.narrativeEntities.front()->ContentId(), "_OUTRO_DESC");
        // Animate waits for the logo, since the logo's container is the first thing to pop up.
        LoadCityLogo([this] { Animate(); });
        link.UnregisterCallback();
    });
}

// Shows the logo large moment first: it pops up at its anchor in 1.5 seconds by default and then
// slides to its layout position in 0.5. The title, button and host start at the same time as the
// logo, outside its sequence.
void NarrativeOutroCeremonyView::Animate() {
    const Ref<UiRect>& logo = narrativeLogocontainerTransform;
    // Read before the logo is moved to the anchor, or the slide would have no place to return to.
    const Vector2 restPosition = logo->AnchoredPosition();
    logo->SetAnchoredPosition({0, 0});
    GetTweens()
        .NewSequence(this)
        .Append(PopUp(logo->Object(), centralLogoApparitionDuration))
        .Append(SlideTo(logo, restPosition, TWEEN_DURATION));
    PopUp(*completedText, centralLogoApparitionDuration);
    PopUp(continueButton->Object(), TWEEN_DURATION);
    BringInCharacter();
}

void NarrativeOutroCeremonyView::Continue() {
    Send(NarrativeOutroCeremonyViewExit{});
    Close();
}

void NarrativeOutroCeremonyView::TransitionOut(ViewActionComplete onOutComplete) {
    // Done here rather than in Continue, so the ceremony is completed whenever the view
    // transitions out, whatever started it.
    link.CompleteAndUnregisterCeremony();
    NarrativeCardView::TransitionOut(std::move(onOutComplete));
}

}  // namespace Velmora
