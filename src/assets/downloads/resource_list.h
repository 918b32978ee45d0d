// Which resources there are: each has a number, and a file that is called by the MD5 of its content.

#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "app/build_information/build_information.h"

namespace pcommon {
class Resources;
}

namespace assets {

struct ResourceInfo {
  std::string hash;
  uint32_t size = 0;  // in bytes
  bool operator==(const ResourceInfo&) const = default;
};
using ResourceList = std::map<uint32_t, ResourceInfo>;

// An entry whose hash is none is left out, with an error in the log: it becomes the name of a file.
ResourceList ReadResources(const pcommon::Resources& record);

// The list as it lies on the device between two runs, encrypted.
struct ResourceListFile {
  std::filesystem::path path;
  app::CacheCipher cipher;

  // Fails unless the file is whole, of this format and written with this cipher.
  ResourceList Read() const;
  // The old file stays until the new one is whole.
  void Write(const ResourceList& list) const;
};

// The same without a cipher: which files were downloaded. Without a file nothing was; one that can't be read says so in
// the log.
ResourceList ReadDownloadedList(const std::filesystem::path& file);
void WriteDownloadedList(const std::filesystem::path& file, const ResourceList& list);

}  // namespace assets
