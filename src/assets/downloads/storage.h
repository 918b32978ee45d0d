// Manages the resource list and the downloaded files.

#pragma once

#include <set>

#include "app/singleton.h"
#include "assets/downloads/resource_list.h"
#include "engine/task/task.h"
#include "net/request_option.h"

namespace assets {

class Storage : public app::Singleton<Storage> {
 public:
  Storage();

  // Updates the resource list at the title, once the server has sent its version (net::DataVersions). It comes from the
  // device if it is current; otherwise the changes or the whole list are downloaded. Returns false if that failed: the
  // player has seen a message and the client restarts. A forced update during a session runs in the background and may
  // be repeated.
  engine::Task<bool> RequestResourceList(bool isForceUpdate = false);
  // Makes the next start download the whole list.
  void DeleteResourceListCache() const;

  const ResourceList& Files() const { return files; }
  bool IsExistResourceList(uint32_t id) const { return files.contains(id); }
  uint32_t GetSize(uint32_t id) const;  // 0 for an unknown resource

  // Returns the path even if the file doesn't exist. For an unknown resource, no file has that path.
  std::filesystem::path FileOf(uint32_t id) const;
  // Tells whether the resource's current version was downloaded.
  bool IsDownloaded(uint32_t id) const;
  // Also checks that the file still exists.
  bool IsExistCache(uint32_t id) const;

  // Tells whether the client has ended more than once while it read that file, which is left out then. The server may
  // offer another one, and the player may clear the cache or, if the game can't do without the file, try it again.
  bool IsHarmful(const std::filesystem::path& file) const { return harmful.contains(file.filename().string()); }
  void TryHarmfulAgain(uint32_t id);

  void AddDownloadedList(uint32_t id);
  // Deletes the resource's file if it is outdated.
  void CheckDeleteCache(uint32_t id);
  // Deletes a damaged file.
  void DeleteCache(uint32_t id);
  // Deletes all downloaded files and the master data.
  void RecreateDirectory();

  // Saves the list of downloaded files if it has changed.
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
  std::set<std::string> harmful;
  bool isSaveRequestDownloadList = false;
};

}  // namespace assets
