/*
 * Shows one wish, open or met, and turns the player's answer into messages. SetViewData stores the
 * wish and sends requests; the answer with the city's level leads to SetUp, which fills the view
 * and makes it Shown. From then on the phase decides what is allowed: Accept, Decline, Claim and a
 * tap beside the dialogue work only while it is Shown. A claim goes on through Flying and Granting
 * to Closed, so that neither a second click nor the closing of the view can grant twice.
 */
#include "features/citizens/wishes/peep_thought_dialogue_view.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "core/ui/ui_fader.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "features/citizens/wishes/peep_thought_messages.h"
#include "messages/city_levels.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/need_shortcut.h"
#include "messages/player.h"
#include "messages/world.h"
#include "screens/missions/mission_reward_animation_sequence.h"
#include "screens/rewards/reward_claim.h"
#include "services/audio/audio_service.h"
#include "simulation/city/simulation_building.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/rewards/scalable_reward_module.h"
#include "ui/frames/close_beside.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

// A shop is told from a home by its usage: whatever doesn't consume counts as a supplier, provided
// the need is on its list. A world building without a simulated one below it supplies nothing.
static bool Supplies(const WorldBuildingInstance& building, const UniqueId& needId) {
    const Ref<SimulationBuilding> shop = building.LayerBelow();
    return shop && shop->BuildingNeedUsage() != NeedUsage::Consume &&
           std::ranges::count(shop->Needs(), needId, &SimulationNeed::GetUniqueId) > 0;
}

void PeepThoughtDialogueView::SetupCommunicatorCallback() {
    On(&PeepThoughtDialogueView::SetUp);
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        // The ceremony gets the locked wallet here, which is why SetViewData asks for the player's
        // proxy when the wish is met.
        peepThoughtRewardCeremony->Initialize(response.playerProxy->WalletLocked());
    });
    On<GetWorldBuildingInstanceResponse>(
        [this](const GetWorldBuildingInstanceResponse& response) { building = response.buildingInstance; });
    // The shop that first wished for customers may have moved away since.
    On<GetWorldPropertyInstanceResponse>([this](const GetWorldPropertyInstanceResponse& response) {
        const auto& neighbours = response.propertyInstance->Buildings();
        const auto shop =
            std::ranges::find_if(neighbours, [this](const Ref<WorldBuildingInstance>& neighbour) {
                return Supplies(*neighbour, wish.peepThoughtData->needAffected->data->NeedUniqueIdT());
            });
        // Without a match building stays as it was. If that is empty, Accept opens the build menu
        // instead of the need's shortcut.
        if (shop != neighbours.end()) building = *shop;
    });
}

void PeepThoughtDialogueView::OnCreated() {
    acceptButton->clicked.Add(this, &PeepThoughtDialogueView::Accept);
    declineButton->clicked.Add(this, &PeepThoughtDialogueView::Decline);
    claimRewardButton->clicked.Add(this, &PeepThoughtDialogueView::Claim);
    // The end of the animation is what starts the grant; Claim itself only starts the flight.
    peepThoughtRewardCeremony->ceremonyComplete = [this] { Grant(); };
    claim = &Object().Add<RewardClaim>();
}

void PeepThoughtDialogueView::SetViewData(const PeepThoughtDialogueViewData& data) {
    wish = data;
    peepThoughtRewardCeremony->Object().SetActive(data.isSatisfied);
    // A home's wish names its building, so that is looked up directly. A shop's wish names only
    // its lot, whose buildings are then searched for a supplier. An upgrade has neither a home nor
    // a need and asks for nothing here.
    if (const auto& home = data.peepThoughtData->building)
        Send(GetWorldBuildingInstanceRequest{.buildingEntity = home->Entity()});
    else if (data.peepThoughtData->needAffected)
        Send(GetWorldPropertyInstanceRequest{.propertyEntity = data.peepThoughtData->lot});
    if (data.isSatisfied) Send(PlayerProxyRequest{});
    Send(CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity});
}

// Runs when the city's level is known, because the rewards are scaled by it. Until then the phase
// is Loading and clicks have no effect.
void PeepThoughtDialogueView::SetUp(const CityLevelAndWealthResponse& city) {
    const BasePeepThoughtData& data = *wish.peepThoughtData;
    for (SceneObject* part : {&acceptButton->Object(), &declineButton->Object(), &*objectiveComponent})
        part->SetActive(!wish.isSatisfied);
    for (SceneObject* part :
         {&claimRewardButton->Object(), &rewardComponent->Object(), &*metObjectiveComponent})
        part->SetActive(wish.isSatisfied);
    if (wish.isSatisfied) {
        // The rewards generated here stay in the module, and Grant takes them from there. The
        // player thus gets what was shown, as long as nothing generates them anew in between.
        const std::vector<Reward> rewards = data.scalableRewardModule->GenerateRewards(city.level);
        rewardComponent->Initialize(rewards);
        // The ceremony takes the summed rewards together with the anchors of the reward component,
        // so that component has to be initialized first.
        peepThoughtRewardCeremony->InitializeRewards(SumRewards(rewards),
                                                     rewardComponent->GetAnimationAnchors());
    }
    // Both texts get the same objective, though only one of their components is active, depending
    // on whether the wish is met.
    for (const auto& text : {peepThoughtObjectiveTxt, metObjectiveTxt})
        text->LocalizeKeyWithParameters(data.peepThoughtObjectiveKey, data.peepThoughtObjectiveArgs);
    objectiveIcon->SetSprite(wish.objectiveIcon);
    characterNameTxt->LocalizeKey(data.characterNameLoc);
    characterFlavorTxt->LocalizeKey(wish.isSatisfied ? data.rewardFlavorLoc : data.peepThoughtFlavorLoc);
    peepThoughtCharacterInstance->SetUniqueId(data.characterVisualId);
    phase = Phase::Shown;
    Object().Get<ViewFrame>()->PlayIn();
}

void PeepThoughtDialogueView::Accept() {
    if (phase != Phase::Shown) return;
    AudioService::Post(accept);
    const BasePeepThoughtData& data = *wish.peepThoughtData;
    const bool isForLot = data.key.kind == PeepThoughtKind::PropertyUpgrade;
    // An upgrade that is possible now leads to the lot itself; otherwise the player is sent to the
    // auction house to win the card for it.
    if (isForLot && CanBeUpgraded(*data.lot)) {
        // The card was won when there was no money for the upgrade, which is bought among the player's lots.
        Leave();
        Send(PropertyInventoryViewEnter{.property = data.lot->ContentId()});
    } else if (isForLot) {
        // The phase is set directly instead of through Leave, so no close message is sent, yet
        // further clicks are ignored.
        phase = Phase::Closed;
        Send(AuctionHouseViewEnter{});
    } else if (building) {
        phase = Phase::Closed;
        NeedShortcutViewEnter enter;
        enter.Set({building->Entity(), &building->Object(), data.needAffected,
                   NeedShortcutEnterSource::FromPeepThoughtsView});
        Broadcast(std::move(enter));
    } else {
        Leave();
        Send(BuildMenuViewEnter{});
    }
}

void PeepThoughtDialogueView::Decline() {
    if (phase != Phase::Shown) return;
    Send(DeclinePeepThought{.key = wish.peepThoughtData->key});
    Leave();
}

void PeepThoughtDialogueView::Claim() {
    if (phase != Phase::Shown) return;
    // The phase changes before anything else, so a second click during the flight stops at the
    // check above.
    phase = Phase::Flying;
    // Wishes aren't saved: who quits during the flight would come back to neither the reward nor its wish.
    claim->Begin();
    AudioService::Post(claimReward);
    claimRewardButton->SetInteractable(false);
    claimButtonUIFader->PlayFadeOutTween();
    peepThoughtRewardCeremony->StartRewardCeremony();
}

void PeepThoughtDialogueView::Grant() {
    // Both the end of the ceremony and DestroyView come here. The first call moves on to Granting,
    // so the second returns at once; a view that is destroyed without a claim is not in Flying and
    // grants nothing.
    if (phase != Phase::Flying) return;
    phase = Phase::Granting;
    const ScalableRewardModule& reward = *wish.peepThoughtData->scalableRewardModule;
    // The claim gets the rewards and two callbacks: one completes the wish by a synchronous
    // message, the other closes the dialogue.
    claim->Grant(
        reward.Owner().ContentId(), reward.GetRewardRequest().Rewards(),
        [this] { Bus().Send(Synchronous(CompletePeepThought{.key = wish.peepThoughtData->key})); },
        [this] { Leave(); });
}

void PeepThoughtDialogueView::Leave() {
    // The exchange lets only the first call through: it finds, say, Shown and sends the message,
    // while the next finds Closed and does nothing. A view that is no longer open sends nothing
    // either.
    if (std::exchange(phase, Phase::Closed) != Phase::Closed && IsOpen()) Send(ClosePeepThoughtDialogue{});
}

// Another screen may take over in the middle of the flight.
void PeepThoughtDialogueView::DestroyView() {
    Grant();
}

// Back acts as a click on the button that is on view, so the phase checks in Claim and Decline
// hold for it too.
void PeepThoughtDialogueView::OnAndroidBackButtonPressed(bool) {
    (wish.isSatisfied ? claimRewardButton : declineButton)->Click();
}

// A tap beside the citizen leaves the wish, or the thanks, for another time.
void PeepThoughtDialogueView::OnClick(PointerEvent& event) {
    // During the flight such a tap is ignored, so it can't cut the claim short.
    if (phase != Phase::Shown || !CloseBeside::IsMeant(event, Object())) return;
    ScheduleUiInputPause::Schedule();
    Leave();
}

void PeepThoughtDialogueView::Describe(Description& view) {
    using Self = PeepThoughtDialogueView;
    view.Add<&Self::peepThoughtCharacterInstance, &Self::characterNameTxt, &Self::characterFlavorTxt,
             &Self::peepThoughtObjectiveTxt, &Self::objectiveComponent, &Self::objectiveIcon,
             &Self::metObjectiveTxt, &Self::metObjectiveComponent, &Self::acceptButton, &Self::declineButton,
             &Self::claimRewardButton, &Self::claimButtonUIFader, &Self::rewardComponent,
             &Self::peepThoughtRewardCeremony, &Self::accept, &Self::claimReward>();
}

}  // namespace Velmora
