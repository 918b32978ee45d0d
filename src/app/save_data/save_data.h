// Everything that the client keeps on the device: one file for the installation, one for the selected player.

#pragma once

#include "app/save_data/file_storage.h"
#include "app/save_data/save_text.h"
#include "app/singleton.h"

namespace app {

class SaveData : public Singleton<SaveData> {
 public:
  SaveData();

  // The installation's file, at boot.
  engine::Task<> LoadAsync() { return globalStorage.LoadAsync(); }
  bool IsLoaded() const { return globalStorage.IsLoaded(); }
  // The player's file, at login.
  void SetPlayerId(uint64_t playerId);
  engine::Task<> LoadAsyncPlayer();

  // None when the key is missing or without a text. Before the login no player key is there.
  std::optional<std::string> GetData(SaveDataKey key) const;
  // The text read as a T; `otherwise` when there is none or it says no T.
  template <class T>
  T GetData(SaveDataKey key, T otherwise) const {
    const auto text = GetData(key);
    return text ? FromSaveText(*text, otherwise) : otherwise;
  }
  // Also true for a key without a text.
  bool IsExistData(SaveDataKey key) const;

  void SetData(SaveDataKey key, std::optional<std::string> text);
  template <class T>
    requires requires(const T& value) { ToSaveText(value); }
  void SetData(SaveDataKey key, const T& value) {
    SetData(key, std::optional<std::string>(ToSaveText(value)));
  }
  void DeleteData(SaveDataKey key);

  // Writes what changed since the last save; the end of the client and the way to the background do so too. The waits
  // start a save if one is needed.
  engine::Task<> SaveAsync();
  void SaveSync();
  engine::Task<> WaitForSaveCompleted();

  engine::Task<> ClearSaveData();
  // Forgets the selected player and everything else but the chosen world.
  engine::Task<> DeleteSaveData();

  // Changes of the installation's keys.
  rx::Observable<SaveDataKey> ObserveChanged() const { return globalStorage.ObserveChanged(); }
  rx::Observable<rx::Unit> ObserveChanged(SaveDataKey key) const;

 private:
  const FileStorage* StorageOf(SaveDataKey key) const;
  FileStorage* StorageOf(SaveDataKey key);
  std::filesystem::path FileNamePlayer() const;

  FileStorage globalStorage;
  std::unique_ptr<FileStorage> playerStorage;  // none before the login
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
