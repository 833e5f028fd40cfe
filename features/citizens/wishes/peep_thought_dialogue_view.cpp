#include "features/citizens/wishes/peep_thought_dialogue_view.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "core/ui/ui_fader.h"
#include "engine/animation/movement.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "features/citizens/wishes/peep_thought_messages.h"
#include "messages/city_levels.h"
#include "messages/navigation.h"
#include "messages/need_shortcut.h"
#include "messages/player.h"
#include "messages/world.h"
#include "screens/missions/mission_reward_animation_sequence.h"
#include "services/audio/audio_service.h"
#include "simulation/city/simulation_building.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/rewards/scalable_reward_module.h"
#include "simulation/player/wallet.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

void PeepThoughtDialogueView::SetupCommunicatorCallback() {
    On(&PeepThoughtDialogueView::SetUp);
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        const auto& wallet = response.playerProxy->WalletLocked();
        peepThoughtRewardCeremony->Initialize(wallet.GetCurrencyAmount(CurrencyType::SoftCurrency),
                                              wallet.GetCurrencyAmount(CurrencyType::HardCurrency));
    });
    On(&PeepThoughtDialogueView::OnRewardProcessed);
    On<GetWorldBuildingInstanceResponse>([this](const GetWorldBuildingInstanceResponse& response) {
        if (response.buildingInstance) buildingObject = &response.buildingInstance->Object();
    });
}

void PeepThoughtDialogueView::OnCreated() {
    acceptButton->clicked.Add(this, &PeepThoughtDialogueView::Accept);
    declineButton->clicked.Add(this, &PeepThoughtDialogueView::Decline);
    claimRewardButton->clicked.Add(this, &PeepThoughtDialogueView::Claim);
    peepThoughtRewardCeremony->ceremonyComplete = [this] { Grant(); };
}

void PeepThoughtDialogueView::SetViewData(const PeepThoughtDialogueViewData& data) {
    wish = data;
    peepThoughtRewardCeremony->Object().SetActive(data.isSatisfied);
    if (const auto& home = data.peepThoughtData->building)
        Send(GetWorldBuildingInstanceRequest{.buildingEntity = home->Entity()});
    if (data.isSatisfied) Send(PlayerProxyRequest{});
    Send(CityLevelAndWealthRequest{.cityId = ConstsFilter::CurrentCity});
}

void PeepThoughtDialogueView::SetUp(const CityLevelAndWealthResponse& city) {
    const BasePeepThoughtData& data = *wish.peepThoughtData;
    for (SceneObject* part : {&acceptButton->Object(), &declineButton->Object(), &*objectiveComponent})
        part->SetActive(!wish.isSatisfied);
    for (SceneObject* part : {&claimRewardButton->Object(), &rewardComponent->Object()})
        part->SetActive(wish.isSatisfied);
    if (wish.isSatisfied) {
        const std::vector<Reward> rewards = data.scalableRewardModule->GenerateRewards(city.level);
        rewardComponent->Initialize(rewards);
        peepThoughtRewardCeremony->InitializeRewards(SumRewards(rewards),
                                                     rewardComponent->GetAnimationAnchors());
    }
    peepThoughtObjectiveTxt->LocalizeKeyWithParameters(data.peepThoughtObjectiveKey,
                                                       data.peepThoughtObjectiveArgs);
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
    if (data.key.kind == PeepThoughtKind::PropertyUpgrade) {
        phase = Phase::Closed;
        Send(AuctionHouseViewEnter{});
    } else if (buildingObject) {
        phase = Phase::Closed;
        NeedShortcutViewEnter enter;
        enter.Set({data.building->Entity(), buildingObject, data.needAffected,
                   NeedShortcutEnterSource::FromPeepThoughtsView});
        Broadcast(std::move(enter));
    } else {
        Leave();
    }
}

void PeepThoughtDialogueView::Decline() {
    if (phase != Phase::Shown) return;
    Send(DeclinePeepThought{.key = wish.peepThoughtData->key});
    Leave();
}

void PeepThoughtDialogueView::Claim() {
    if (phase != Phase::Shown) return;
    phase = Phase::Flying;
    AudioService::Post(claimReward);
    claimRewardButton->SetInteractable(false);
    claimButtonUIFader->PlayFadeOutTween();
    peepThoughtRewardCeremony->StartRewardCeremony();
}

void PeepThoughtDialogueView::Grant() {
    if (phase != Phase::Flying) return;
    phase = Phase::Granting;
    int packs = 0;
    const StoreAvailableRewardDirect granted = wish.peepThoughtData->scalableRewardModule->GetRewardRequest();
    for (const Reward& reward : granted.Rewards()) {
        const bool isPack = reward.id.Is(Tags::Pack);
        if (isPack) packs += static_cast<int>(reward.value);
        numRewardsToProcess += isPack ? static_cast<int>(reward.value) : 1;
    }
    MessageCommunicator& communicator = Bus();  // outlives the view
    if (packs > 0) communicator.Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = packs});
    communicator.Send(CompletePeepThought{.key = wish.peepThoughtData->key});
    GetTweens().DelayedCall(this, rewardWaitTimeout, [this] { Leave(); });
}

void PeepThoughtDialogueView::OnRewardProcessed(const RewardProcessedMessage& processed) {
    if (phase != Phase::Granting) return;
    if (processed.source != wish.peepThoughtData->scalableRewardModule->Owner().ContentId()) return;
    if (--numRewardsToProcess == 0) Leave();
}

void PeepThoughtDialogueView::Leave() {
    if (std::exchange(phase, Phase::Closed) != Phase::Closed && IsOpen()) Send(ClosePeepThoughtDialogue{});
}

// Another screen may take over in the middle of the flight.
void PeepThoughtDialogueView::DestroyView() {
    Grant();
}

void PeepThoughtDialogueView::OnAndroidBackButtonPressed(bool) {
    (wish.isSatisfied ? claimRewardButton : declineButton)->Click();
}

void PeepThoughtDialogueView::Describe(Description& view) {
    using Self = PeepThoughtDialogueView;
    view.Add<&Self::peepThoughtCharacterInstance, &Self::characterNameTxt, &Self::characterFlavorTxt,
             &Self::peepThoughtObjectiveTxt, &Self::objectiveComponent, &Self::objectiveIcon,
             &Self::acceptButton, &Self::declineButton, &Self::claimRewardButton, &Self::claimButtonUIFader,
             &Self::rewardComponent, &Self::peepThoughtRewardCeremony, &Self::rewardWaitTimeout,
             &Self::accept, &Self::claimReward>();
}

}  // namespace Velmora
