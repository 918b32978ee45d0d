/*
 * Compares two lists: `files`, which the server offers, and `downloaded`, which is on the device.
 * A file is current if both have the same hash for its id. `files` is empty until
 * RequestResourceList has taken it from the cache file or the server; that method then also looks
 * for complete files that aren't listed. Its file work runs on workers, which get copies, while
 * the members change only outside of them. What AddDownloadedList notes reaches the disk with the
 * next Save or SaveAsync.
 */
#include "assets/downloads/storage.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <mutex>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "assets/downloads/game_path.h"
#include "engine/device/device.h"
#include "engine/errors.h"
#include "engine/io/file_in_use.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "net/call.h"
#include "net/data_versions.h"
#include "net/errors/error_dialogs.h"
#include "net/proto_parser.h"
#include "net/web_config.h"
#include "pcommon/common.pb.h"

namespace assets {
namespace {

using app::SaveData;
using app::SaveDataKey;
using engine::Format;
using engine::Task;

constexpr int64_t noVersion = 1;  // makes the server send the whole list

ResourceListFile CacheFile() {
  return {GamePath::RootDirectory() / "resource.cache", app::BuildInformation::Instance().cacheCipher};
}
std::filesystem::path DownloadedListFile() { return GamePath::RootDirectory() / "downloaded.list"; }

// Returns a function that saves the list. Workers may run it late, so an older list never replaces a newer one.
std::function<void()> ListWriter(const ResourceList& downloaded) {
  static std::mutex inUse;
  static uint64_t latest = 0, written = 0;
  // The list is copied and numbered when the function is made, not when it runs. If list 2 is
  // written before list 1, `written` is 2 and list 1 is dropped.
  return [file = DownloadedListFile(), list = downloaded, number = ++latest] {
    const std::lock_guard lock(inUse);
    if (number < written) return;
    WriteDownloadedList(file, list);
    written = number;
  };
}

// A failure is logged instead of thrown. A file that is already gone is no failure, as
// std::filesystem::remove reports no error for it.
void Remove(const std::filesystem::path& file) {
  std::error_code problem;
  std::filesystem::remove(file, problem);
  if (problem) engine::LogError(Format("Delete:{0} {1}", file.string(), problem.message()));
}

// Waits until the player has closed the message, then resets the client. The result is false, so
// that RequestResourceList can return it as its own.
Task<bool> StartAnew(app::LocalizedFormatString reason) {
  auto& dialogs = net::ErrorDialogs::Current();
  const auto closing = dialogs.Show({.body = reason, .positive = app::Term("ErrorBackToAuth")});
  co_await closing;
  dialogs.SoftReset();
  co_return false;
}

}  // namespace

Storage::Storage() {
  std::error_code problem;
  std::filesystem::create_directories(GamePath::RootDirectory(), problem);
  if (problem) engine::LogError(Format("There is no folder for downloads: {0}", problem.message()));
  harmful = engine::DeleteFilesLeftInUse(GamePath::RootDirectory());
  // The mark lasts while the list is read, so that a client that ends during this can be noticed
  // at the next start.
  const engine::FileInUse mark(DownloadedListFile());
  downloaded = ReadDownloadedList(DownloadedListFile());
}

Task<bool> Storage::RequestResourceList(bool isForceUpdate) {
  // The server may announce a newer list during the download. Save the requested version, so that the next check
  // downloads again.
  auto& version = net::DataVersions::Instance().resource;
  const int64_t wanted = version.wanted;
  // Cleared before the first wait. Clearing it after the download could wipe out a newer
  // announcement.
  version.isNews = false;

  const auto& saved = SaveData::Instance();
  // Stays at noVersion unless the kept list could be read, since changes are useless without the
  // list they apply to.
  int64_t known = noVersion;
  OptionalList list;
  if (!isForceUpdate && saved.IsExistData(SaveDataKey::ResourceVersion)) {
    list = co_await Load();
    if (list) known = saved.GetData(SaveDataKey::ResourceVersion, noVersion);
  }

  // A forced update gets here without a list and requests the whole one. Otherwise, with version 7
  // saved and 9 wanted, the changes since 7 are requested.
  if (!list || known != wanted) {
    const auto option = isForceUpdate ? net::RequestOption::InBackground : net::RequestOption::ThrowOnError;
    list = co_await Download(known, list.value_or(ResourceList()), option);
    // A forced update fails without a message, as it runs during a session and may be repeated.
    if (!list && isForceUpdate) co_return false;
    if (!list) co_return co_await StartAnew(app::Term("Dialog/ErrorResourceListResponsMessage"));
    const auto writing = engine::OnWorker([file = CacheFile(), list] { file.Write(*list); });
    // Carries the error out of the handler, because co_await isn't allowed inside a catch block.
    std::string problem;
    try {
      co_await writing;
    } catch (const std::exception& error) {
      problem = error.what();
    }
    if (!problem.empty()) {
      engine::LogWarning(problem);
      co_return co_await StartAnew(app::Term("Dialog/ErrorFileSaveError"));
    }
    // The version must follow the file. If it were saved first and the client ended in between,
    // the next start would take the old list for the new version.
    SaveData::Instance().SetData(SaveDataKey::ResourceVersion, wanted);
    co_await SaveData::Instance().SaveAsync();
  }
  files = std::move(*list);
  net::ProtoHttpConfig::SetResourceVersion(wanted);
  co_await FindLostDownloads();
  co_return true;
}

Task<Storage::OptionalList> Storage::Load() {
  if (!files.empty()) co_return files;
  const auto file = CacheFile();
  if (!std::filesystem::exists(file.path)) co_return std::nullopt;
  const auto reading = engine::OnWorker([file] {
    const engine::FileInUse mark(file.path);
    return file.Read();
  });
  // Exceptions from the worker arrive at this co_await. A damaged file thus ends like a missing
  // one: without a list, so the whole one is downloaded.
  try {
    co_return co_await reading;
  } catch (const std::exception& problem) {
    engine::LogWarning(Format("The kept resource list can't be used: {0}", problem.what()));
  }
  co_return std::nullopt;
}

// Returns the previous list with its changes, or a new one.
Task<Storage::OptionalList> Storage::Download(int64_t known, ResourceList earlier, net::RequestOption option) {
  std::shared_ptr<const pcommon::Resources> told;
  int64_t count = 0;
  const net::Call<pcommon::Resources> request =
      net::Get(std::string("/resource/list/") + engine::PlatformName,
               {{"rev", known}, {"__ts", app::AppDateTime::GetNowForURL()}})
          .Parallel()
          .Within(std::chrono::seconds(300))
          .With(option)
          .Do([&](const net::ProtoReply& reply) {
            count = net::ReadNumber(reply.headers, "X-Kelpa-App-Resource-Cnt").value_or(0);
          });
  try {
    told = co_await request;
  } catch (const engine::Cancelled&) {
    co_return std::nullopt;  // the client is restarting, or the player isn't waiting for the list
  } catch (const std::exception& problem) {
    engine::LogError(Format("The resource list could not be downloaded: {0}", problem.what()));
    co_return std::nullopt;
  }

  const auto size = static_cast<int64_t>(told->resource().size());
  // A whole list must have entries and match the header's count. Changes are checked after the
  // merge instead, because the count refers to the complete list.
  if (known == noVersion && (size == 0 || size != count)) {
    engine::LogError(Format("HttpRequest resource/list : HeaderCount({0}) DataCount({1})", count, size));
    co_return std::nullopt;
  }
  ResourceList list = ReadResources(*told);
  if (known == noVersion) co_return list;

  // Changes don't mention removed files, which would be requested for ever: download the whole list if the counts
  // differ.
  list.merge(earlier);
  // The merge keeps entries that `list` already has, so changes win: {2:C, 3:D} with the earlier
  // {1:A, 2:B} gives {1:A, 2:C, 3:D}. A count of 3 confirms this, while 2 means that a file was
  // removed. Without a count, the result is accepted.
  if (count == 0 || static_cast<int64_t>(list.size()) == count) co_return list;
  // This repeats at most once, as a request with noVersion returns before the merge.
  const auto whole = Download(noVersion, {}, option);
  co_return co_await whole;
}

// If the client crashed, some downloaded files aren't listed. They are complete, as only complete ones get their final
// name.
Task<> Storage::FindLostDownloads() {
  ResourceList unknown;
  std::ranges::copy_if(files, std::inserter(unknown, unknown.end()),
                       [this](const auto& entry) { return !IsDownloaded(entry.first); });
  const auto looking = engine::OnWorker([unknown = std::move(unknown), root = GamePath::RootDirectory()] {
    std::vector<uint32_t> found;
    std::error_code missing;
    for (const auto& [id, info] : unknown) {
      // For a missing file, file_size returns the largest uintmax_t, which no 32-bit size equals.
      // The error code only prevents an exception.
      if (std::filesystem::file_size(root / info.hash, missing) == info.size) found.push_back(id);
    }
    return found;
  });
  const auto found = co_await looking;
  for (const uint32_t id : found) AddDownloadedList(id);
}

void Storage::DeleteResourceListCache() const { Remove(CacheFile().path); }

uint32_t Storage::GetSize(uint32_t id) const {
  const auto found = files.find(id);
  return found == files.end() ? 0 : found->second.size;
}

std::filesystem::path Storage::FileOf(uint32_t id) const {
  const auto found = files.find(id);
  // The number has at most ten digits and a hash has 32, so the two kinds of names can't collide.
  return GamePath::RootDirectory() / (found == files.end() ? std::to_string(id) : found->second.hash);
}

bool Storage::IsDownloaded(uint32_t id) const {
  const auto there = downloaded.find(id), wanted = files.find(id);
  return there != downloaded.end() && wanted != files.end() && there->second.hash == wanted->second.hash;
}

bool Storage::IsExistCache(uint32_t id) const { return IsDownloaded(id) && std::filesystem::exists(FileOf(id)); }

void Storage::AddDownloadedList(uint32_t id) {
  // The id must be in `files`, otherwise at() throws. The hash is stored with it, so a later list
  // with another hash makes the download outdated.
  downloaded[id] = files.at(id);
  isSaveRequestDownloadList = true;
}

void Storage::CheckDeleteCache(uint32_t id) {
  const auto old = downloaded.find(id);
  // If resource 5 was downloaded with hash A and the list now has B, the file A is deleted. The
  // same happens if the list no longer contains 5.
  if (old == downloaded.end() || IsDownloaded(id)) return;
  Remove(GamePath::RootDirectory() / old->second.hash);
  downloaded.erase(old);
}

void Storage::DeleteCache(uint32_t id) {
  if (IsExistResourceList(id)) Remove(FileOf(id));
  downloaded.erase(id);
}

void Storage::TryHarmfulAgain(uint32_t id) {
  if (harmful.erase(FileOf(id).filename().string()) > 0) engine::ForgetEnds(FileOf(id));
}

void Storage::RecreateDirectory() {
  downloaded.clear();
  const auto root = GamePath::RootDirectory();
  // With a relative path, remove_all would delete a folder below the current working directory.
  if (!root.is_absolute()) throw engine::InvalidOperation("The client has no folder of its own: " + root.string());
  std::filesystem::remove_all(root);  // doesn't follow links
  harmful = engine::DeleteFilesLeftInUse(root);
}

// Writes on the calling thread. A worker that still holds an older list then skips it, because its
// number is lower.
void Storage::Save() {
  if (!std::exchange(isSaveRequestDownloadList, false)) return;
  try {
    ListWriter(downloaded)();
  } catch (const std::exception& problem) {
    engine::LogWarning(problem.what());
  }
}

Task<> Storage::SaveAsync() {
  // The flag is reset before the wait, so a download that is added during the writing sets it
  // again for the next save.
  if (!std::exchange(isSaveRequestDownloadList, false)) co_return;
  const auto writing = engine::OnWorker(ListWriter(downloaded));
  try {
    co_await writing;
  } catch (const std::exception& problem) {
    engine::LogWarning(problem.what());
  }
}

}  // namespace assets
