// Downloads the files of resources, a few at a time, in the order of the requests.

#pragma once

#include <deque>
#include <unordered_map>
#include <vector>

#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/task/task.h"

namespace assets {

struct DownloadFailed : engine::Error {
  using Error::Error;
};
// The device can't save the file.
struct FileUnsaved : DownloadFailed {
  using DownloadFailed::DownloadFailed;
};
// The server has no such file, or sends another one in its place.
struct FileUnavailable : DownloadFailed {
  using DownloadFailed::DownloadFailed;
};

// Sounds and movies are the same on all platforms and have a separate folder.
enum class ContentFolder { Platform, Share };

struct Download {
  const uint32_t id;
  const ContentFolder folder;
  float progress = 0;               // 0 to 1
  engine::TaskSource<> finish;      // throws DownloadFailed
  std::weak_ptr<const void> claim;  // expires when nobody needs the file any more
};

class Downloads : public app::Singleton<Downloads> {
 public:
  // Starts or joins a download. Releasing the last reference cancels it, unless data is already arriving.
  std::shared_ptr<const Download> Fetch(uint32_t id, ContentFolder folder = ContentFolder::Platform);

  // Allows more simultaneous downloads, for the duration of a bulk download.
  void ExtendDownloadLine(size_t count) { extraLines = count, StartNext(); }
  void ClearExtendDownloadLine() { extraLines = 0; }

  // Starts a bulk download of that size, to which the following values refer.
  void StartDownload(uint64_t bytes);
  uint64_t GetCurrentDownloadSize() const;
  float GetCurrentDownloadProgress() const;  // 0 to 1
  int GetDownloadedCount() const { return doneCount; }

 private:
  using DownloadPtr = std::shared_ptr<Download>;

  static std::shared_ptr<const Download> Claim(const DownloadPtr& download);
  void StartNext();
  DownloadPtr TakeNext();
  engine::Task<> Run(DownloadPtr download);

  std::unordered_map<uint32_t, std::weak_ptr<Download>> wanted;  // waiting and running downloads
  std::deque<std::weak_ptr<Download>> waiting;
  std::vector<DownloadPtr> running;
  std::vector<engine::Task<>> tasks;
  bool isStarting = false;
  size_t extraLines = 0;
  uint64_t targetBytes = 0, doneBytes = 0;
  int doneCount = 0;
};

}  // namespace assets
