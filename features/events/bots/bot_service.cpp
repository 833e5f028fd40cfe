/*
 * Collects settings and saved records when gameplay loads, hands them to the registered providers,
 * and lets these update their bots while updating is allowed. Three separate answers fill the
 * settings, and the providers get them together once the last is in. A provider that registers
 * later receives settings and deletions at once, but its record only with a load response that
 * contains it.
 */
#include "features/events/bots/bot_service.h"

#include "core/ids/consts_filter.h"
#include "features/events/bots/bot_app_save.h"
#include "messages/game_session.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/events/bot_modules.h"

namespace Velmora {

namespace {

// All three answers have the same shape; a type for each lets the right handler receive it.
struct GameSettingsEntities : GameEntityByIdResponse {};
struct BehaviourEntities : GameEntityByIdResponse {};
struct GlobalSettingsEntities : GameEntityByIdResponse {};

template <class M>
std::shared_ptr<const M> FirstModule(const GameEntityByIdResponse& response) {
    for (const GameEntityPtr& entity : response.content) {
        // Shares ownership of the entity while pointing at its module, so the module stays valid
        // for as long as the result is held.
        if (const M* module = entity->GetModule<M>()) return {entity, module};
    }
    return nullptr;
}

}  // namespace

void BotService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    // A race may be joined while the game loads, and nothing is saved then.
    On<GameLoadingFinishedNotice>([this] { BuildAndSendSaves(); });
    OnLoadResponse(&BotService::OnRecordsLoaded);
    On<GameLoadingGameplayNotice>(&BotService::OnGameplayNotice);
    // The bots stand still from here until the next gameplay notice.
    OnAny<GameLoadingNeedRestart, ChangeGameSession>([this] { allowToUpdateProviders = false; });

    On<GameSettingsEntities>([this](const GameSettingsEntities& response) {
        settings.leaderboards = FirstModule<LeaderboardBotSettingModule>(response);
        OnSettingsArrived();
    });
    On<BehaviourEntities>([this](const BehaviourEntities& response) {
        settings.entities = response.content;
        OnSettingsArrived();
    });
    On<GlobalSettingsEntities>([this](const GlobalSettingsEntities& response) {
        settings.global = FirstModule<BotSettingsModule>(response);
        OnSettingsArrived();
    });
    On<DeleteBotSaveData>([this](const DeleteBotSaveData& deletion) {
        deletions.push_back(deletion.configuration);
        for (auto& provider : GetAllValidProviders()) provider.OnDeleteBotSaveData(deletion.configuration);
    });
}

void BotService::OnGameplayNotice() {
    constexpr auto Fully = TagMatchResultType::MatchFull;
    TaskLoadingMessage::SendStatusUpdate<BotService>(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities<GameSettingsEntities>({ConstsFilter::GameSettings}, Fully));
    Send(RequestEntities<BehaviourEntities>({ConstsFilter::BotBehaviour, ConstsFilter::BotSelection}, Fully));
    Send(RequestEntities<GlobalSettingsEntities>({UniqueId(BOT_SETTINGS_UNIQUE_ID)}, Fully));
    awaitedSettings = 3;
    SendRequestForLoading();
    allowToUpdateProviders = true;
}

void BotService::OnSettingsArrived() {
    // Counting from 3, the first two answers stop here at 2 and 1, and the third goes on at 0, in
    // whatever order they arrive.
    if (--awaitedSettings > 0) return;
    for (auto& provider : GetAllValidProviders()) provider.AssignSettings(settings);
    TaskLoadingMessage::SendStatusUpdate<BotService>(LoadingTrackingStatus::Finished);
}

void BotService::OnRegister(BotServiceProvider& provider) {
    provider.AssignSettings(settings);
    for (const auto& deletion : deletions) provider.OnDeleteBotSaveData(deletion);
}

void BotService::OnRecordsLoaded(const LoadDataResponse& response) {
    for (const auto& record : response.GetAll<BotAppSave>()) {
        const std::string name = record->Filename();
        // One that is in use already knows more than the save does.
        records.try_emplace(name, record->Size() > BotAppSave::MAX_SAVE_SIZE
                                      ? NewSave<BotAppSave>(name)
                                      : std::make_shared<BotAppSave>(*record));
        // A provider that already holds a save is passed over, so a repeated load doesn't replace
        // its state or restart its random numbers.
        for (auto& provider : GetAllValidProviders()) {
            if (!provider.HasSave() && provider.SaveName() == name) provider.AssignSave(records.at(name));
        }
    }
}

void BotService::OnUpdate() {
    if (!allowToUpdateProviders) return;
    for (auto& provider : GetAllValidProviders()) provider.UpdateBots(MAX_BOT_UPDATE);
}

}  // namespace Velmora
