/*
 * Writes arriving data to a temporary file and computes its MD5 along the way. CompleteContent
 * checks the sum and renames the file as its last step; if anything throws before, the destructor
 * removes the temporary file.
 */
#include "assets/downloads/file_download.h"

#include "engine/errors.h"

namespace assets {

DownloadHandlerFileCache::DownloadHandlerFileCache(std::filesystem::path path, std::filesystem::path temporary,
                                                   uint64_t size)
    : cachePath(std::move(path)), tmpCachePath(std::move(temporary)), wantedSize(size) {
  std::error_code ignored;
  std::filesystem::create_directories(tmpCachePath.parent_path(), ignored);  // it may have been deleted meanwhile
  file.open(tmpCachePath, std::ios::binary | std::ios::trunc);
  if (!file) throw engine::Error("The file " + tmpCachePath.string() + " can't be made.");
}

DownloadHandlerFileCache::~DownloadHandlerFileCache() {
  std::error_code gone;
  // After a successful rename the temporary name no longer exists and this does nothing. The error
  // code keeps the destructor from throwing.
  std::filesystem::remove(tmpCachePath, gone);
}

bool DownloadHandlerFileCache::ReceiveData(std::string_view data) {
  receivedSize += data.size();
  // Stops an overlong file before the excess is written. A file that is too short is noticed only
  // by its MD5.
  if (receivedSize > wantedSize) throw engine::Error("The file is longer than its list says: " + cachePath.string());
  md5.Add(data);
  if (!file.write(data.data(), static_cast<std::streamsize>(data.size()))) FailToWrite();
  return true;
}

void DownloadHandlerFileCache::CompleteContent() {
  file.close();  // flushes the buffer
  if (!file) FailToWrite();
  if (const auto received = md5.Digest(); received != cachePath.filename())
    throw engine::Error("hash Check Error! " + received + " came in place of " + cachePath.filename().string());
  std::error_code problem;
  std::filesystem::rename(tmpCachePath, cachePath, problem);
  if (problem) FailToWrite();
}

void DownloadHandlerFileCache::FailToWrite() {
  // Set only here, which tells a failed write from wrong content.
  hasDiskFailed = true;
  throw engine::Error("Error Download FileWrite. path:" + tmpCachePath.string());
}

float DownloadHandlerFileCache::GetProgress() {
  // Stays 0 until a content length is known, even if data has arrived.
  return contentSize == 0 ? 0 : static_cast<float>(receivedSize) / static_cast<float>(contentSize);
}

}  // namespace assets
