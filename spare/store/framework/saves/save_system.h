#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/files/files.h"

namespace Velmora {

class BaseSaveComponent;
class ISaveService;

// The framework's saves, apart from the game's. Its owner calls RegisterService, Initialize, LoadNewGames when it
// IsFirstGame, TryLoadLocal, and then Update in every frame. Loads tell of their end with a SaveEvent.
namespace SaveSystem {

inline constexpr double PERIOD_BETWEEN_SAVES = 1.5;
inline constexpr double PERIOD_BETWEEN_UPLOADS = 120;
inline constexpr std::string_view DEFAULT_SAVES_PATH = "DefaultSaves/";
inline constexpr std::string_view STARTER_DATA_FOLDER = "StarterData";
inline constexpr std::string_view LOG_CHANNEL = "<color=orange>[SaveSystem]</color>";

void RegisterService(std::shared_ptr<ISaveService> aSaveService);
void Initialize();
Path BaseSavePath();
const Path& SavePath();  // the player's folder; empty without a service

// Components call these themselves.
void RegisterSaveComponent(BaseSaveComponent& saveComponent);
void UnregisterSaveComponent(BaseSaveComponent& saveComponent);

bool IsFirstGame();  // until something saved was loaded
void SetIsFirstGame(bool value);
void LoadNewGames();
void TryLoadLocal();  // a file that can't be read is set aside as "NAME.broken"
void TryLoadFromService();
void ClearLoadedSaveData();
std::string GetStarterSaveData(std::string_view fileName);
void Upgrade(std::uint32_t savedVersion, std::uint32_t targetVersion);

bool IsLoggedIn();
bool CanSave();
std::string SaveErrorMessage();

// A request stands until the disk's period has passed.
void RequestSave();
void RequestImmediateSave();
void DisableSave();  // until Initialize
void Save(std::string_view saveType);
void SaveAll();
void Update();

void ResetSaveFile(std::string_view filename);
void ResetAllSaves();  // the remote ones too

}  // namespace SaveSystem

}  // namespace Velmora
