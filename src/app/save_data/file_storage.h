// One save file: texts by key, read whole, changed in memory and written back whole.
//
// After a crash the file is the old one or the new one. A save that failed is tried again by the next one.

#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "app/save_data/save_data_key.h"
#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace app {

class FileStorage {
 public:
  using Data = std::map<SaveDataKey, std::optional<std::string>>;

  explicit FileStorage(std::filesystem::path path);
  ~FileStorage();

  // A missing file is an empty one. What cannot be read counts as empty too, but is kept: "save.damaged".
  engine::Task<> LoadAsync();
  bool IsLoaded() const { return data.has_value(); }

  // A key can be there without a text.
  bool IsExistData(SaveDataKey key) const { return data && data->contains(key); }
  std::optional<std::string> GetData(SaveDataKey key) const;
  void SetData(SaveDataKey key, std::optional<std::string> value);
  bool DeleteData(SaveDataKey key);  // whether it was there
  void ClearData();
  rx::Observable<SaveDataKey> ObserveChanged() const { return changed.Observe(); }

  engine::Task<> SaveAsync();
  void SaveSync();
  // Whether there are changes that no save has dealt with yet, successfully or not.
  bool IsSaveRequest() const;

 private:
  struct File;

  engine::Task<> Load();
  void Changed(SaveDataKey key);

  std::optional<Data> data;
  uint64_t version = 0;        // counts the changes
  std::shared_ptr<File> file;  // lives on while a worker writes
  engine::Task<> loading;
  rx::Subject<SaveDataKey> changed;
};

}  // namespace app
