/*
 * Carries the data for the shop's explanatory popups in three messages, each extending the one
 * before: texts and odds, then the contents of a bundle, then a single building card. The ViewData
 * names are aliases of the requests, so a view reads the very fields that the sender filled in.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/messaging/message.h"

namespace Velmora {

// Declarations are enough here because the requests hold these types only through shared_ptr; code
// that looks inside them needs their full definitions.
class CardPackModule;
class GameEntity;
class ShopSoftCurrencyExchangeItemModule;
struct PackedContent;
struct ShopInfoOdds;

// Requests to the DialogService for the popups that explain an offer. Their views get the request.

struct ShopInfoPopupRequest : DirectMessage {
    std::string titleKey;
    std::vector<std::string> titleLocArgs;
    std::string descriptionKey;
    std::vector<std::string> descriptionLocArgs;
    std::vector<std::shared_ptr<const ShopInfoOdds>> shopInfoOdds;
};
using ShopInfoPopupViewData = ShopInfoPopupRequest;

struct ShopDefaultBundleInfoPopupRequest : ShopInfoPopupRequest {
    std::vector<std::shared_ptr<const PackedContent>> packedContent;
    std::vector<std::shared_ptr<ShopSoftCurrencyExchangeItemModule>> shopSoftCurrencyExchangeItemModules;
    std::vector<float> citiesRentPerHour;
    // A plain number needs its initialiser; the strings, vectors and pointers start out empty or
    // null by themselves.
    std::uint64_t cardPacksCardCount = 0;
    // Each pair ties an item of content to its module, so the two can't drift apart as parallel
    // lists could.
    std::vector<std::pair<std::shared_ptr<const PackedContent>, std::shared_ptr<CardPackModule>>>
        packedContentCardPackModules;
};
using ShopDefaultBundleInfoPopupViewData = ShopDefaultBundleInfoPopupRequest;

struct ShopSingleBundleInfoPopupRequest : ShopDefaultBundleInfoPopupRequest {
    std::shared_ptr<GameEntity> buildingCardEntity;
};
using ShopSingleBundleInfoPopupViewData = ShopSingleBundleInfoPopupRequest;

}  // namespace Velmora
