#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/routine/routine.h"
#include "spare/store/framework/database/database_version.h"

namespace Velmora {

class BaseDatabaseComponent;
class IDatabaseService;
class ServiceDatabaseComponent;

// On the message relay. "Success" means that the data is one bool.
enum class DatabaseEvent {
    ServiceVersionLoadComplete,  // success: the backend's versions have arrived
    JsonServiceLoadComplete,     // success: the backend's files are in use, or the cache was current
    SystemServiceLoadComplete,   // every component that loads itself has data
    LocalLoadComplete,           // success: the built-in copy or the cache is in use
    NewDatabaseLoadComplete,     // never sent
    ForceUpdate                  // the application is too old for the backend's database
};

// Gives each database component its file: from the copy that ships with the game, from a cache on the device, or
// from the backend. A load takes a frame for each file and tells of its end on the relay; start no other before.
namespace DatabaseLoader {

inline constexpr std::string_view DATABASE_SOURCE_KEY = "UsesEmbeddedDatabase";  // a preference
// Keys of the title data, and names of files.
inline constexpr std::string_view DATABASE_VERSION = "DatabaseVersion";
inline constexpr std::string_view VERSION_INFO = "VersionInfo";
inline constexpr std::string_view ANDROID_MIN_VERSION = "androidMinVersion";
inline constexpr std::string_view IOS_MIN_VERSION = "iosMinVersion";
inline constexpr std::string_view PLATFORM_MIN_VERSION = ANDROID_MIN_VERSION;
inline constexpr std::string_view SAVE_VERSION = "saveVersion";
inline constexpr std::string_view CLOUDSCRIPT_MAP = "CloudscriptMap";

void RegisterService(std::shared_ptr<IDatabaseService> aDatabaseService);
// In place of an earlier one with the same file name. Components call it themselves.
void RegisterDatabaseComponent(BaseDatabaseComponent& databaseComponent);
void RegisterDatabaseComponent(ServiceDatabaseComponent& serviceComponent);
// The living ones that are given a file, in the order of their registration.
std::vector<Ref<BaseDatabaseComponent>> JsonComponents();

Routine LoadResourcesDatabase();
Routine TryLoadCachedDatabase();
void StartTryLoadCachedDatabase();
const std::optional<DatabaseVersionInfo>& CachedDatabaseVersion();

// These need a service. The first fetches the files whose version has gone up; the second all, for a cache that
// couldn't be read.
void TryLoadDatabaseVersionFromService();
void TryLoadCompleteDatabaseFromService();

void InitializeServiceComponents();

}  // namespace DatabaseLoader

}  // namespace Velmora
