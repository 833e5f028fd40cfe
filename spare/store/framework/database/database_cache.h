#pragma once

#include <optional>

#include "engine/files/files.h"
#include "engine/routine/routine.h"
#include "spare/store/framework/database/database_service.h"
#include "spare/store/framework/database/database_version.h"

// The copy of the database on the device: one file for each table, and four that hold the versions.
namespace Velmora::DatabaseCache {

Path Folder();

// Fills it from the built-in copy when a file is missing or the game has brought a newer one.
Routine Verify();

std::string ReadText(std::string_view filename);  // plain; empty when it is missing or damaged
std::optional<DatabaseVersionInfo> ReadVersions();

// The versions are written last, and only when all files were: a cache never claims to be newer than it is.
void Save(const DatabaseTexts& files, const std::optional<DatabaseVersionInfo>& versions);

}  // namespace Velmora::DatabaseCache
