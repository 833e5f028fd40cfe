#include "spare/store/framework/files/file_utils.h"

#include "data/packing/packed_text.h"
#include "engine/base/text.h"
#include "engine/files/preferences.h"
#include "schema/message/base64.h"
#include "spare/store/framework/message_relay.h"
#include "spare/store/framework/text/localization.h"

namespace Velmora {

namespace {

using namespace LocalizationCoreKeys;

// An empty path is the one argument that can be missing.
struct MissingPathError : ArgumentError {
    MissingPathError() : ArgumentError("The path is empty") {}
};

const Path& Required(const Path& path) {
    if (path.empty()) throw MissingPathError();
    return path;
}

std::string PlayerText(const std::exception& error, std::string_view keyOfBadArgument) {
    std::string_view key = ERROR_NOT_ENOUGH_STORAGE;
    if (const auto* fileError = dynamic_cast<const FileError*>(&error)) {
        switch (fileError->problem) {
            case FileProblem::Denied:
                key = ERROR_UNOTHORIZED_ACCESS_TO_STORAGE;
                break;
            case FileProblem::PathTooLong:
                key = ERROR_SAVEPATH_TO_STORAGE_TOO_LONG;
                break;
            case FileProblem::FolderMissing:
                key = ERROR_STORAGE_DIRECTORY_NOT_FOUND;
                break;
            case FileProblem::FileMissing:
                key = ERROR_STORAGE_FILE_CREATION_FAILED;
                break;
            case FileProblem::Other:
                break;
        }
    } else if (dynamic_cast<const MissingPathError*>(&error)) {
        key = ERROR_INVALID_STORAGE_PATH;
    } else if (dynamic_cast<const ArgumentError*>(&error)) {
        key = keyOfBadArgument;
    }
    return Localization::Instance().GetLocalizedString(key);
}

bool WriteOrReport(const Path& file, std::string_view bytes) {
    try {
        WriteFile(Required(file), bytes);
        return true;
    } catch (const std::exception& error) {
        FrameworkDebugTools::LogError(error.what());
        MessageRelay::Dispatch(CoreMessages::CloseGame, {PlayerText(error, ERROR_TRYING_TO_SAVE_EMPTY_DATA)});
        // The player's data stays out of the log.
        FrameworkDebugTools::LogError("Error writing to `{0}`, Data: {1}", file.string(),
                                      Format("{0} bytes", bytes.size()));
        return false;
    }
}

bool ChangeFolder(void (*change)(const Path&), const Path& path) {
    try {
        change(Required(path));
        return true;
    } catch (const std::exception& error) {
        DirectoryUtils::HandleException(error);
        return false;
    }
}

}  // namespace

std::string FileUtils::CompressString(std::string_view input) {
    return PackText(input);
}

std::string FileUtils::DecompressString(std::string_view input) {
    return UnpackText(input).value_or(std::string(input));
}

bool FileUtils::IsStringCompressed(std::string_view input) {
    const std::string_view text = TrimBlanks(input);
    return text.size() % 4 == 0 && !FromBase64(text).value_or("").empty();
}

std::string FileUtils::LoadStringFromFile(const Path& path, std::string_view fileName,
                                          bool shouldDecompress) {
    if (!FileExists(path / fileName)) return {};
    const std::string bytes = ReadFile(path / fileName);
    const std::optional<std::string_view> text = TakeFromEnvelope(bytes);
    if (!text) throw FormatError(Format("{0} is no file of the framework", fileName));
    return shouldDecompress ? DecompressString(*text) : std::string(*text);
}

bool FileUtils::SaveBinaryToStorage(const Path& path, std::string_view filename, std::string_view contents) {
    return DirectoryUtils::CreateIfNeeded(path) && WriteDataAsBinaryToStorage(path / filename, contents);
}

bool FileUtils::WriteDataAsBinaryToStorage(const Path& saveFilePath, std::string_view data) {
    return WriteOrReport(saveFilePath, PutInEnvelope(data));
}

bool FileUtils::SaveRawDataToStorage(const Path& path, std::string_view filename, std::string_view contents) {
    return DirectoryUtils::CreateIfNeeded(path) && WriteDataAsTextToStorage(path, filename, contents);
}

bool FileUtils::WriteDataAsTextToStorage(const Path& saveFilePath, std::string_view filename,
                                         std::string_view text) {
    if (WriteOrReport(saveFilePath / filename, text)) return true;
    std::error_code ignored;
    FrameworkDebugTools::Log("Current Directory {0}", std::filesystem::current_path(ignored).string());
    return false;
}

void FileUtils::WriteRawStringToStorage(const Path& filePath, std::string_view contents) {
    Guard("writing a file", [&] {
        if (filePath.has_parent_path()) CreateFolder(filePath.parent_path());
        WriteFile(filePath, contents);
    });
}

void FileUtils::SaveByteArrayToStorage(const Path& path, std::string_view filename,
                                       std::string_view contents) {
    DirectoryUtils::CreateIfNeeded(path);
    WriteFile(path / filename, contents);
}

void FileUtils::ChangeReadonlyAttribute(const Path& outputPath, bool setReadonly) {
    using std::filesystem::perm_options, std::filesystem::perms;
    if (!FileExists(outputPath)) return;
    if (setReadonly)
        permissions(outputPath, perms::owner_write | perms::group_write | perms::others_write,
                    perm_options::remove);
    else
        permissions(outputPath, perms::owner_write, perm_options::add);
}

bool DirectoryUtils::CreateIfNeeded(const Path& path) {
    return ChangeFolder(CreateFolder, path);
}

bool DirectoryUtils::RemoveDirectory(const Path& path) {
    return ChangeFolder(DeleteFolder, path);
}

void DirectoryUtils::CopyDirectory(const Path& sourcePath, const Path& destinationPath) {
    if (!FolderExists(sourcePath)) return;
    DeleteFolder(destinationPath);
    CreateFolder(destinationPath);
    CopyFolder(sourcePath, destinationPath);
}

void DirectoryUtils::HandleException(const std::exception& exception) {
    FrameworkDebugTools::LogError(exception.what());
    MessageRelay::Dispatch(CoreMessages::CloseGame, {PlayerText(exception, ERROR_CANNOT_CREATE_DIRECTORY),
                                                     std::string("SaveManager:SaveJSON")});
}

std::vector<std::string> SaveFileUtils::SplitByLength(std::string_view text) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const std::string_view whole = text;
        for (std::size_t i = 0; i < MAX_PACKAGE_SIZE && !text.empty(); ++i) TakeCharacter(text);
        pieces.emplace_back(whole.substr(0, whole.size() - text.size()));
    }
    return pieces;
}

int SaveFileUtils::AddPackagesToDictionary(OrderedMap<std::string, std::string>& dictionary,
                                           std::string_view key, std::string_view text,
                                           int maxNumPackagesSupported, bool appendNumKeyIntoData) {
    std::vector<std::string> pieces = SplitByLength(text);
    const int count = static_cast<int>(pieces.size());
    if (count >= maxNumPackagesSupported) return count;
    if (appendNumKeyIntoData && count > 0) pieces[0].insert(0, std::to_string(count));
    for (int i = 0; i < count; ++i) dictionary[Format("{0}{1}", key, i)] = std::move(pieces[i]);
    return count;
}

void PreferenceStoreX::SetBool(std::string_view name, bool value) {
    Preferences& preferences = Application::Current().Get<Preferences>();
    preferences.SetInt(name, value ? 1 : 0);
    preferences.Save();
}

std::string EncoderUtilities::Base64Encode(std::string_view text) {
    return ToBase64(text);
}

std::string EncoderUtilities::Base64Decoded(std::string_view encoded) {
    const std::optional<std::string> text = FromBase64(encoded);
    if (!text) throw FormatError("The text is not base64");
    return *text;
}

}  // namespace Velmora
