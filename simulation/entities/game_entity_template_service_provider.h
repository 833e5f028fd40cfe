#pragma once

#include <memory>

#include "core/services/service_provider.h"
#include "engine/base/ordered_map.h"
#include "simulation/entities/game_entity_template.h"

namespace Velmora {

// Declares the templates of one subject. Register the class and place it in the scene InitServices.
//
//   class GameEntityCityLevelTemplateServiceProvider : public GameEntityTemplateServiceProvider {
//       void DeclareTemplates() override {
//           Add(GameEntityTypes::CityLevel).With<CityLevelDataModule, RewardModule>();
//           Add(GameEntityTypes::Ads, "ADS").With<InfoModule>().With<RewardModule>(options);
//       }
//   };
class GameEntityTemplateServiceProvider : public ServiceProviderBehaviour {
public:
    using TemplateMap = OrderedMap<UniqueId, std::shared_ptr<const GameEntityTemplate>>;

    int Priority() const override { return 0; }
    const TemplateMap& Templates();  // declared at first use

protected:
    virtual void DeclareTemplates() = 0;

    // Throws when this provider has a template with that id already.
    GameEntityTemplate& Add(GameEntityTemplate entityTemplate);
    GameEntityTemplate& Add(GameEntityTypes type) { return Add(GameEntityTemplate(type)); }
    GameEntityTemplate& Add(GameEntityTypes type, std::string_view name) {
        return Add(GameEntityTemplate(type, name));
    }

    void OnSoftRestart() override { templates.clear(); }
    void OnIdentificationRequested(ServiceIdentificationAction action) override;

private:
    TemplateMap templates;
};

}  // namespace Velmora
