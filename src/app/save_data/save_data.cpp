#include "app/save_data/save_data.h"

#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"

namespace app {

SaveData::SaveData() : globalStorage(engine::AppFolders().persistent / "save") {
  const auto& life = engine::AppServices().life;
  subscriptions << life.ObserveQuit().Subscribe([this](auto) { SaveSync(); })
                << life.ObservePause().Subscribe([this](bool isPaused) {
                     if (isPaused) SaveSync();
                   });
}

void SaveData::SetPlayerId(uint64_t playerId) { SetData(SaveDataKey::SelectedPlayerId, playerId); }

engine::Task<> SaveData::LoadAsyncPlayer() {
  if (GetData(SaveDataKey::SelectedPlayerId, uint64_t(0)) == 0) throw engine::InvalidOperation("PlayerID is not set.");
  if (playerStorage) playerStorage->SaveSync();
  playerStorage = std::make_unique<FileStorage>(FileNamePlayer());
  return playerStorage->LoadAsync();
}

// File names of players in the first world have no world number.
std::filesystem::path SaveData::FileNamePlayer() const {
  const auto number = GetData(SaveDataKey::ApiWorldNumber, 0u);
  const auto world = GetData(SaveDataKey::ApiWorld).value_or("") + (number < 2 ? "" : std::to_string(number) + "_");
  return engine::AppFolders().persistent / ("save" + world + GetData(SaveDataKey::SelectedPlayerId).value_or("0"));
}

const FileStorage* SaveData::StorageOf(SaveDataKey key) const {
  return IsPlayerDataKey(key) ? playerStorage.get() : &globalStorage;
}
FileStorage* SaveData::StorageOf(SaveDataKey key) {
  return const_cast<FileStorage*>(std::as_const(*this).StorageOf(key));
}

std::optional<std::string> SaveData::GetData(SaveDataKey key) const {
  const auto* storage = StorageOf(key);
  return storage ? storage->GetData(key) : std::nullopt;
}

bool SaveData::IsExistData(SaveDataKey key) const {
  const auto* storage = StorageOf(key);
  return storage && storage->IsExistData(key);
}

void SaveData::SetData(SaveDataKey key, std::optional<std::string> text) {
  auto* storage = StorageOf(key);
  if (!storage) {
    engine::LogWarning(engine::Format("No player is logged in: {0} is not saved.", uint32_t(key)));
    return;
  }
  if (!storage->IsLoaded()) throw engine::InvalidOperation("FileStorage is not ready.");
  storage->SetData(key, std::move(text));
}

void SaveData::DeleteData(SaveDataKey key) {
  if (auto* storage = StorageOf(key)) storage->DeleteData(key);
}

engine::Task<> SaveData::SaveAsync() {
  std::vector<engine::Task<>> saves{globalStorage.SaveAsync()};
  if (playerStorage) saves.push_back(playerStorage->SaveAsync());
  return engine::WhenAll(std::move(saves));
}

void SaveData::SaveSync() {
  globalStorage.SaveSync();
  if (playerStorage) playerStorage->SaveSync();
}

engine::Task<> SaveData::WaitForSaveCompleted() {
  do {
    co_await SaveAsync();
  } while (globalStorage.IsSaveRequest() || (playerStorage && playerStorage->IsSaveRequest()));
}

engine::Task<> SaveData::ClearSaveData() {
  globalStorage.ClearData();
  if (playerStorage) playerStorage->ClearData();
  return SaveAsync();
}

engine::Task<> SaveData::DeleteSaveData() {
  constexpr SaveDataKey kKept[] = {SaveDataKey::ApiWorld, SaveDataKey::ApiWorldNumber};  // the chosen world
  std::vector<std::pair<SaveDataKey, std::string>> kept;
  for (const SaveDataKey key : kKept) {
    if (const auto text = GetData(key)) kept.emplace_back(key, *text);
  }
  const auto file = FileNamePlayer();
  co_await WaitForSaveCompleted();  // otherwise a running save could restore the player's file
  playerStorage = nullptr;
  std::filesystem::remove(file);
  globalStorage.ClearData();
  for (const auto& [key, text] : kept) SetData(key, text);
  co_await SaveAsync();
}

rx::Observable<rx::Unit> SaveData::ObserveChanged(SaveDataKey key) const {
  return ObserveChanged().Where([key](SaveDataKey changed) { return changed == key; }).AsUnit();
}

}  // namespace app
