// A save file with texts by key: read as a whole, changed in memory, and written back as a whole.
//
// After a crash the file has either its old or its new content. The next save repeats a failed one.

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

  // A missing file is treated as empty. So is an unreadable one, which is kept as "save.damaged".
  engine::Task<> LoadAsync();
  bool IsLoaded() const { return data.has_value(); }

  // Tells whether the key exists; its text may be missing.
  bool IsExistData(SaveDataKey key) const { return data && data->contains(key); }
  std::optional<std::string> GetData(SaveDataKey key) const;
  void SetData(SaveDataKey key, std::optional<std::string> value);
  bool DeleteData(SaveDataKey key);  // returns whether it existed
  void ClearData();
  rx::Observable<SaveDataKey> ObserveChanged() const { return changed.Observe(); }

  engine::Task<> SaveAsync();
  void SaveSync();
  // Tells whether there are changes that no save has tried to write yet.
  bool IsSaveRequest() const;

 private:
  struct File;

  engine::Task<> Load();
  void Changed(SaveDataKey key);

  std::optional<Data> data;
  uint64_t version = 0;        // incremented by each change
  std::shared_ptr<File> file;  // shared with the worker that writes
  engine::Task<> loading;
  rx::Subject<SaveDataKey> changed;
};

}  // namespace app
