/*
 * Shows the city's level and the bar of its wealth, and lets the bar run when wealth is gained. An
 * answer to RequestFigures sets the figures at once or starts a run, while a wealth or level
 * update only sets a target and waits in AddTrigger for the flying wealth to land. ContinueBarRun
 * then tweens cityWealth to targetCityWealth, redrawing through ShowFigures, and OnBarRunCompleted
 * reports the end. In a level-up, isLevelingUp holds until the bar is full, then isFullBeforeParty
 * until the ceremony plays, and OnUpdate keeps that ceremony from waiting for a landing that does
 * not come.
 */
#include "screens/hud/city_level_and_wealth_widget.h"

#include "core/ids/consts_filter.h"
#include "core/ids/field_kinds.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/building_selection.h"
#include "messages/ceremonies.h"
#include "messages/flying_props.h"
#include "messages/game_session.h"
#include "messages/input_blocking.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "ui/widgets/animated_call_to_action.h"

namespace Velmora {

namespace {

// How long a level-up waits for flying wealth that may never have set off.
constexpr double FlightPatience = 2.5;

// Exact at both ends, whatever the size of the numbers.
std::uint64_t Between(std::uint64_t from, std::uint64_t to, float share) {
    // The target itself is returned because a double holds whole numbers exactly only up to 2^53.
    if (share >= 1) return to;
    // Taking the smaller from the larger keeps the unsigned difference from wrapping, and a share
    // below zero counts as zero. From 300 to 100 with a share of 0.25, the way is 50 and the
    // result 250.
    const auto way = static_cast<std::uint64_t>(static_cast<double>(std::max(from, to) - std::min(from, to)) *
                                                std::max(share, 0.0f));
    return to > from ? from + way : from - way;
}

bool IsBesideBuildingsPanel() {
    return ViewManager::Instance().IsViewActive(View::ExpandableBuildingSelectionView);
}

}  // namespace

void CityUISettings::Describe(Description& settings) {
    using Self = CityUISettings;
    settings.Add<&Self::cityId, &Self::cityNameIcon>();
}

void CityLevelAndWealthWidget::Describe(Description& widget) {
    using Self = CityLevelAndWealthWidget;
    widget.AddOptional<&Self::highlightGo>();
    widget.Add<&Self::isCeremonyWidget, &Self::button, &Self::openViewAudioEvent, &Self::cityLevelText,
               &Self::cityWealthText, &Self::cityWealthThresholdText, &Self::cityWealthProgressBar,
               &Self::previousCityWealthThresholdPercentage, &Self::cityUISettingsMap,
               &Self::progressBarVFXMinAnchor, &Self::progressBarVFXMaxAnchor, &Self::progressBarVFX,
               &Self::partyCall, &Self::partyText, &Self::gaugeFillEase, &Self::fullBarFillDuration,
               &Self::minimalBarFillDuration>();
}

void CityLevelAndWealthWidget::SetupCommunicatorCallback() {
    On<GetInputBlockerProxyResponse>(
        [this](const GetInputBlockerProxyResponse& response) { inputBlocker = response.proxy; });
    On<GetCeremonyQueueResponse>(
        [this](const GetCeremonyQueueResponse& response) { ceremonyQueue = response.ceremonyQueue; });
    // Handlers without a parameter need the message named here; the others give it by the type of
    // their parameter.
    On<GameSessionOpen>(&CityLevelAndWealthWidget::RequestFigures);
    On(&CityLevelAndWealthWidget::OnFigures);
    On(&CityLevelAndWealthWidget::OnWealthUpdate);
    On(&CityLevelAndWealthWidget::OnLevelUpdate);
    On<WealthFlyingVfxDestinationReached>(&CityLevelAndWealthWidget::OnWealthLanded);
    On<CityLevelUpViewExit>(&CityLevelAndWealthWidget::OnLevelUpViewExit);
    On<AllCeremoniesCompleted>([this] {
        cityLevelText->Object().SetActive(true);
        // With another level-up still queued, a set isLevelingUp stays, so OnFigures goes on
        // refusing answers.
        if (CeremonyQueueServiceProvider::IsToCome(CeremonyType::PlayerLevelUp)) return;
        // The figures were ignored meanwhile.
        if (std::exchange(isLevelingUp, false)) RequestFigures();
    });
}

void CityLevelAndWealthWidget::OnCreated() {
    RemoveHighlight();
    // The level is still the initial 0 here; OnFigures turns the text on once it has a real one.
    cityLevelText->Object().SetActive(false);
    ShowFigures();
    Send(GetInputBlockerProxyRequest{});
    Send(GetCeremonyQueueRequest{});
    button->clicked.Add(this, [this] {
        if (!onClick) return;
        onClick();
        AudioService::Post(openViewAudioEvent);
    });
}

// Beside a building's panel the top bar's buttons are off, but a full bar promises the party there too.
void CityLevelAndWealthWidget::OnClick(PointerEvent&) {
    if (CeremonyQueueServiceProvider::IsToCome(CeremonyType::PlayerLevelUp) && IsBesideBuildingsPanel())
        Broadcast(BuildingSelectionExit{});
}

void CityLevelAndWealthWidget::OnEnabled() {
    RequestFigures();
    // A flag left from before would let a single later event start a run, without its other half.
    animationTrigger = Off;
}

// The level-up's ceremony blocks all touches until it hears of the bar, so it has to hear even when the flight
// got lost or the run ended before the ceremony began.
void CityLevelAndWealthWidget::OnUpdate() {
    // With a building in the hand, for one, a tap leads nowhere.
    const bool callsToParty = isFullBeforeParty && (button->IsInteractable() || IsBesideBuildingsPanel());
    // Acting only on a change keeps the prompt from being started anew in each frame.
    if (partyText->IsActiveSelf() != callsToParty) {
        callsToParty ? partyCall->StartLoopingPrompt() : partyCall->StopPrompt();
        partyText->SetActive(callsToParty);
        cityWealthText->Object().Parent()->SetActive(!callsToParty);
    }
    if (!IsPartyOn() || sequence || isCeremonyWidget) {
        secondsCeremonyWaited = 0;
        return;
    }
    secondsCeremonyWaited += Application::Current().GetClock().DeltaTime();
    // A bar that is already full has nothing left to wait for and goes on at once. Otherwise the
    // ceremony gets FlightPatience seconds for the wealth to land.
    if (!std::exchange(isFullBeforeParty, false)) {
        if (secondsCeremonyWaited < FlightPatience) return;
        DEV_LOG_WARNING(this, "No wealth has landed, and a level-up waits for it");
    }
    secondsCeremonyWaited = 0;
    animationTrigger = Off;
    // With nothing left to run, ContinueBarRun would return without a tween, and the ceremony
    // would not hear of the bar.
    if (cityWealth == targetCityWealth)
        OnBarRunCompleted();
    else
        ContinueBarRun();
}

bool CityLevelAndWealthWidget::IsPartyOn() const {
    // The queue is null until the answer to GetCeremonyQueueRequest has come, which counts as no
    // party.
    const auto ceremony = ceremonyQueue ? ceremonyQueue->ActiveCeremony() : nullptr;
    return ceremony && ceremony->GetCeremonyType() == CeremonyType::PlayerLevelUp;
}

void CityLevelAndWealthWidget::Highlight() {
    if (highlightGo) highlightGo->SetActive(true);
}

void CityLevelAndWealthWidget::RemoveHighlight() {
    if (highlightGo) highlightGo->SetActive(false);
}

void CityLevelAndWealthWidget::RequestFigures() {
    Send(
        CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity, .isCeremonyWidget = isCeremonyWidget});
}

void CityLevelAndWealthWidget::OnFigures(const CityLevelAndWealthResponse& response) {
    if (isLevelingUp || isFullBeforeParty) return;
    for (const auto& [cityId, icon] : cityUISettingsMap) icon->SetActive(cityId == response.cityId);
    cityLevel = response.level;
    cityLevelText->Object().SetActive(true);
    previousCityWealthThreshold = response.wealthAcquiredForCurrentLevel;
    targetCityWealthThreshold = response.wealthRequiredToReachNextLevel;
    // Updates are synchronous and can overtake this answer, as they do whenever a building is placed.
    if (!(animationTrigger & UpdateWealth)) targetCityWealth = response.wealth;
    if (response.showAnimation) {
        // During a run the bar keeps its old scale; the new threshold is taken only when there is
        // none yet.
        if (cityWealthThreshold == 0) cityWealthThreshold = targetCityWealthThreshold;
        ContinueBarRun();
    } else {
        cityWealthThreshold = targetCityWealthThreshold;
        // A run still under way would write its own cityWealth over the one set next.
        sequence.Kill();
        cityWealth = response.wealth;
    }
    ShowFigures();
}

void CityLevelAndWealthWidget::OnWealthUpdate(const CityWealthUpdateMessage& update) {
    // During a level-up the target is the old level's end, and a newer wealth must not replace it.
    if (isLevelingUp) return;
    targetCityWealth = update.wealth;
    // Until the party the bar stays full, and only the number grows. Then the bar asks for all figures.
    if (!isFullBeforeParty) {
        previousCityWealthThreshold = update.wealthAcquiredForCurrentLevel;
        targetCityWealthThreshold = update.wealthRequiredToReachNextLevel;
    }
    AddTrigger(UpdateWealth);
}

// Puts the bar back to the moment before the level-up and aims it at the old level's end, not at
// the wealth now owned. With level 5 reached from 900 of 1000, it shows level 4 and 900, then runs
// to 1000 and is full. The next level's threshold waits in targetCityWealthThreshold until
// OnLevelUpViewExit takes it over.
void CityLevelAndWealthWidget::OnLevelUpdate(const CityLevelUpdateMessage& update) {
    sequence.Kill();
    isLevelingUp = true;
    // If the bar is already full before a party, a second level-up must not raise the level shown,
    // as the first has not been celebrated yet.
    if (!isFullBeforeParty) cityLevel = update.level - 1;
    cityWealth = update.wealthBeforeLevelUp;
    // A ceremony's copy hears of this before it has its figures.
    if (cityWealthThreshold == 0) cityWealthThreshold = update.wealthThreshold;
    cityLevelText->Object().SetActive(true);
    ShowFigures();
    targetCityWealth = update.wealthThreshold;
    targetCityWealthThreshold = update.wealthRequiredToReachNextLevel;
    AddTrigger(UpdateWealth);
}

void CityLevelAndWealthWidget::OnLevelUpViewExit() {
    // With a further level-up queued the bar counts as full again, so OnFigures leaves it alone
    // until that party.
    isFullBeforeParty = CeremonyQueueServiceProvider::IsToCome(CeremonyType::PlayerLevelUp);
    cityWealthThreshold = targetCityWealthThreshold;
    ShowFigures();
    sequence.Complete();
    Unblock();
}

void CityLevelAndWealthWidget::OnWealthLanded() {
    // A ceremony's copy that came after the gain has shown it from the start. Its view waits to hear so.
    if (isCeremonyWidget && animationTrigger == Off && !sequence) return OnBarRunCompleted();
    AddTrigger(FlyingVFXDestinationReached);
}

// Starts the run once both flags are set, in whichever order they come (1 | 2 = 3). Two updates
// before a landing count as one, and the run goes to the later target. The flags are cleared
// before the run, so the next gain needs both again.
void CityLevelAndWealthWidget::AddTrigger(AnimationTrigger flag) {
    animationTrigger |= flag;
    if (animationTrigger != Both) return;
    animationTrigger = Off;
    ContinueBarRun();
}

void CityLevelAndWealthWidget::ContinueBarRun() {
    // The earlier run has to end first, as the new one starts from the cityWealth it leaves
    // behind.
    sequence.Complete();
    const std::uint64_t from = cityWealth, to = targetCityWealth;
    if (from == to) return;

    const double change = static_cast<double>(std::max(from, to) - std::min(from, to));
    // At the highest level the threshold is 0, so the last one passed serves as the measure.
    const std::uint64_t fullBar = IsAtHighestLevel() ? previousCityWealthThreshold : cityWealthThreshold;
    const double share = std::min(1.0, change / static_cast<double>(std::max<std::uint64_t>(fullBar, 1)));
    // With the default durations a gain of 750 on a bar of 1000 takes 1.5 seconds, and one of 250
    // takes 1 second, since 0.5 is below the minimum.
    const float seconds = std::max(minimalBarFillDuration, fullBarFillDuration * static_cast<float>(share));
    // Both ends are copied, because an update may change targetCityWealth while the bar runs.
    const auto step = [this, from, to](float done) {
        cityWealth = Between(from, to, done);
        ShowFigures();
    };
    // A party follows, and nothing may open before it. Any other gain leaves the city to the player.
    const bool blocks = isLevelingUp && IsPartyOn();
    if (blocks && inputBlocker) inputBlocker->Block();
    progressBarVFX->SetActive(true);
    sequence = GetTweens()
                   .To(
                       this, [] { return 0.0f; }, step, 1.0f, seconds)
                   .SetOwner(this)
                   .SetEase(gaugeFillEase)
                   .OnComplete([this] { OnBarRunCompleted(); })
                   .OnKill([this, blocks] {
                       // The value from the run's start decides, so a run that did not block input
                       // does not release it either, even if a party has begun since.
                       if (blocks) Unblock();
                       // The widget may be on its way out when the run ends, and the effect gone
                       // before it.
                       if (progressBarVFX) progressBarVFX->SetActive(false);
                   });
}

void CityLevelAndWealthWidget::OnBarRunCompleted() {
    // A newer target may have come during the run. The bar has then not arrived, and reporting it
    // would let a ceremony go on too early.
    if (cityWealth != targetCityWealth) return;
    // The order matters: a finished level-up first counts as waiting for its party, and the next
    // line takes that back if the party is already playing.
    if (std::exchange(isLevelingUp, false)) isFullBeforeParty = true;
    if (IsPartyOn()) isFullBeforeParty = false;
    Broadcast(Synchronous(CityLevelAndWealthWidgetUpdatedMessage{}));
}

void CityLevelAndWealthWidget::Unblock() {
    if (inputBlocker) inputBlocker->Unblock();
}

// A threshold of 0 means that no further level follows, but only if an earlier one was passed.
// With both at 0 no figures have come yet.
bool CityLevelAndWealthWidget::IsAtHighestLevel() const {
    return cityWealthThreshold == 0 && previousCityWealthThreshold > 0;
}

// The first part of the bar stands for the levels passed, the rest for the current one. With a
// share of 0.3, 1000 passed and a threshold of 3000, a wealth of 500 gives 0.15, 1000 gives 0.3,
// and 2000 gives 0.3 + 0.7 * 0.5 = 0.65.
float CityLevelAndWealthWidget::Fill() const {
    const double wealth = static_cast<double>(cityWealth),
                 passed = static_cast<double>(previousCityWealthThreshold);
    const double share = previousCityWealthThresholdPercentage;
    if (IsAtHighestLevel()) return 1;
    if (wealth <= passed) return passed == 0 ? 0 : static_cast<float>(wealth / passed * share);
    // This also keeps the divisor below positive: here wealth is above what was passed, so a
    // threshold above wealth is above both.
    if (cityWealth >= cityWealthThreshold) return 1;
    return static_cast<float>(share + (1 - share) * (wealth - passed) /
                                          (static_cast<double>(cityWealthThreshold) - passed));
}

void CityLevelAndWealthWidget::ShowFigures() {
    // OnDestroyed completes the run, so its last step can still arrive here when the texts are
    // gone.
    if (IsDestroyed() || !cityWealthText) return;
    cityLevelText->SetText(std::to_string(cityLevel));
    cityWealthText->Localize({std::to_string(cityWealth)});
    cityWealthThresholdText->Localize({std::to_string(cityWealthThreshold)});
    cityWealthThresholdText->Object().SetActive(!IsAtHighestLevel());
    const float fill = Fill();
    cityWealthProgressBar->SetFillAmount(fill);

    Vector3 place = progressBarVFX->GetTransform().LocalPosition();
    // The effect sits at the bar's moving end: with anchors at -100 and 100, a fill of 0.65 puts
    // it at 30.
    place.x = std::lerp(progressBarVFXMinAnchor->GetTransform().LocalPosition().x,
                        progressBarVFXMaxAnchor->GetTransform().LocalPosition().x, fill);
    progressBarVFX->GetTransform().SetLocalPosition(place);
}

}  // namespace Velmora
