#pragma once

#include <cstddef>

namespace Velmora::SaveSettings {

inline constexpr char PACK_NAME[] = "SaveData";
inline constexpr char PACK_EXTENSION[] = ".vlmpak";
inline constexpr char TABLE_OF_CONTENT_KEY[] = "SaveData.TableOfContent";  // the backend's list of packs
inline constexpr char MASTER_PACK_NAME_FORMAT[] = "SaveData{0}.vlmpak";
inline constexpr char GAME_PACK_NAME_FORMAT[] = "SaveData{0:000}.vlmpak";

// A pack takes records until it reaches this size; a larger record gets a pack of its own.
inline constexpr std::size_t SAVE_MAX_BYTE_SIZE = 1000;

}  // namespace Velmora::SaveSettings
