#pragma once

#include <string>

#include "schema/database/chance_drummet/chance_card_data.h"
#include "schema/database/chance_drummet/chance_drummet_settings.h"
#include "schema/database/chance_drummet/draw_data.h"
#include "simulation/entities/module.h"

namespace Velmora {

// What every card of the two decks has: where and how often it is drawn, and how it looks.
class CardDrawModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(data); }

    UniqueId City() const { return data->CityUniqueIdT(); }  // or Global
    int CityLevelMin() const { return data->cityLevelMin; }
    int CityLevelMax() const { return data->cityLevelMax; }
    int Weight() const { return data->weight; }
    const std::string& Flavour() const { return data->flavour; }  // key of a text
    const std::string& Asset() const { return data->asset; }      // name of a picture

private:
    TableRow<DrawData> data;
};

// The buff that a Chance card starts.
class ChanceCardModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(cardData); }
    ModuleInitResult Initialize(const CompositeContent&) override { return cardData != nullptr; }

    // Empty when the card requires none.
    UniqueId PropertyUnlockedRequired() const { return cardData->PropertyUnlockedUniqueIdT(); }
    UniqueId FeatureUnlockedRequired() const { return cardData->FeatureUnlockedUniqueIdT(); }

    Velmora::BuffType::Enum BuffType() const { return cardData->buffType; }
    float Value() const { return cardData->value; }
    UniqueId Filter() const { return cardData->FilterUniqueIdT(); }
    int Timer() const { return cardData->timer; }  // seconds

private:
    TableRow<ChanceCardData> cardData;
};

class ChanceDrummetSettingsModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(settings); }

    int Timer() const { return settings->timer; }  // seconds between free draws

private:
    TableRow<ChanceDrummetSettings> settings;
};

}  // namespace Velmora
