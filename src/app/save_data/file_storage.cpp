#include "app/save_data/file_storage.h"

#include <atomic>
#include <mutex>
#include <nlohmann/json.hpp>

#include "app/save_data/save_failure.h"
#include "engine/errors.h"
#include "engine/io/cbor.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"

namespace app {
namespace {

using nlohmann::json;

// The file is binary JSON, which can contain any string: [[12, "text"], [13, null], …].
std::string Encode(const FileStorage::Data& data) {
  auto entries = json::array();
  for (const auto& [key, text] : data)
    entries.push_back(json::array({static_cast<uint32_t>(key), text ? json(*text) : json()}));
  std::string bytes;
  json::to_cbor(entries, bytes);
  return bytes;
}

std::optional<FileStorage::Data> Decode(const std::string& bytes) {
  const auto entries = engine::ParseCbor(bytes);
  if (!entries.is_array()) return std::nullopt;
  FileStorage::Data data;
  for (const auto& entry : entries) {
    const bool isWhole = entry.is_array() && entry.size() == 2 && entry[0].is_number_unsigned() &&
                         (entry[1].is_string() || entry[1].is_null());
    if (!isWhole) return std::nullopt;
    auto& text = data[static_cast<SaveDataKey>(entry[0].get<uint32_t>())];
    if (entry[1].is_string()) text = entry[1].get<std::string>();
  }
  return data;
}

rx::Subject<rx::Unit>& Failures() {
  static rx::Subject<rx::Unit> failures;
  return failures;
}

}  // namespace

rx::Observable<rx::Unit> ObserveSaveFailure() { return Failures().Observe(); }

struct FileStorage::File {
  explicit File(std::filesystem::path path) : path(std::move(path)) {}

  Data Read();
  void Write(uint64_t version, const std::string& content);
  static engine::Task<> WriteAsync(std::shared_ptr<File> file, uint64_t version, std::string content);
  void TellFailure();

  const std::filesystem::path path;
  std::mutex inUse;
  bool isDamaged = false;
  std::atomic<uint64_t> written = 0;    // version in the file
  std::atomic<uint64_t> dealtWith = 0;  // latest version that was saved or failed to
  std::atomic<bool> hasFailed = false;
  bool isFailureTold = false;  // used by the main thread only
};

FileStorage::Data FileStorage::File::Read() {
  const std::lock_guard lock(inUse);
  try {
    const auto content = engine::ReadFile(path);
    if (!content) return {};
    if (auto data = Decode(*content)) return std::move(*data);
    if (content->empty())
      engine::LogError("Local save data is corrupted. Data length is 0.");
    else
      engine::LogWarning("Faield to Deserialize. path : " + path.string());
  } catch (const std::exception& problem) {
    engine::LogWarning(engine::Format("Error : {0} : {1}", path.string(), problem.what()));
  }
  isDamaged = true;
  return {};
}

void FileStorage::File::Write(uint64_t version, const std::string& content) {
  const std::lock_guard lock(inUse);
  if (version <= written) return;  // a later version is already in the file
  try {
    if (isDamaged) engine::SetAside(path);
    isDamaged = false;
    engine::ReplaceFile(path, content);
    written = version;
    hasFailed = false;
  } catch (const std::exception& problem) {
    hasFailed = true;
    engine::LogError(engine::Format("Faield to save. msg = {0}", problem.what()));
  }
  dealtWith = std::max<uint64_t>(dealtWith, version);
}

engine::Task<> FileStorage::File::WriteAsync(std::shared_ptr<File> file, uint64_t version, std::string content) {
  const auto writing = engine::OnWorker([file, version, content] { file->Write(version, content); });
  co_await writing;
  file->TellFailure();
}

void FileStorage::File::TellFailure() {
  if (std::exchange(isFailureTold, hasFailed.load()) || !hasFailed) return;
  Failures().OnNext({});
}

FileStorage::FileStorage(std::filesystem::path path) : file(std::make_shared<File>(std::move(path))) {
  if (file->path.empty()) throw engine::ArgumentError("File path is null or emptry.", "path");
}

FileStorage::~FileStorage() { loading.Dispose(); }

engine::Task<> FileStorage::LoadAsync() {
  if (!loading) loading = Load();
  return loading;
}

engine::Task<> FileStorage::Load() {
  const auto reading = engine::OnWorker([file = file] { return file->Read(); });
  data = co_await reading;
}

std::optional<std::string> FileStorage::GetData(SaveDataKey key) const {
  return IsExistData(key) ? data->at(key) : std::nullopt;
}

void FileStorage::SetData(SaveDataKey key, std::optional<std::string> value) {
  if (!data) throw engine::InvalidOperation("Faield to set. Data is not loaded.");
  const auto [entry, isNew] = data->try_emplace(key);
  if (!isNew && entry->second == value) return;
  entry->second = std::move(value);
  Changed(key);
}

bool FileStorage::DeleteData(SaveDataKey key) {
  if (!data) throw engine::InvalidOperation("Faield to delete. Data is not loaded.");
  if (data->erase(key) == 0) return false;
  Changed(key);
  return true;
}

void FileStorage::ClearData() {
  if (!data) throw engine::InvalidOperation("Faield to delete. Data is not loaded.");
  ++version;
  for (const auto& [key, text] : std::exchange(*data, {})) changed.OnNext(key);
}

void FileStorage::Changed(SaveDataKey key) {
  ++version;
  changed.OnNext(key);
}

engine::Task<> FileStorage::SaveAsync() {
  if (file->written == version) return engine::Finished();
  return File::WriteAsync(file, version, Encode(*data));
}

void FileStorage::SaveSync() {
  if (file->written == version) return;
  file->Write(version, Encode(*data));
  file->TellFailure();
}

bool FileStorage::IsSaveRequest() const { return version > file->dealtWith; }

}  // namespace app
