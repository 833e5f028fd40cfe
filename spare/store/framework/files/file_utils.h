#pragma once

#include <exception>

#include "engine/files/files.h"
#include "spare/store/framework/json.h"

namespace Velmora {

// What the player is told when the storage fails.
namespace LocalizationCoreKeys {
inline constexpr std::string_view ERROR_UNOTHORIZED_ACCESS_TO_STORAGE =
    "error_unauthorized_access_to_storage";
inline constexpr std::string_view ERROR_SAVEPATH_TO_STORAGE_TOO_LONG = "error_savepath_to_storage_too_long";
inline constexpr std::string_view ERROR_INVALID_STORAGE_PATH = "error_invalid_storage_path";
inline constexpr std::string_view ERROR_CANNOT_CREATE_DIRECTORY = "error_cannot_create_directory";
inline constexpr std::string_view ERROR_STORAGE_DIRECTORY_NOT_FOUND = "error_storage_directory_not_found";
inline constexpr std::string_view ERROR_STORAGE_FILE_CREATION_FAILED = "error_storage_file_creation_failed";
inline constexpr std::string_view ERROR_NOT_ENOUGH_STORAGE = "error_not_enough_storage";
inline constexpr std::string_view ERROR_TRYING_TO_SAVE_EMPTY_DATA = "error_trying_to_save_empty_data";
}  // namespace LocalizationCoreKeys

// The framework's files, on top of the engine's. A function that returns a bool throws nothing: it logs a
// failure, sends CoreMessages::CloseGame and returns false. The others throw what the engine throws.
namespace FileUtils {

std::string CompressString(std::string_view input);
std::string DecompressString(std::string_view input);  // what isn't packed comes back as it is
bool IsStringCompressed(std::string_view input);       // by its base64 alone

template <class T>
std::string ObjectToJSON(const T& object) {
    return IndentJson(ObjectToCompactJson(object));
}
template <class T>
T LoadFromJSON(std::string_view jsonString) {
    T object{};
    ReadJson(jsonString, object);
    return object;
}

// "Binary" files hold their text in an envelope (data/packing/packed_text.h). A missing one reads as empty.
std::string LoadStringFromFile(const Path& path, std::string_view fileName, bool shouldDecompress);
bool SaveBinaryToStorage(const Path& path, std::string_view filename, std::string_view contents);
bool WriteDataAsBinaryToStorage(const Path& saveFilePath, std::string_view data);

bool SaveRawDataToStorage(const Path& path, std::string_view filename, std::string_view contents);
bool WriteDataAsTextToStorage(const Path& saveFilePath, std::string_view filename, std::string_view text);
void WriteRawStringToStorage(const Path& filePath, std::string_view contents);  // only logs a failure
void SaveByteArrayToStorage(const Path& path, std::string_view filename, std::string_view contents);

template <class T>
bool WriteJsonAsTextToStorage(const Path& saveFilePath, std::string_view filename, const T& object) {
    return SaveRawDataToStorage(saveFilePath, filename, ObjectToJSON(object));
}
template <class T>
bool WriteJsonAsBinaryToStorage(const Path& saveFilePath, std::string_view filename, const T& object) {
    return SaveBinaryToStorage(saveFilePath, filename, ObjectToJSON(object));
}

void ChangeReadonlyAttribute(const Path& outputPath, bool setReadonly);

}  // namespace FileUtils

namespace DirectoryUtils {

bool CreateIfNeeded(const Path& path);
bool RemoveDirectory(const Path& path);
void CopyDirectory(const Path& sourcePath, const Path& destinationPath);  // in place of what is there
void HandleException(const std::exception& exception);

}  // namespace DirectoryUtils

// For backends that limit the length of a value.
namespace SaveFileUtils {

inline constexpr std::size_t MAX_PACKAGE_SIZE = 9500;
inline constexpr int MAX_NUM_PACKAGES_SUPPORTED = 10;

std::vector<std::string> SplitByLength(std::string_view text);
// Stores the pieces as key0, key1 ... and returns their number. With `maxNumPackagesSupported` of them or more it
// stores none.
int AddPackagesToDictionary(OrderedMap<std::string, std::string>& dictionary, std::string_view key,
                            std::string_view text, int maxNumPackagesSupported, bool appendNumKeyIntoData);

}  // namespace SaveFileUtils

namespace PreferenceStoreX {
void SetBool(std::string_view name, bool value);  // as 1 or 0
}

namespace EncoderUtilities {
std::string Base64Encode(std::string_view text);
std::string Base64Decoded(std::string_view encoded);  // throws a FormatError
}  // namespace EncoderUtilities

}  // namespace Velmora
