/*
 * Routes Chance cards to the provider for their buff type, and gives the registered providers the
 * current city, their saved buffs and a regular tick. The buffs live in the providers; the service
 * keeps the city and a flag that holds back expiry while a city is loading. Other code reaches the
 * effects through one shared controller, which is filled in as providers register and gives
 * neutral answers until then.
 */
#include "simulation/buffs/buff_service.h"

#include "core/log/debug_tools.h"
#include "messages/currency.h"
#include "messages/game_session.h"
#include "simulation/buffs/buff_app_save.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/board/deck_modules.h"

namespace Velmora {

namespace {

// Answers where no provider is registered, so that callers need no null check: a rent or cost of
// 100 stays 100, and no currency is generated.
class NoBuffs final : public IBuffBoostRent, public IBuffUpgradeCost {
    std::uint64_t RetrieveBoostedRent(const GameEntity&, std::uint64_t rent) const override { return rent; }
    double EvaluateCurrencyGenerated(const GameEntity&, int, DateTime, DateTime) const override { return 0; }
    bool TryGetActiveBuff(const GameEntity&, float& value) const override {
        value = 0;
        return false;
    }
    Price Evaluate(const GameEntity&, std::uint64_t cost) const override { return {cost, cost}; }
};

}  // namespace

// Its holders may outlive the service and the providers.
class BuffService::BuffController final : public IBuffController {
public:
    const IBuffUpgradeCost& UpgradeCost() const override {
        if (upgradeCost) return *upgradeCost;
        return none;
    }
    const IBuffBoostRent& BoostRent() const override {
        if (boostRent) return *boostRent;
        return none;
    }

    Ref<IBuffUpgradeCost> upgradeCost;
    Ref<IBuffBoostRent> boostRent;

private:
    NoBuffs none;
};

// One controller serves for the whole life of the service, so whoever asked early also sees the
// providers that register later.
BuffService::BuffService() : controller(std::make_shared<BuffController>()) {}

void BuffService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    LoadOn<GameLoadingGameplayNotice>(&BuffService::OnRecordsLoaded);
    On<GameSessionOpen>(
        [this](const GameSessionOpen& session) { SetCityToProviders(session.sessionContext); });
    // The city that is left keeps its buffs until it is gone: it may still bank rent.
    On<GameLoadingChangeContextNotice>([this] { isCityReady = false; });
    On<GameLoadingFinishedNotice>([this] {
        isCityReady = true;
        Send(RegisterForUpdate{.updatableObject = this,
                               .updateFrequency = UpdateFrequency::EveryThirtiethFrame});
    });
    On<BuffControllerRequest>(
        [this](const BuffControllerRequest& request) { Reply(request, {.buffController = controller}); });
    On(&BuffService::OnChanceCard);
}

// Sets the city here because SetCityToProviders reaches just the providers that are already
// registered. A later provider with the same interface takes the place of the earlier one in the
// controller.
void BuffService::OnRegister(BuffServiceProvider& provider) {
    provider.SetCity(currentContext);
    if (auto* boostRent = dynamic_cast<IBuffBoostRent*>(&provider)) controller->boostRent = boostRent;
    if (auto* upgradeCost = dynamic_cast<IBuffUpgradeCost*>(&provider)) controller->upgradeCost = upgradeCost;
}

// Gives the first provider that handles the type, or null when there is none, so callers must
// check.
BuffServiceProvider* BuffService::ProviderOf(BuffType::Enum type) const {
    for (auto& provider : GetAllValidProviders()) {
        if (provider.BuffHandled() == type) return &provider;
    }
    return nullptr;
}

std::vector<BuffInstance> BuffService::GetAllActiveBuffs() const {
    std::vector<BuffInstance> all;
    for (const auto& provider : GetAllValidProviders()) {
        all.insert(all.end(), provider.BuffInstances().begin(), provider.BuffInstances().end());
    }
    return all;
}

void BuffService::RemoveAllBuffs() {
    for (auto& provider : GetAllValidProviders()) provider.RemoveAllBuffs();
}

// End times are fixed moments, so a buff that runs out while the city is not ready is dealt with
// on the first update after loading.
void BuffService::OnRegularUpdate() {
    if (!isCityReady) return;
    for (auto& provider : GetAllValidProviders()) provider.UpdateBuffActive();
}

void BuffService::SetCityToProviders(const UniqueId& city) {
    currentContext = city;
    for (auto& provider : GetAllValidProviders()) provider.SetCity(city);
}

// A loaded record replaces the provider's whole list and is not merged into it. A record whose
// type has no provider is skipped.
void BuffService::OnRecordsLoaded(const LoadDataResponse& response) {
    for (const auto& save : response.GetAll<BuffAppSave>()) {
        if (BuffServiceProvider* provider = ProviderOf(save->BuffHandled()))
            provider->SetBuffInstances(save->Load());
    }
}

void BuffService::OnChanceCard(const SetupBuffFromChanceCard& message) {
    const GameEntity& entity = *message.chanceCardEntity;
    const auto& card = entity.Require<ChanceCardModule>();
    BuffServiceProvider* provider = ProviderOf(card.BuffType());
    if (!provider) {
        return DebugTools::LogError("The buff type {0} from {1} is not handled by any of the providers",
                                    NameOf(card.BuffType()), entity.ContentId());
    }
    // The city comes from the drawn card and not from currentContext. The timer counts seconds, so
    // 3600 makes a buff of one hour.
    provider->AddBuff(card.Value(), card.Filter(), entity.Require<CardDrawModule>().City(),
                      TimeSpan::FromSeconds(card.Timer()));
}

}  // namespace Velmora
