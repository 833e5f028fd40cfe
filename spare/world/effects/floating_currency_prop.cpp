/*
 * Turns the amount in a store into a number of visible coins. OnStart builds the whole stack once,
 * and later updates only switch its coins on and off. currentCoinCount carries over a count that
 * was set before the coins existed. A pickup throws separate copies that remove themselves, so the
 * stack can fill again meanwhile.
 */
#include "spare/world/effects/floating_currency_prop.h"

#include "core/scene/transform_extensions.h"
#include "engine/animation/object_tweens.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/maths/random.h"
#include "spare/core/city/currency_collectable.h"

namespace Velmora {

namespace {

float FrameTime() {
    return static_cast<float>(Application::Current().GetClock().DeltaTime());
}

// Flies up and bounces on the ground.
class ThrownCoin : public Component {
public:
    Vector3 velocity{0, 0, 0};

    void OnUpdate() override {
        velocity.y -= 9.81f * FrameTime();
        Vector3 position = GetTransform().Position() + velocity * FrameTime();
        if (position.y < 0) {
            position.y = 0;
            // Each bounce keeps 60% of the sideways speed and turns the fall round at 30%: -5
            // becomes 1.5 upwards.
            velocity *= Vector3(0.6f, -0.3f, 0.6f);
        }
        GetTransform().SetPosition(position);
    }
};

}  // namespace

void SineWaveHover::OnCreated() {
    referenceHeight = GetTransform().Position().y;
}

void SineWaveHover::OnUpdate() {
    age += FrameTime();
    // Only the height is replaced, so the object can still be moved sideways; a height set
    // elsewhere lasts until the next update.
    Vector3 position = GetTransform().Position();
    position.y = referenceHeight + amplitude * (1 + static_cast<float>(std::sin(age * period)));
    GetTransform().SetPosition(position);
    GetTransform().SetRotation(NoRotation);
}

void SineWaveHover::Describe(Description& hover) {
    using Self = SineWaveHover;
    hover.Add<&Self::amplitude, &Self::period>();
}

SceneObject& FloatingCurrencyProp::MakeCoin(const std::string& name) {
    SceneObject& coin = coinBlueprint->Instantiate(&Object());
    coin.SetName(name);
    coin.SetLayer(LayerNumber("Currency"));
    return coin;
}

void FloatingCurrencyProp::OnStart() {
    Object().SetName("CurrencyProp");
    Object().Add<SineWaveHover>();
    for (std::size_t i = 0; i < coinDisplayRatios.size(); ++i) {
        SceneObject& coin = MakeCoin("Coin" + std::to_string(i));
        // Coins lie 0.15 apart along their up direction, so the third is moved by 0.3.
        coin.GetTransform().Move(coin.GetTransform().GetUp() * (0.15f * static_cast<float>(i)));
        coin.GetTransform().SetLocalScale(Vector3(COIN_SCALE));
        // Without an earlier update the count is still -1, and every coin starts hidden.
        coin.SetActive(static_cast<int>(i) < currentCoinCount);
        coins.emplace_back(&coin);
    }
}

void FloatingCurrencyProp::UpdateCurrencyDisplay(const ICurrencyCollectable* store) {
    // Without a store, or with a maximum of 0 to divide by, the last count stays.
    if (!store || store->MaximumAmountCollectable() == 0) return;
    const auto most = static_cast<float>(store->MaximumAmountCollectable());
    const float fill = static_cast<float>(store->AmountCollectable()) / most;
    const float least = static_cast<float>(store->MinimumAmountCollectable()) / most;
    // One coin for exceeding the minimum, and one for each ratio of the remaining range that is
    // passed. With a range of 100 to 1100 the ratios stand for 200, 400, 600, 800 and 950, so 650
    // gives 1 + 3 = 4 coins. A full store adds up to six, hence the cap below.
    int count = fill > least ? 1 : 0;
    for (const float ratio : coinDisplayRatios) count += fill > least + (1 - least) * ratio;
    ShowCoins(std::min(count, static_cast<int>(coinDisplayRatios.size())));
}

void FloatingCurrencyProp::ShowCoins(int count) {
    currentCoinCount = count;
    for (int i = 0; i < std::ssize(coins); ++i) coins[i]->SetActive(i < count);
}

void FloatingCurrencyProp::CoinPickupAnimation() {
    for (std::size_t i = 0; i < coins.size(); ++i) {
        if (!coins[i]->IsActiveSelf()) continue;
        SceneObject& coin = MakeCoin("coinParticle" + std::to_string(i));
        CopyGlobalValues(coin.GetTransform(), coins[i]->GetTransform());
        const float x = SharedRandom().Range(-0.2f, 0.2f), z = SharedRandom().Range(-0.2f, 0.2f);
        coin.Add<ThrownCoin>().velocity = {x, 6, z};
        // The copy shrinks after 2.5 seconds and is destroyed 0.2 seconds later.
        ScaleTo(coin, Vector3(0), 0.2f).SetDelay(2.5f).OnComplete([&coin] { coin.Destroy(); });
    }
    // Has to follow the loop, which throws only the coins that are still active.
    ShowCoins(0);
}

void FloatingCurrencyProp::Describe(Description& prop) {
    using Self = FloatingCurrencyProp;
    prop.Add<&Self::coinBlueprint, &Self::coinDisplayRatios>();
}

}  // namespace Velmora
