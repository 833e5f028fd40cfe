/*
 * Shows the current mission with its objectives, rewards and giver, and leads from there to a
 * skip, a goal or the claim. Initialize asks for the missions, the characters and the player, and
 * UpdateMissionUI builds the rows once the answers are there. A skip runs from the row's question
 * through Skip and a withdrawal to OnSkipPaid, with transactionMissionItem marking the payment
 * under way. A claim passes the mission to MissionCompleteComponent, which then closes the view
 * itself; while either is running, CanLeave keeps the player here.
 */
#include "screens/missions/mission_view.h"

#include "art/doll/doll.h"
#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/stage_image.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/missions/mission_complete_component.h"
#include "screens/missions/mission_givers.h"
#include "screens/missions/mission_list_item.h"
#include "screens/missions/way_to_goal.h"
#include "screens/rewards/reward_component.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/narrative_peep_story_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/price_look.h"
#include "ui/frames/view_frame.h"
#include "ui/libraries/sprite_library.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr std::string_view IconLibraries[] = {
    SpriteLibraryConsts::Objectives, SpriteLibraryConsts::BuildingType, SpriteLibraryConsts::PropertyBanner,
    SpriteLibraryConsts::Needs, SpriteLibraryConsts::Reward};

UniqueId MenuId() {
    return UniqueId::Create<Tags::NarrativeMissionMenu>();
}

// A mission with its reward waiting goes before one in progress; the result is null if both lists
// are empty.
GameEntityPtr CurrentMission(const MissionLists& missions) {
    for (const MissionStatus status : {MissionStatus::PendingReward, MissionStatus::InProgress}) {
        if (!missions[status].empty()) return missions[status].front();
    }
    return nullptr;
}

}  // namespace

void MissionView::Describe(Description& view) {
    using Self = MissionView;
    view.Add<&Self::frame, &Self::missionTitleText, &Self::missionProgressionText, &Self::continueText,
             &Self::currencyHud, &Self::missionCompleteComponent, &Self::rewardsGroup, &Self::continueButton,
             &Self::objectiveList, &Self::objectiveItemTemplate, &Self::giver>();
}

void MissionView::SetupCommunicatorCallback() {
    On(&MissionView::OnSkipPaid);
    On<GetCeremonyQueueResponse>(
        [this](const auto& answer) { currencyHud->SetCeremonyQueue(answer.ceremonyQueue); });
    // The claim itself starts the next mission, which must not replace the screen of the claim.
    On<NewMissionsActivated>([this] {
        if (mission && !IsCompleting() &&
            !ViewManager::Instance().IsViewActive(View::CardPackOpeningPreloadView))
            UpdateMissionUI();
    });
}

void MissionView::OnCreated() {
    continueButton->clicked.Add(this, &MissionView::Continue);
    frame->closeButton->clicked.Add(this, &MissionView::Leave);
    // The rows and the libraries may be ready in either order: this callback serves rows that
    // already exist, and ShowObjectives serves those built later.
    libraryHandler.Init(Object(), [this] { InitObjectiveSprites(); });
    libraryHandler.Load(IconLibraries);
    Send(GetCeremonyQueueRequest{});
}

void MissionView::Initialize(ViewActionComplete onInitializationComplete) {
    answers.Ask(GetNarrativeMissionsRequest{}, [this](const auto& answer) { missions = answer.missions; });
    characters.Ask(answers);
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { playerProxy = answer.playerProxy; });
    answers.WhenAllAnswered([this, onInitializationComplete] {
        UpdateMissionUI();
        frame->PlayIn();
        onInitializationComplete();
    });
}

void MissionView::UpdateMissionUI() {
    // The list is emptied first, so it doesn't hold destroyed rows and the new ones are numbered
    // from 0 again.
    for (const Ref<MissionListItem>& row : std::exchange(objectiveItems, {})) row->Object().Destroy();
    mission = missions ? CurrentMission(*missions) : nullptr;
    GameActionMessage::Broadcast<Tags::Open>(Communicator(), {MenuId()});
    if (!mission) {
        rewardsGroup->Initialize({});
        return DebugTools::LogError(
            "Mission status is considered unavailable. Check if active MissionProvider exists");
    }
    std::size_t count = 0;
    for (const MissionStatus status : MissionLists::Statuses) count += (*missions)[status].size();
    // The current mission counts as the one after those completed: with 3 of 8 done the numbers
    // are 4 and 8.
    missionProgressionText->Localize(
        {std::to_string((*missions)[MissionStatus::Completed].size() + 1), std::to_string(count)});
    missionTitleText->LocalizeKey(mission->Require<InfoModule>().Name());
    rewardsGroup->Initialize(mission->Require<RewardModule>().Rewards());
    ShowObjectives();
    ShowGiver();
}

void MissionView::ShowGiver() {
    const std::string doll = "Dolls/" + MissionGivers::DollOf(*mission);
    if (giver->Stage())
        giver->Stage()->GetBelow<Doll>()->SetLook(Application::Current().Get<Assets>().Get<DollLook>(doll));
}

void MissionView::ShowObjectives() {
    for (MissionObjective* objective : mission->Require<MissionObjectiveModule>().Objectives()) {
        const Ref<MissionListItem> row = &Instantiate(*objectiveItemTemplate, objectiveList.TryGet());
        row->Object().SetActive(true);
        // The player may answer the confirmation after the view has gone, so self is checked
        // first, and Skip checks the row.
        row->Initialize({mission, objective}, [self = Ref(this), row] {
            if (self) self->Skip(row);
        });
        // The price counts as affordable while nothing is missing: with 30 in the wallet and a
        // price of 50, 20 are missing and the answer is false.
        PriceLook::Follow(row->SkipButton().Object(), [this, price = objective->skipCost] {
            return playerProxy->WalletLocked().MissingFor({CurrencyType::HardCurrency, price}) == 0;
        });
        // The size before the row is added is its index, 0 for the first.
        row->SetInfoButtonIdentification(static_cast<int>(objectiveItems.size()));
        objectiveItems.push_back(row);
    }
    if (libraryHandler.AreLibrariesAvailable()) InitObjectiveSprites();
}

void MissionView::InitObjectiveSprites() {
    for (const Ref<MissionListItem>& row : objectiveItems) row->InitializeSprite(libraryHandler);
}

// A skip can make the mission claimable while it is shown.
void MissionView::OnUpdate() {
    const bool isClaimable = IsClaimable();
    // The text and the close button are touched only when the state changes, not on each update.
    if (std::exchange(showsClaim, isClaimable) == isClaimable) return;
    continueText->LocalizeKey(isClaimable ? "STORY_MISSION_VIEW_CLAIM" : "STORY_MISSION_VIEW_CONTINUE");
    frame->closeButton->Object().SetActive(!isClaimable);
}

bool MissionView::IsClaimable() const {
    // The mission is taken from these lists, so one that is set means that they are there too.
    return mission && std::ranges::count((*missions)[MissionStatus::PendingReward], mission) > 0;
}

bool MissionView::IsCompleting() const {
    // The claim screen activates itself in its Initialize, so its object must be inactive until
    // then.
    return missionCompleteComponent->Object().IsActiveSelf();
}

void MissionView::Skip(Ref<MissionListItem> row) {
    // Checked here because the objective may have been met while the question was open. One
    // payment runs at a time, as there is only one transactionMissionItem.
    if (!row || transactionMissionItem || row->Objective().IsSatisfied() || row->Objective().IsSkipped())
        return;
    const std::uint64_t cost = row->Objective().skipCost;
    const std::uint64_t missing = playerProxy->WalletLocked().MissingFor({CurrencyType::HardCurrency, cost});
    if (missing > 0)
        return Send(NotEnoughCurrencyPopupRequest{.currencyType = CurrencyType::HardCurrency,
                                                  .missing = missing,
                                                  .origin = ShopOrigin::Missions,
                                                  .visitedFrom = "MissionView"});
    // Must be set before the request: the answer can come within the synchronous call, and
    // OnSkipPaid needs the row.
    transactionMissionItem = row;
    Send(Synchronous(
        TransactionRequest{.transaction = {TransactionTypes::Withdrawal, cost, CurrencyType::HardCurrency}}));
}

void MissionView::OnSkipPaid(const TransactionResponse& response) {
    // Cleared whatever the outcome, so the view can be left again. A response that finds no
    // waiting row isn't for a skip and is ignored.
    const Ref<MissionListItem> row = std::exchange(transactionMissionItem, nullptr);
    if (!row) return;
    if (response.status != TransactionStatus::Succeeded)
        return DebugTools::LogError(
            "Transaction failed to skip mission, this should never happen (we pre-validate)");
    // The objective has to be skipped before the save is requested, or the payment could be saved
    // without it.
    row->Objective().Skip();
    GameActionMessage::Broadcast<Tags::ObjectiveComplete>(Communicator(), {mission->ContentId()});
    Send(InvokeMissionSaveDirect{});
    currencyHud->IncrementDisplayedCurrencies();
    row->Flip();
}

void MissionView::Continue() {
    // Also stops a claim while a skip is being paid or after a claim has begun.
    if (!CanLeave()) return;
    if (IsClaimable()) return Claim();
    Leave();
    LookAtGoal();
}

bool MissionView::CanLeave() const {
    return IsOpen() && !IsCompleting() && !transactionMissionItem;
}

void MissionView::Leave() {
    if (!CanLeave()) return;
    Send(CloseMissionView{});
    GameActionMessage::Broadcast<Tags::Close>(Communicator(), {MenuId()});
}

void MissionView::LookAtGoal() {
    if (!mission) return;
    for (const MissionObjective* objective : mission->Require<MissionObjectiveModule>().Objectives()) {
        if (objective->IsSatisfied() || objective->IsSkipped()) continue;
        // An open objective without a way is passed over for the next one that has one.
        if (const auto lead = WayToGoal(*objective)) return lead();
    }
}

void MissionView::Claim() {
    MissionCompleteData data{.mission = mission,
                             .missionTitleKey = mission->Require<InfoModule>().Name(),
                             .missionCompleteKey = mission->Require<MissionInfoModule>().Info().completedKey};
    data.characterId = MissionGivers::CitizenOf(*mission);
    if (!data.characterId.IsEmpty()) data.characterNameLoc = characters.NameKey(data.characterId);
    const auto* story = mission->GetModule<NarrativePeepStoryModule>();
    // CitizenOf may also have named a city's host, for whom there is no reward text here, so the
    // mission's completedKey then stays.
    if (const MissionRewardPeepInfo* citizen = story ? story->TryGetMissionRewardPeepInfo() : nullptr)
        data.missionCompleteKey = citizen->rewardLoc;
    frame->PlayOut();
    // Makes way for the reward sequence, which brings counters of its own.
    currencyHud->Object().SetActive(false);
    missionCompleteComponent->Initialize(std::move(data), playerProxy->WalletLocked());
}

void MissionView::DestroyView() {
    // Without this a claim made just before the view goes would end before its rewards are
    // granted.
    missionCompleteComponent->CutShort();
}

void MissionView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the key doesn't close the view; it asks to close the app instead.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    if (IsCompleting()) return missionCompleteComponent->ClaimRewards();
    IsClaimable() ? Continue() : Leave();
}

}  // namespace Velmora
