#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

namespace SpriteLibraryConsts {
inline constexpr std::string_view BuildingType = "BuildingType_Library", Needs = "Needs_Library",
                                  Reward = "Reward_Library", Token = "Token_Library",
                                  CityLogo = "CityLogo_Library", Objectives = "Objectives_Library",
                                  PropertyBanner = "PropertyBanner_Library",
                                  NeighbourhoodBonusIcon = "NeighbourhoodBonusIcon_Library",
                                  TooltipsIcons = "TooltipsIcons_Library",
                                  PeepThoughtsPropertyUpgrade = "PeepThoughts_PropertyUpgrade_Library",
                                  ShopCurrency = "Shop_Currency_Library", ShopItems = "Shop_Items_Library",
                                  ShopHeaders = "Shop_Headers_Library";
}

struct SpriteReference {
    UniqueId id;                                      // a pattern: "House" answers for every house
    UniqueIdType idRequirement = UniqueIdType::None;  // ids of this kind are passed over
    Sprite sprite;

    static void Describe(Description& reference);
};

// Stands on the templates in "SpriteLibrary/". The first reference that fits answers; money needs none.
class SpriteReferenceLibrary : public Component {
public:
    std::vector<SpriteReference> references;
    Sprite defaultSprite;

    Sprite GetSprite(const UniqueId& id) const;
    const Sprite& DefaultSprite() const { return defaultSprite; }
    void SuppressErrorLog() { allowErrorLogging = false; }

    static void Describe(Description& library);

private:
    bool allowErrorLogging = true;
};

struct SpriteLibraryResourceHasChanged : SceneObjectResourcesHaveChanged {};

class SpriteLibraryResourceServiceProvider : public BlueprintFolderProvider<SpriteLibraryResourceHasChanged> {
public:
    SpriteLibraryResourceServiceProvider()
        : FolderResourceProvider({{"SpriteLibrary", "DefaultSpriteLibrary"}}) {}
};

struct SpriteLibraryResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<SpriteLibraryResourceServiceProvider> {};

// Until its library has come, what needs it logs an error and gives nothing.
class SpriteLibraryInstance : public BlueprintLibraryInstance<SpriteReferenceLibrary, Sprite,
                                                              SpriteLibraryResourceInstanceHasUpdated> {
public:
    Sprite GetLibraryElement(const UniqueId& id) const override;
    Sprite GetDefaultSprite() const;
    std::string LibraryName() const;
    void SuppressErrorLog();

protected:
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;

private:
    bool CheckLibrary() const;
};

//   SpriteLibraryInstanceExtensions::LoadSpriteLibrary(*this, UniqueId(SpriteLibraryConsts::Needs),
//       [this](SpriteLibraryInstance& needs) { icon->SetSprite(needs.GetLibraryElement(need)); });
namespace SpriteLibraryInstanceExtensions {

using OnLoaded = std::function<void(SpriteLibraryInstance&)>;

// With the instance on the owner's object, or a new one. An instance that has this id already isn't loaded
// again, and doesn't call back for it.
SpriteLibraryInstance& LoadSpriteLibrary(Component& owner, const UniqueId& libraryId, OnLoaded onLoaded);
SpriteLibraryInstance& LoadNewSpriteLibrary(Component& owner, const UniqueId& libraryId, OnLoaded onLoaded);

}  // namespace SpriteLibraryInstanceExtensions

}  // namespace Velmora
