#pragma once

#include "screens/cards/menu_card.h"

namespace Velmora {

class Label;

// For content that has no card of its own: it shows the id.
class PlaceholderCard : public MenuCard {
public:
    void ConfigureCard() override {}
    void VisualizationWithId(const UniqueId& id) override;
    static void Describe(Description& card);

private:
    void OnInitialize() override;

    Ref<Label> label;
};

class CardPackCard : public PlaceholderCard {};
class ResourceCard : public PlaceholderCard {};

}  // namespace Velmora
