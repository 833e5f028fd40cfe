/*
 * Drives a provider through Init, Idle and Update, and ties its random numbers to a saved seed. A
 * matching settings entity ends Init, a due cycle leads from Idle to Update, and the last bot
 * leads back. Bots declared in the meantime wait in a second queue until the provider is idle, so
 * a running cycle works on a fixed list.
 */
#include "features/events/bots/bot_app_save.h"
#include "features/events/bots/bot_service.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

double BotServiceProvider::Now() {
    return Application::Current().GetClock().RealTime();
}

std::int32_t BotServiceProvider::GenerateSeed() {
    constexpr double Half = 2147483648.0;
    // A draw of 0.5 gives 0. A draw of 1 would give 2147483648, one more than the type can hold,
    // so the upper end is cut to 2147483647.
    return static_cast<std::int32_t>(std::min((SharedRandom().NextDouble() * 2 - 1) * Half, Half - 1));
}

Random& BotServiceProvider::GetRandom() {
    if (!random) random.emplace(randomSeed = GenerateSeed());
    return *random;
}

void BotServiceProvider::AssignSettings(const BotSettings& newSettings) {
    settings = newSettings;
    for (const GameEntityPtr& entity : settings.entities) {
        if (!entity->ContentId().Is(BotSettingsUniqueId())) continue;
        OnAssignBotSettings(entity);
        if (state == StateType::Init) state = StateType::Idle;
    }
}

void BotServiceProvider::OnSoftRestart() {
    pendingBots.clear();
    activeBots.clear();
    appSave = nullptr;
    random.reset();
    settings = {};
    state = StateType::Init;
    nextUpdateTime = AtOnce;
}

// --- cycles ---

std::vector<BotServiceProvider::Bot*> BotServiceProvider::AllBots() const {
    std::vector<Bot*> bots;
    for (const auto& bot : activeBots) bots.push_back(bot.get());
    for (const auto& bot : pendingBots) bots.push_back(bot.get());
    return bots;
}

void BotServiceProvider::ActivateBots() {
    std::ranges::move(pendingBots, std::back_inserter(activeBots));
    pendingBots.clear();
}

void BotServiceProvider::UpdateBots(int maxUpdateBots) {
    if (state == StateType::Idle) {
        ActivateBots();
        if (activeBots.empty() || IsUpToDate()) return;
        state = StateType::Update;
        nextBot = 0;
        BeginUpdateCycle();
    }
    if (state != StateType::Update) return;

    // With 25 bots and a limit of 10, three calls handle 10, 10 and 5, and the third ends the
    // cycle.
    for (int i = 0; i < maxUpdateBots && nextBot < activeBots.size(); ++i) UpdateBot(*activeBots[nextBot++]);
    if (nextBot < activeBots.size()) return;
    EndUpdateCycle();
    state = StateType::Idle;
    nextUpdateTime = Now() + ProviderUpdateRate();
}

// --- the record ---

void BotServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    if (!appSave && !SaveName().empty()) saves.push_back(NewSave<BotAppSave>(SaveName()));
}

void BotServiceProvider::AssignSave(std::shared_ptr<BotAppSave> save) {
    appSave = std::move(save);
    // Starting from the saved seed repeats the draws of the earlier session, as long as they are
    // made in the same order.
    random.emplace(randomSeed = appSave->data.seed);
    OnAssignSave();
}

void BotServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    if (!appSave) return;  // it would replace the stored bots before it has read them
    // A provider with the same save name may have added the record already; then both write into
    // that one.
    auto stored = std::ranges::find(saves, SaveName(), &AppSave::Filename);
    if (stored == saves.end()) stored = saves.insert(stored, NewSave<BotAppSave>(SaveName()));
    auto& record = static_cast<BotAppSave&>(**stored);
    record.data.seed = randomSeed;
    AddToSave(record);
}

}  // namespace Velmora
