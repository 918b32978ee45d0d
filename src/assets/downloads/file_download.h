// Writes a download into a file while it arrives. The file gets its name, which is the MD5 of its content, only when
// that is true: whatever has such a name is whole.

#pragma once

#include <filesystem>
#include <fstream>

#include "app/bytes/md5.h"
#include "engine/net/http_request.h"

namespace assets {

class DownloadHandlerFileCache : public engine::DownloadHandler {
 public:
  // Throws if the temporary file can't be made. What grows beyond `size` bytes is given up.
  DownloadHandlerFileCache(std::filesystem::path path, std::filesystem::path temporary, uint64_t size);
  ~DownloadHandlerFileCache() override;

  void ReceiveContentLengthHeader(uint64_t length) override { contentSize = length; }
  bool ReceiveData(std::string_view data) override;
  void CompleteContent() override;
  float GetProgress() override;

 private:
  const std::filesystem::path cachePath, tmpCachePath;
  app::Md5 md5;
  std::ofstream file;
  const uint64_t wantedSize;
  uint64_t contentSize = 0, receivedSize = 0;
};

}  // namespace assets
