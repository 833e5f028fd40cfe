#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/services/provider_communicator_behaviour.h"
#include "engine/base/date_time.h"
#include "schema/database/chance_drummet/buff_type.h"

namespace Velmora {

class BuffService;
class GameEntity;

// A bonus for some time. It counts until its provider removes it.
struct BuffInstance {
    BuffType::Enum type = BuffType::Nothing;
    float value = 0;  // a share: 0.5 adds a half, -0.25 takes a quarter off
    UniqueId filter;  // the cards that it applies to
    UniqueId city;    // or Global
    DateTime startTime;
    DateTime endTime;
    bool canBeDisposed = false;  // a rent boost: its end has been banked
};

// Holds the buffs of one type, and saves them.
class BuffServiceProvider
    : public ProviderFor<BuffService, BuffServiceProvider, ProviderCommunicatorBehaviour> {
public:
    virtual BuffType::Enum BuffHandled() const = 0;

    // For the card's time from now on. A card for all cities has the city Global.
    virtual void AddBuff(float value, const UniqueId& filter, const UniqueId& city, TimeSpan duration);
    const std::vector<BuffInstance>& BuffInstances() const { return buffInstances; }
    void SetBuffInstances(std::vector<BuffInstance> buffs) { buffInstances = std::move(buffs); }
    virtual void RemoveAllBuffs() { buffInstances.clear(); }
    void SetCity(const UniqueId& city) { currentCity = city; }
    // Removes what has ended. The buffs of other cities wait until the player is there.
    void UpdateBuffActive();

    int Priority() const override { return 0; }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

protected:
    // Whether the buff may go now.
    virtual bool OnBuffEndedTimeReached(const BuffInstance& buff) { return true; }
    void OnSoftRestart() override { buffInstances.clear(); }

    bool HasEndedHere(const BuffInstance& buff) const;
    bool FilterValidation(const GameEntity& entity, const BuffInstance& buff) const;
    // Adds the values of the buffs that apply; false when none does.
    bool SumOfValues(const GameEntity& entity, float& sum) const;
    std::uint64_t Apply(const GameEntity& entity, std::uint64_t amount) const;  // 0 at least

    std::vector<BuffInstance> buffInstances;

private:
    bool IsHere(const BuffInstance& buff) const;

    UniqueId currentCity;
};

}  // namespace Velmora
