/*
 * Ties each kind of visual to the folders of its templates and to the name of a default template.
 * Instances send the direct message of their kind, and the provider named in that message's type
 * serves it. The structs add no fields of their own, so the type alone tells the kinds apart.
 * Where a provider has several folders, their order matters, because an instance picks one by its
 * AssignmentIndex.
 */
#pragma once

#include "ui/libraries/folder_resource_provider.h"

// For each kind of visual: the answer of the resource service, the provider with its folders, and the message
// with which an instance asks to be served.

namespace Velmora {

// The answer for cards. It is a type of its own so that listeners can tell it from the answers for
// other kinds.
struct CardVisualResourceHasChanged : SceneObjectResourcesHaveChanged {};
class CardVisualResourceServiceProvider : public BlueprintFolderProvider<CardVisualResourceHasChanged> {
public:
    // Index 0 is the small card of the build menu, index 1 the big card. RegisterUiVisualsAssets
    // makes templates under the same two folder names, so a renamed folder must change in both
    // places.
    CardVisualResourceServiceProvider()
        : FolderResourceProvider({{"BuildMenuCardVisual", "DefaultBuildMenuCardVisual"},
                                  {"BigCardVisual", "DefaultBigCardVisual"}},
                                 VisualUnload::Delayed) {}
};
// CardVisualInstance sends this from AskProvider; the template argument names the provider that is
// to serve it.
struct CardVisualResourceInstanceHasChanged
    : VisualResourceDirectMessageFor<CardVisualResourceServiceProvider> {};

struct PropertyVisualResourceHasChanged : SceneObjectResourcesHaveChanged {};
class PropertyVisualResourceServiceProvider
    : public BlueprintFolderProvider<PropertyVisualResourceHasChanged> {
public:
    // Templates are looked up as "PropertyVisual/" and the raw content id of the lot. A lot
    // without one gets the default and no error, which is why a test checks the stations and
    // services.
    PropertyVisualResourceServiceProvider()
        : FolderResourceProvider({{"PropertyVisual", "DefaultPropertyVisual"}}, VisualUnload::Delayed) {}
};
// Easily confused with PropertyVisualResourceHasChanged: this is the instance's request, the other
// the provider's answer.
struct PropertyVisualInstanceHasChanged
    : VisualResourceDirectMessageFor<PropertyVisualResourceServiceProvider> {};

struct NeedIconResourceHasChanged : SceneObjectResourcesHaveChanged {};
class NeedIconResourceServiceProvider : public BlueprintFolderProvider<NeedIconResourceHasChanged> {
public:
    // A single folder, so index 0 is the only valid one.
    NeedIconResourceServiceProvider()
        : FolderResourceProvider({{"NeedIcon", "DefaultNeedIcon"}}, VisualUnload::Delayed) {}
};
struct NeedIconResourceInstanceHasUpdated : VisualResourceDirectMessageFor<NeedIconResourceServiceProvider> {
};

struct CardPackResourceHasChanged : SceneObjectResourcesHaveChanged {};
class CardPackVisualResourceServiceProvider : public BlueprintFolderProvider<CardPackResourceHasChanged> {
public:
    // No unload mode is given, so the base class's default applies, unlike the Delayed mode of the
    // card visuals. CardPackVisualInstance fixes its index at 0, which matches the single folder.
    CardPackVisualResourceServiceProvider() : FolderResourceProvider({{"CardPack", "DefaultCardPack"}}) {}
};
struct CardPackResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<CardPackVisualResourceServiceProvider> {};

struct TokenVisualResourceHasChanged : SceneObjectResourcesHaveChanged {};
class TokenVisualResourceServiceProvider : public BlueprintFolderProvider<TokenVisualResourceHasChanged> {
public:
    TokenVisualResourceServiceProvider()
        : FolderResourceProvider({{"TokenVisual", "DefaultTokenVisual"}}, VisualUnload::Delayed) {}
};
// Here too "Instance" in the name marks the request, and "Resource" without it the answer.
struct TokenResourceInstanceHasChanged : VisualResourceDirectMessageFor<TokenVisualResourceServiceProvider> {
};

struct NarrativeResourceHasChanged : SceneObjectResourcesHaveChanged {};
class NarrativeVisualResourceServiceProvider : public BlueprintFolderProvider<NarrativeResourceHasChanged> {
public:
    // The folder holds the logos of narratives and, like the card packs, uses the default unload
    // mode.
    NarrativeVisualResourceServiceProvider()
        : FolderResourceProvider({{"NarrativeLogoVisual", "DefaultNarrativeLogoVisual"}}) {}
};
struct NarrativeResourceInstanceHasChanged
    : VisualResourceDirectMessageFor<NarrativeVisualResourceServiceProvider> {};

struct CityPosterResourceHasChanged : SceneObjectResourcesHaveChanged {};
class CityPosterResourceServiceProvider : public BlueprintFolderProvider<CityPosterResourceHasChanged> {
public:
    // CityPosterInstance stays invisible from the change of id until the template from this folder
    // has been assigned.
    CityPosterResourceServiceProvider()
        : FolderResourceProvider({{"CityPoster", "DefaultCityPoster"}}, VisualUnload::Delayed) {}
};
struct CityPosterResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<CityPosterResourceServiceProvider> {};

// This is the answer in spite of "Instance" in its name; the request is
// PromoSkinResourceInstanceHasUpdated.
struct PromoSkinResourceInstanceHasChanged : SceneObjectResourcesHaveChanged {};
class PromoSkinResourceProvider : public BlueprintFolderProvider<PromoSkinResourceInstanceHasChanged> {
public:
    // The order must match PromoSkinKind, whose value is used as the index: PromoButton is 3 and
    // so takes the fourth folder. A folder inserted in the middle would give the later kinds the
    // wrong skins.
    PromoSkinResourceProvider()
        : FolderResourceProvider({{"PromoSkin_CascadePromoElements", "DefaultCascadePromoElement"},
                                  {"PromoSkin_CascadePromoPages", "DefaultCascadePromoPage"},
                                  {"PromoSkin_TimedPromos", "DefaultTimedPromo"},
                                  {"PromoSkin_PromoButtons", "DefaultPromoButton"}}) {}
};
struct PromoSkinResourceInstanceHasUpdated : VisualResourceDirectMessageFor<PromoSkinResourceProvider> {};

// The answer again, with a name that differs from the request's only in its last word.
struct PeepThoughtCharacterResourceInstanceHasChanged : SceneObjectResourcesHaveChanged {};
class PeepThoughtCharacterResourceProvider
    : public BlueprintFolderProvider<PeepThoughtCharacterResourceInstanceHasChanged> {
public:
    PeepThoughtCharacterResourceProvider()
        : FolderResourceProvider({{"PeepThoughtCharacters", "DefaultPeepThoughtCharacter"}}) {}
};
struct PeepThoughtCharacterResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<PeepThoughtCharacterResourceProvider> {};

}  // namespace Velmora
