/*
 * Queues requested files and runs a limited number of downloads at once. Fetch joins or queues a
 * download, StartNext moves it from waiting to running, and Run sees it through DownloadFile to
 * the result in finish. Callers hold a claim, while wanted and waiting hold only weak references,
 * so a download that nobody wants any more disappears from the queue by itself. A running one is
 * owned by the running list and looks at its claim itself.
 */
#include "assets/downloads/downloads.h"

#include <algorithm>

#include "app/busy/connect_indicator.h"
#include "assets/downloads/file_download.h"
#include "assets/downloads/game_path.h"
#include "assets/downloads/patience.h"
#include "assets/downloads/storage.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "net/web_request.h"

namespace assets {
namespace {

using engine::Format;
using engine::Task;

// The usual number of simultaneous downloads; extraLines is added to it.
constexpr size_t kLines = 2;

// Shows the "connecting" sign while a download receives nothing.
class SilenceSign {
 public:
  // The sign appears after more than 5 seconds without a rise and goes with the next one. A retry
  // that falls back to 0 doesn't restart the time, but any rise from there counts as data.
  void Watch(float progress) {
    constexpr double kSilence = 5;
    const double now = engine::FrameLoop::Current().Time().unscaled;
    if (progress > last) {
      sign.Dispose();
      isShown = false;
      since = now;
    } else if (now - since > kSilence && !std::exchange(isShown, true)) {
      sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
    }
    last = progress;
  }

 private:
  float last = 0;
  // Counts from the construction, so that a wait for the very first data shows the sign too.
  double since = engine::FrameLoop::Current().Time().unscaled;
  bool isShown = false;
  rx::Guard sign;
};

// Describes one attempt. The file's name is the hash that the server knows it by, and the sign is
// shared by all attempts, so its silence runs on across retries.
net::FileDownload OrderFor(const std::shared_ptr<Download>& download, const std::filesystem::path& file,
                           const Patience& patience, std::shared_ptr<SilenceSign> sign) {
  const auto hash = file.filename().string();
  // The temporary name contains the id, as two resources with the same content may be downloaded at the same time.
  const auto temporary = file.string() + "_" + std::to_string(download->id) + "_tmp";
  return {.url = download->folder == ContentFolder::Share ? GamePath::GetShareUrl(hash) : GamePath::GetUrl(hash),
          .path = file.string(),
          .open =
              [file, temporary, size = Storage::Instance().GetSize(download->id)] {
                return std::make_shared<DownloadHandlerFileCache>(file, temporary, size);
              },
          .silence = patience.Silence(),
          .progress =
              [download, sign = std::move(sign)](float progress) {
                // Without a claim, a download stops only while it has no progress; one that has
                // reached 0.01 goes on.
                if (progress <= 0 && download->claim.expired()) throw engine::Cancelled();
                download->progress = std::max(progress, 0.f);
                sign->Watch(download->progress);
              }};
}

// Repeats the download until it succeeds, nobody needs the file any more, the server doesn't have it, or the time is
// over.
Task<> DownloadFile(std::shared_ptr<Download> download, std::filesystem::path file) {
  constexpr int kNotFound = 404, kGone = 410;
  const Patience patience;
  const auto sign = std::make_shared<SilenceSign>();
  for (int retryCount = 0; !download->claim.expired(); ++retryCount) {
    // Builds the order anew for each attempt, so a retry uses the content server's current
    // address.
    const auto downloading = net::Download(OrderFor(download, file, patience, sign));
    std::string problem;
    std::optional<int> refusal;
    try {
      co_await downloading;
      co_return;
    } catch (const engine::Cancelled&) {
      // Passed on before the general handler below could take it for a failure worth a retry.
      throw;
    } catch (const net::FileSystemException& error) {
      // A problem with the disk ends the download at once, without retries.
      throw FileUnsaved(error.what());
    } catch (const net::DownloadRefused& error) {
      problem = error.what();
      refusal = error.status;
    } catch (const std::exception& error) {
      problem = error.what();
    }
    problem += Format(" Error : Name:{0} Retry : {1}", download->id, retryCount);
    // Only the first failure gives a warning; the following ones stay silent until the patience is
    // over.
    if (retryCount == 0) engine::LogWarning(problem);
    if (refusal == kNotFound || refusal == kGone) throw FileUnavailable(problem);
    if (patience.IsOver(retryCount)) {
      engine::LogError("DL TimeOut : " + problem);
      constexpr int kFirstServerError = 500;
      // The type decides what Run does next: a lasting refusal such as 403 makes it discard the
      // saved resource list, but a 503 or a lost connection doesn't.
      if (refusal && *refusal < kFirstServerError) throw FileUnavailable(problem);
      throw DownloadFailed(problem);
    }
    co_await engine::Seconds(1);
  }
  throw engine::Cancelled();
}

}  // namespace

// A download that is still known is joined, even a running one whose claim has expired; it then
// gets a new claim and keeps its original folder.
std::shared_ptr<const Download> Downloads::Fetch(uint32_t id, ContentFolder folder) {
  if (const auto known = wanted.find(id); known != wanted.end()) {
    if (const auto download = known->second.lock()) return Claim(download);
  }
  const auto download = std::make_shared<Download>(Download{id, folder});
  auto& storage = Storage::Instance();
  if (storage.IsExistCache(id)) {
    // A file that is already there gives a finished download, which never enters the queue and
    // needs no claim.
    download->progress = 1;
    download->finish.SetResult();
    return download;
  }
  storage.CheckDeleteCache(id);
  wanted[id] = download;
  waiting.push_back(download);
  // The claim must exist before StartNext, because DownloadFile gives up at once without one.
  const auto claimed = Claim(download);
  StartNext();
  return claimed;
}

// Returns a reference that keeps the download running. References within this class don't.
std::shared_ptr<const Download> Downloads::Claim(const DownloadPtr& download) {
  auto claim = download->claim.lock();
  if (!claim) download->claim = claim = std::make_shared<DownloadPtr>(download);
  // Points to the download but shares ownership of the claim, which in turn owns the download. So
  // the claim expires with the last caller, even while running still holds the download.
  return {claim, download.get()};
}

void Downloads::StartNext() {
  if (std::exchange(isStarting, true)) return;  // otherwise a download that ends at once would call this recursively
  // A Run that calls this isn't done yet, so its own task stays until a later call.
  std::erase_if(tasks, [](const auto& task) { return task.IsDone(); });
  while (running.size() < kLines + extraLines) {
    const auto next = TakeNext();
    if (!next) break;
    // Must come before Run, which may end at once and then removes the download from this list;
    // added afterwards, it would occupy a line for good.
    running.push_back(next);
    tasks.push_back(Run(next));
  }
  isStarting = false;
}

// Skips downloads whose callers have all let go while they waited.
Downloads::DownloadPtr Downloads::TakeNext() {
  while (!waiting.empty()) {
    const auto next = waiting.front().lock();
    waiting.pop_front();
    if (next) return next;
  }
  return nullptr;
}

Task<> Downloads::Run(DownloadPtr download) {
  std::exception_ptr problem;
  try {
    auto& storage = Storage::Instance();
    // Empty at first, so that it differs from the wanted file and the loop is entered.
    std::filesystem::path file;
    while (file != storage.FileOf(download->id)) {  // a new resource list may name another file meanwhile
      file = storage.FileOf(download->id);
      if (storage.IsHarmful(file)) throw FileUnavailable("The client ended while it read " + file.string());
      // The file may already exist because another resource has the same content.
      if (!std::filesystem::exists(file)) co_await DownloadFile(download, file);
    }
    storage.AddDownloadedList(download->id);
    doneBytes += storage.GetSize(download->id);
    ++doneCount;
  } catch (const FileUnavailable&) {
    // The saved resource list may be damaged: download all of it at the next start.
    const auto& storage = Storage::Instance();
    // A harmful file throws the same exception, but says nothing against the list, which is then
    // kept.
    if (!storage.IsHarmful(storage.FileOf(download->id))) storage.DeleteResourceListCache();
    problem = std::current_exception();
  } catch (...) {
    problem = std::current_exception();
  }
  // Leaves both collections before the result is set: a caller who reacts to a failure with a new
  // Fetch must get a new download, not join this one.
  std::erase(running, download);
  wanted.erase(download->id);
  StartNext();
  // Also after a failure or cancellation; only finish tells how it ended.
  download->progress = 1;
  problem ? download->finish.SetError(problem) : download->finish.SetResult();
}

void Downloads::StartDownload(uint64_t bytes) {
  targetBytes = bytes;
  doneBytes = 0;
  doneCount = 0;
}

// Adds the arrived part of running downloads: 1000 bytes done and half of a 500-byte file give
// 1250.
uint64_t Downloads::GetCurrentDownloadSize() const {
  double bytes = static_cast<double>(doneBytes);
  for (const auto& download : running) bytes += double{download->progress} * Storage::Instance().GetSize(download->id);
  return static_cast<uint64_t>(bytes);
}

float Downloads::GetCurrentDownloadProgress() const {
  // Without a target there is nothing to wait for, and the division by zero is avoided.
  return targetBytes == 0 ? 1 : static_cast<float>(GetCurrentDownloadSize()) / static_cast<float>(targetBytes);
}

}  // namespace assets
