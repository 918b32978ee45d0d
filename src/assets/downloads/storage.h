// Knows which resources there are and which of them lie on the device.

#pragma once

#include "app/singleton.h"
#include "assets/downloads/resource_list.h"
#include "engine/task/task.h"
#include "net/request_option.h"

namespace assets {

class Storage : public app::Singleton<Storage> {
 public:
  Storage();

  // At the title, once the server has told the list's version (net::DataVersions): from the device if that is what it
  // has, else what has changed since, or all of it. False when that failed: the player was told, and the client starts
  // anew. A forced update, in the middle of a session, goes in the background and may be asked for again.
  engine::Task<bool> RequestResourceList(bool isForceUpdate = false);
  // The next start fetches all of it.
  void DeleteResourceListCache() const;

  const ResourceList& Files() const { return files; }
  bool IsExistResourceList(uint32_t id) const { return files.contains(id); }
  uint32_t GetSize(uint32_t id) const;  // 0 for an unknown one

  // There or not. For an unknown resource a path where nothing is.
  std::filesystem::path FileOf(uint32_t id) const;
  // Whether it was downloaded as the list has it now.
  bool IsDownloaded(uint32_t id) const;
  // The same, and nobody has deleted the file since.
  bool IsExistCache(uint32_t id) const;

  void AddDownloadedList(uint32_t id);
  // Deletes the file that was downloaded for it if the list has another by now.
  void CheckDeleteCache(uint32_t id);
  // Deletes its file, which is damaged.
  void DeleteCache(uint32_t id);
  // Deletes everything that was ever downloaded, the master data too.
  void RecreateDirectory();

  // Writes down which files were downloaded, if that has changed.
  bool IsSaveRequestDownloadList() const { return isSaveRequestDownloadList; }
  void Save();
  engine::Task<> SaveAsync();

 private:
  using OptionalList = std::optional<ResourceList>;
  engine::Task<OptionalList> Load();
  engine::Task<OptionalList> Download(int64_t known, ResourceList earlier, net::RequestOption option);
  engine::Task<> FindLostDownloads();

  ResourceList files;
  ResourceList downloaded;
  bool isSaveRequestDownloadList = false;
};

}  // namespace assets
