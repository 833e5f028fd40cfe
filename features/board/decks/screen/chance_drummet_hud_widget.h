#pragma once

#include "engine/scene/component.h"
#include "messages/currency.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class LocalizedText;
class UiRect;

// The counter that a Drummet card's money flies to: one of two, while the card is claimed.
class ChanceDrummetHudWidget final : public Component {
public:
    struct Counter {
        static void Describe(Description& counter);

        Ref<SceneObject> root;
        Ref<UiRect> anchor;
        Ref<LocalizedText> text;
        std::string loopSound = "Evt_Count";
    };

    const UiRect& Show(CurrencyType::Enum type, std::uint64_t amount);  // returns where flights land
    void AddCurrency(std::uint64_t amount);
    void Hide();

    void OnCreated() override;
    static void Describe(Description& widget);

private:
    Counter softCurrency, hardCurrency;
    const Counter* shown = nullptr;
    TweeningULong number;
};

}  // namespace Velmora
