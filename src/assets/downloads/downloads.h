// Brings the files of resources to the device, a few at a time and in the order in which they were asked for.

#pragma once

#include <deque>
#include <unordered_map>
#include <vector>

#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/task/task.h"

namespace assets {

// It was tried for long enough, or the device can't keep the file.
struct DownloadFailed : engine::Error {
  using Error::Error;
};
// The server answers, but doesn't have the file, or has another in its place.
struct FileUnavailable : DownloadFailed {
  using DownloadFailed::DownloadFailed;
};

// Sounds and movies are the same on all platforms and come from another folder.
enum class ContentFolder { Platform, Share };

struct Download {
  const uint32_t id;
  const ContentFolder folder;
  float progress = 0;               // 0 to 1
  engine::TaskSource<> finish;      // fails with DownloadFailed
  std::weak_ptr<const void> claim;  // expires once nobody waits for the file any more
};

class Downloads : public app::Singleton<Downloads> {
 public:
  // A download whose last reference is released is cancelled, unless its file is arriving already.
  std::shared_ptr<const Download> Fetch(uint32_t id, ContentFolder folder = ContentFolder::Platform);

  // So many more at a time, for the time of a bulk download.
  void ExtendDownloadLine(size_t count) { extraLines = count, StartNext(); }
  void ClearExtendDownloadLine() { extraLines = 0; }

  // A bulk download of so many bytes begins; the figures are about it.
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

  std::unordered_map<uint32_t, std::weak_ptr<Download>> wanted;  // waiting or running
  std::deque<std::weak_ptr<Download>> waiting;
  std::vector<DownloadPtr> running;
  std::vector<engine::Task<>> tasks;
  bool isStarting = false;
  size_t extraLines = 0;
  uint64_t targetBytes = 0, doneBytes = 0;
  int doneCount = 0;
};

}  // namespace assets
