// All data that the client saves on the device: a file for the installation and a file for the selected player.

#pragma once

#include "app/save_data/file_storage.h"
#include "app/save_data/save_text.h"
#include "app/singleton.h"

namespace app {

class SaveData : public Singleton<SaveData> {
 public:
  SaveData();

  // Loads the installation's file, at boot.
  engine::Task<> LoadAsync() { return globalStorage.LoadAsync(); }
  bool IsLoaded() const { return globalStorage.IsLoaded(); }
  // Selects the player and loads their file, at login.
  void SetPlayerId(uint64_t playerId);
  engine::Task<> LoadAsyncPlayer();

  // None if the key or its text is missing. Player keys are missing before the login.
  std::optional<std::string> GetData(SaveDataKey key) const;
  // Returns the text converted to a T, or `otherwise` if it is missing or invalid.
  template <class T>
  T GetData(SaveDataKey key, T otherwise) const {
    const auto text = GetData(key);
    return text ? FromSaveText(*text, otherwise) : otherwise;
  }
  // Tells whether the key exists, even without a text.
  bool IsExistData(SaveDataKey key) const;

  void SetData(SaveDataKey key, std::optional<std::string> text);
  template <class T>
    requires requires(const T& value) { ToSaveText(value); }
  void SetData(SaveDataKey key, const T& value) {
    SetData(key, std::optional<std::string>(ToSaveText(value)));
  }
  void DeleteData(SaveDataKey key);

  // Writes the changes since the last save. This also happens when the client ends or goes to the background. The Wait
  // functions start a save if one is needed.
  engine::Task<> SaveAsync();
  void SaveSync();
  engine::Task<> WaitForSaveCompleted();

  engine::Task<> ClearSaveData();
  // Deletes the selected player's data and the installation's, except for the selected world.
  engine::Task<> DeleteSaveData();

  // Emits changed keys of the installation's file.
  rx::Observable<SaveDataKey> ObserveChanged() const { return globalStorage.ObserveChanged(); }
  rx::Observable<rx::Unit> ObserveChanged(SaveDataKey key) const;

 private:
  const FileStorage* StorageOf(SaveDataKey key) const;
  FileStorage* StorageOf(SaveDataKey key);
  std::filesystem::path FileNamePlayer() const;

  FileStorage globalStorage;
  std::unique_ptr<FileStorage> playerStorage;  // null before the login
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
