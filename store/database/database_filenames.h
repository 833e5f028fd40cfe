/*
 * Names the tables as they are called in their files. GameStoreDatabase finds a table by the part
 * of a title data key before the first hyphen, so the name of a table it should replace must not
 * contain one.
 */
#pragma once

#include <string_view>

namespace Velmora::DatabaseFilenames {

inline constexpr std::string_view PLAYER_LEVEL = "PlayerLevel";
inline constexpr std::string_view SEGMENT_SETTINGS = "SegmentSettings";
inline constexpr std::string_view GAMESTORE_CONFIG_FILE_NAME = "GameStoreConfig";
inline constexpr std::string_view GAMESTORE_DATA_FILE_NAME = "GameStoreData";
inline constexpr std::string_view GAMESTORE_CARDPACK_DATA_FILE_NAME = "GameStoreCardPackData";
inline constexpr std::string_view GAMESTORE_ENDLESS_ITEM_DATA_FILE_NAME = "GameStoreEndlessItemData";
inline constexpr std::string_view GAMESTORE_ENDLESS_TAB_DATA_FILE_NAME = "GameStoreEndlessTabData";
inline constexpr std::string_view GAMESTORE_CONTENT_DATA_FILE_NAME = "GameStoreContentData";
// The text says Override where the constant says OVERRIDER; only the text counts in a lookup.
inline constexpr std::string_view GAMESTORE_CONTENT_OVERRIDER_DATA_FILE_NAME = "GameStoreContentOverrideData";
inline constexpr std::string_view GAMESTORE_REQUIREMENTS_DATA_FILE_NAME = "GameStoreRequirementsData";
inline constexpr std::string_view INTERSTITIALS_DATA_FILE_NAME = "InterstitialData";

}  // namespace Velmora::DatabaseFilenames
