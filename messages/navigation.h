#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "messages/shop_origin.h"

namespace Velmora {

class GameEntity;
class SceneObject;
class VideoData;
class WorldProperty;

// How screens ask for one another. The UxStateManager hears these, and those of gameplay.h, ceremonies.h and
// feature_views.h; screens/states/ux_state_manager.cpp says where each one leads. Features name theirs themselves, with
// AddScreen.

// The contexts of the interface.
enum class UxStateTrigger {
    Default,
    Overview,
    Build,
    AuctionHouse,
    Mission,
    WorldMap,
    Shop,
    Property,
    PeepThoughtDialog,
    Settings,
    Minigame,
    CityProblem,
    Video,
    Feature,
};

// For the game store, which shows its screens itself, and for tutorials.
class IUxStateProxy {
public:
    virtual std::string CurrentUxState() const = 0;  // "OverviewUxState"; empty while the game first loads
    virtual void OnGameStoreOpen() = 0;
    // Leads back to the building if it still stands, else to the origin.
    virtual void OnGameStoreClose(ShopOrigin origin, std::shared_ptr<GameEntity> selectedBuilding,
                                  Ref<SceneObject> buildingObject) = 0;

protected:
    ~IUxStateProxy() = default;
};
struct GetUxStateProxyResponse : ResponseMessage {
    Ref<IUxStateProxy> proxy;
};
struct GetUxStateProxyRequest : RequestMessageFor<GetUxStateProxyResponse> {};
struct GetCurrentUxStateResponse : ResponseMessage {
    std::string currentUxState;
};
struct GetCurrentUxStateRequest : RequestMessageFor<GetCurrentUxStateResponse> {};

// --- the city ---

struct MainHudViewEnter : DirectMessage {};  // from a menu over the city
struct BuildMenuViewEnter : DirectMessage {};
struct PropertyInventoryViewEnter : DirectMessage {
    UniqueId property;  // whose card it shows, or a kind; otherwise it opens with the levels of the city
};

enum class BigCardEnterSource { Default, FromSelection, FromBuildMenu };
struct BigCardViewEnter : DirectMessage {
    std::shared_ptr<GameEntity> gameEntity;
    BigCardEnterSource bigCardEnterSource = BigCardEnterSource::Default;
    Ref<WorldProperty> lot;  // where its building begins; none for the best
};

// --- missions ---

struct OpenMissionView : BroadcastMessage {};
struct CloseMissionView : DirectMessage {};
struct OpenNarrativeIntroView : DirectMessage {};
struct MissionViewSeen : BroadcastMessage {};

// --- settings ---

// With WorldMap the settings open over the world map, and close back to it.
struct OpenSettingsView : BroadcastMessage {
    UxStateTrigger uxStateTrigger = UxStateTrigger::Settings;
};
struct CloseSettingsView : BroadcastMessage {
    UxStateTrigger uxStateTrigger = UxStateTrigger::Settings;
};

// --- the world map ---

struct WorldMapViewEnter : DirectMessage {
    bool isLoadingScene = false;
    UniqueId cityToPointAt;
};
struct WorldMapViewExit : DirectMessage {};
struct GoToAchievementsView : DirectMessage {};

struct WorldMapLandmarkData;  // view_data.h
struct OpenWorldMapLandmarkViewEnter : DirectMessage {
    std::shared_ptr<WorldMapLandmarkData> worldMapLandmarkData;
};
struct OpenWorldMapLandmarkViewExit : DirectMessage {};

// --- videos ---

// Decides what follows a video: the view never closes itself.
class IVideoViewPlayer {
public:
    virtual void VideoFinished() = 0;

protected:
    ~IVideoViewPlayer() = default;
};
struct VideoViewEnter : DirectMessage {
    Ref<IVideoViewPlayer> player;
    std::shared_ptr<const VideoData> videoData;  // loaded
};
struct VideoViewExit : DirectMessage {};

// A cutscene is ready, so the loading screen needn't stay any longer.
struct CustceneLoadingTakeOver : BroadcastMessage {};

// --- features; OpenPlayerProfileView is in player.h ---

struct AuctionHouseViewEnter : DirectMessage {};
struct AuctionHouseViewExit : DirectMessage {};
struct ChanceDrummetViewEnter : DirectMessage {};
struct ChanceDrummetViewExit : DirectMessage {};
struct OpenOrvaneView : BroadcastMessage {};
struct CloseOrvaneView : BroadcastMessage {};
struct OpenStillyardView : BroadcastMessage {};
struct CloseStillyardView : BroadcastMessage {};
struct OpenLeaderboardView : BroadcastMessage {};
struct CloseLeaderboardView : BroadcastMessage {};
struct ClosePlayerProfileView : BroadcastMessage {};

// --- the shop, which the game store opens and closes ---

enum class GameStoreTabTypeEnum {
    SoftCurrency,
    HardCurrency,
    SpecialOffer,
    CardPack,
    Endless,
    SpecialCurrency
};

struct OpenShopView : BroadcastMessage {
    GameStoreTabTypeEnum tab = GameStoreTabTypeEnum::SpecialOffer;
    ShopOrigin origin = ShopOrigin::Hud;
    std::string visitedFrom;
    std::shared_ptr<GameEntity> selectedBuilding;  // selected again when the shop closes
    Ref<SceneObject> selectedBuildingSceneObject;
};
struct CloseShopView : DirectMessage {
    std::shared_ptr<GameEntity> selectedBuilding;
    Ref<SceneObject> selectedBuildingSceneObject;
    ShopOrigin origin = ShopOrigin::Hud;
    std::string visitedFrom;
};
struct GoToSpecificShopTabMessage : BroadcastMessage {
    GameStoreTabTypeEnum shopTabType = GameStoreTabTypeEnum::SoftCurrency;
};
struct DispatchShopBackendConnectionMessage : BroadcastMessage {
    bool isShopConnected = false;
};

// --- nobody handles these ---

struct Auction;
struct AuctionBiddingStarted : DirectMessage {
    std::shared_ptr<Auction> auction;
    int auctionSlot = 0;
};
struct ImmediateUpdateCityLevelProgressVisual : BroadcastMessage {
    float amountToShow = 0;
};
struct ResetUIMissionState : DirectMessage {};
struct TryPurchasingPropertyWithCard : DirectMessage {
    std::shared_ptr<GameEntity> cardEntity;
    int cardAmountPrice = 0;
};

}  // namespace Velmora
