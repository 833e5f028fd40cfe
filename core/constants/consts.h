#pragma once

#include <string_view>

namespace Velmora {

// Fixed values that many rooms share.
namespace Consts {

// What a player without a name or a picture goes by
inline constexpr const char *NO_NAME = "NO NAME", *DEFAULT_TOKEN = "PlayerToken_Silver_Quillhound";

// How a popup was left, for analytics
inline constexpr const char *POSITIVE_RESPONSE = "positiveResponse", *NEGATIVE_RESPONSE = "negativeResponse",
                            *CLOSED_RESPONSE = "closed", *PURCHASED_RESPONSE = "purchased";

// Where something was bought
inline constexpr const char* SHOP_PURCHASE_ORIGIN = "Store";

// Why the map was loaded
inline constexpr const char *MAP_LOADED_FROM_GAME_START = "GameStart",
                            *MAP_LOADED_FROM_RESTART = "appRestarted";

inline constexpr float ONE_FRAME_IN_SECONDS = 0.034f;

// The first session's time, and the events that are sent once so many hours after it
inline constexpr const char *INITIAL_SESSION_DATE_TIME = "initialSessionDateTime",
                            *ONE_HOUR_EVENT_KEY = "OneHourEvent",
                            *EIGHT_TEEN_HOUR_EVENT_KEY = "eighTenHourSessionEvent",
                            *TWENTY_FOUR_HOUR_EVENT_KEY = "twentyFourHourSessionEvent";
inline constexpr int ONE_HOUR_EARLY_DAY_SESSION_TIME = 1, EIGHTEEN_HOUR_LATE_DAY_SESSION_TIME = 18,
                     TWENTY_FOUR_HOUR_RETENTION_DAY_SESSION_TIME = 24;

inline constexpr const char* GAME_INTRO_CINEMATIC = "GameIntro";

// Stores, as receipts name them and as the backend does
inline constexpr const char *RECEIPT_STORE_APPLE = "AppleAppStore", *RECEIPT_STORE_GOOGLE = "GooglePlay",
                            *APPLE_TRANSACTION_SERVER = "APPLE", *GOOGLE_TRANSACTION_SERVER = "GOOGLE";

// Keys of local preferences
inline constexpr std::string_view APPLE_USER_ID_KEY = "AppleUserId",
                                  PLAYER_ACCOUNT_LINKED_WITH_GOOGLE = "UserAccountIsLinkedWithGoogle",
                                  DEVICE_LOGIN_COMPLETED = "DeviceLoginDone",
                                  IS_SAVE_TRANSFER_KEY = "IsSaveTransfer";

}  // namespace Consts

// Files and folders of the local cache
namespace ConstsCache {

inline constexpr std::string_view CACHE_EXTENSION = ".protopak";
inline constexpr std::string_view LOCAL_RESOURCE_PATH = "LocalCache", LOCAL_RESOURCE_PATH_OLD = "LocalData";

}  // namespace ConstsCache

}  // namespace Velmora
