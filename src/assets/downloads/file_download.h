// Saves a download in a temporary file. The file is renamed to the MD5 of its content only if that is correct, so a
// file with such a name is always complete.

#pragma once

#include <filesystem>
#include <fstream>

#include "app/bytes/md5.h"
#include "net/web_request.h"

namespace assets {

class DownloadHandlerFileCache : public net::FileWriter {
 public:
  // Throws if the temporary file can't be created. A download with more than `size` bytes is cancelled.
  DownloadHandlerFileCache(std::filesystem::path path, std::filesystem::path temporary, uint64_t size);
  ~DownloadHandlerFileCache() override;

  void ReceiveContentLengthHeader(uint64_t length) override { contentSize = length; }
  bool ReceiveData(std::string_view data) override;
  void CompleteContent() override;
  float GetProgress() override;

 private:
  [[noreturn]] void FailToWrite();

  const std::filesystem::path cachePath, tmpCachePath;
  app::Md5 md5;
  std::ofstream file;
  const uint64_t wantedSize;
  uint64_t contentSize = 0, receivedSize = 0;
};

}  // namespace assets
