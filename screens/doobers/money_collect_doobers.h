#pragma once

#include "messages/doobers.h"
#include "screens/doobers/doober_view.h"

namespace Velmora {

class MoneyCollectDooberController;
class Template;
class UiRect;
struct GetUniqueIdLocationResponse;

// The rent pickups, and the money that flies when something is collected in the city.
class MoneyCollectDoobers : public AbstractDooberHandler {
public:
    void DestroyAllDoobers() override;

    static void Describe(Description& handler);

private:
    void SetupCommunicatorCallback() override;
    void OnRegisterDoober(const RegisterMoneyCollectDoober& message);
    void OnMoneyCollected(const MoneyCollected& collected);
    void OnLocation(const GetUniqueIdLocationResponse& response);
    void Play(const MoneyCollected& collected, const Ref<UiRect>& destination);

    std::shared_ptr<Template> dooberBlueprint, moneyCollectAnimationBlueprint, floatingText, floatingDiamonds;
    // Hidden during placing and selecting. The handler itself stays active, to hear when that is over.
    Ref<SceneObject> pickups;
    std::string collectRent = "Evt_Rent", collectMoney = "Evt_Coin";

    std::vector<Ref<MoneyCollectDooberController>> dooberList;
    Ref<UiRect> targetCurrencyTransform;
};

}  // namespace Velmora
