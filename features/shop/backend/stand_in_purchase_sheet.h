#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class Button;
class LocalizedText;
struct StoreProduct;

// What a player without a real store sees in place of its dialog: the price, and that nothing is charged.
class StandInPurchaseSheet : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& description);

private:
    void Show(const StoreProduct& product);
    void End(bool isBought);

    Ref<SceneObject> sheet;
    Ref<LocalizedText> price;
    Ref<Button> buy, cancel;
};

}  // namespace Velmora
