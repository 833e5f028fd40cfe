#pragma once

#include "engine/files/files.h"

namespace Velmora {

// A cache that comes with the game, as an asset.
struct DatabaseCacheContainer {
    std::string data;
};

// Downloaded contents by their app keys, kept in a file.
struct ContentLocalSave : ContentLocalSaveFields {
    ContentLocalSave() = default;
    explicit ContentLocalSave(Path filePath) : filePath(std::move(filePath)) {}

    // Empty when the file is missing or broken: what is in it can be had again.
    static ContentLocalSave Load(const Path& filePath);
    static ContentLocalSave LoadFromBytes(std::string_view bytes, const Path& filePath);
    static ContentLocalSave LoadFromResources(const Path& filePath);  // from a DatabaseCacheContainer
    void Save() const;                                                // throws FileError

    static Path GetCachePath(std::string_view fileName);  // creates the folder
    static void CleanUpOldPath();                         // deletes what older versions kept elsewhere

    Path filePath;
};

}  // namespace Velmora
