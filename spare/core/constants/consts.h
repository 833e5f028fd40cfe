#pragma once

#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

// Fixed values beside those of core/constants/consts.h.
namespace Consts {

inline constexpr std::string_view BUILDING_FILTERS[] = {"Business",    "Landmark", "Decoration", "Railroad",
                                                        "Residential", "Service",  "Transport",  "Property"};

// As many decimals as a number has
inline const std::string LARGE_NUMBER_FORMAT = "0." + std::string(339, '#');

// Names of categories
inline constexpr std::string_view PACK_FILTER = "Pack", RESOURCE_FILTER = "Resource",
                                  PROPERTY_FILTER = "Property";

// Texts
inline constexpr std::string_view ON = "ON", OFF = "OFF", UNDEFINED = "#UNDEFINED#", UNDERSCORE_DOUBLE = "__",
                                  UNDERSCORE_SINGLE = "_", WHITESPACE = " ", NEWLINE = "\n";

// How far apart equal numbers may be
inline constexpr float EPSILON = 0.00001f;

// Where a search for the least or the greatest begins
inline constexpr int MIN_INIT_INT = std::numeric_limits<int>::max(),
                     MAX_INIT_INT = std::numeric_limits<int>::min();
inline constexpr float MIN_INIT_FLOAT = std::numeric_limits<float>::max(),
                       MAX_INIT_FLOAT = std::numeric_limits<float>::lowest();

// Values that stand for none
inline constexpr int FAIL_VALUE = -10000, NOT_INIT = -1, BEFORE_ZERO = -1, INDEX_NONE = -1, UNAVAILABLE = -1,
                     RESET = 0;

// Comparison results
inline constexpr int SORT_ORDERED = -1, SORT_EQUAL = 0, SORT_INVERTED = 1;

// Counts and positions
inline constexpr int NONE = 0, ONE_ITEM = 1, TWO_ITEMS = 2, THREE_ITEMS = 3, COUNT_TO_INDEX = -1, X = 0,
                     Y = 1, Z = 2, FIRST_ITEM = 0, SECOND_ITEM = 1, THIRD_ITEM = 2, FOURTH_ITEM = 3,
                     PREVIOUS_ITEM = -1, NEXT_ITEM = 1;

// Frames and passes
inline constexpr int WAIT_NEXT_FRAME = 1, WAIT_5_FRAMES = 5, WAIT_10_FRAMES = 10, FIRST_PASS = 0,
                     SECOND_PASS = 1, THIRD_PASS = 2, FOURTH_PASS = 3, TWO_PASS = 2, THREE_PASS = 3,
                     FOUR_PASS = 4;

// Geometry and display
inline constexpr float DEGREE_00 = 0, DEGREE_45 = 45, DEGREE_90 = 90, SEA_LEVEL = 0, ZERO_ALPHA = 0,
                       MAX_ALPHA = 1, SMALLEST_SCALE = 0, NORMAL_SCALE = 1, CIRCLE_CIRCUMFERENCE = 6.2831855f;

inline constexpr int LEVEL_ONE = 1, NEXT_LEVEL_INCREMENT = 1;

inline constexpr int INT_TO_LONG_OFFSET = 32, FLOAT_TO_INT_PERCENTAGE_MULTIPLIER = 100;

// Time
inline constexpr int SECONDS_IN_ONE_HOUR = 3600, SECONDS_IN_ONE_MINUTE = 60, TIMESTAMP_LEN = 5;
inline constexpr float THIRTIETH_OF_A_SECOND = 1.0f / 30, FIFTEENTH_OF_A_SECOND = 1.0f / 15,
                       TENTH_OF_A_SECOND = 0.1f, HALF_OF_A_SECOND = 0.5f, ONE_SECOND = 1;

// Whether the player came back
inline constexpr int RETENTION_EVENT_WAS_SENT = 1, RETENTION_EVENT_DEFAULT_VALUE = 0;

// Keys of the texts on the loading screen, without their number
inline constexpr std::string_view LOADING_FLAVOR_TEXT_MAIN_PREFIX = "MAIN_LOADING_SCREEN_FLAVOR_TEXT_",
                                  LOADING_FLAVOR_TEXT_AC_PREFIX = "AC_LOADING_SCREEN_FUN_FACTS_",
                                  LOADING_FLAVOR_TEXT_LONDON_PREFIX = "LONDON_LOADING_SCREEN_FUN_FACTS_",
                                  LOADING_FLAVOR_TEXT_PARIS_PREFIX = "PARIS_LOADING_SCREEN_FUN_FACTS_";

inline constexpr std::string_view MISSION_VIEW = "MissionView";

}  // namespace Consts

// Folders and groups of assets
namespace ConstsFolders {

inline constexpr std::string_view FOLDER_SPLIT = "/", ANIMATION_LIBRARY = "AnimationLibrary/";
inline constexpr std::string_view ADDRESSED_ASSET_ALL = "Core", ADDRESSED_ASSET_LIBRARIES = "SpriteLibraries",
                                  ADDRESSED_ASSET_CITY_UI = "CommonCityUI",
                                  ADDRESSED_ASSET_COMMON_UI = "CommonSystemUI";

// "AudioSettings/" for AudioSettings
std::vector<std::string> ToFolders(std::span<const std::string> names);

// "Core_AudioSettings" for AudioSettings
std::vector<std::string> ToAddressedAssetCoreGroup(std::span<const std::string> names);

}  // namespace ConstsFolders

}  // namespace Velmora
