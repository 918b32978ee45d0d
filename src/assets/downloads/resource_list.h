// The list of all resources. Each has a number, and a file with the MD5 of its content as name.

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

// Skips entries with an invalid hash and logs an error, since the hash becomes a file name.
ResourceList ReadResources(const pcommon::Resources& record);

// The encrypted file that keeps the list between two runs.
struct ResourceListFile {
  std::filesystem::path path;
  app::CacheCipher cipher;

  // Throws if the file is incomplete, has another format or was written with another cipher.
  ResourceList Read() const;
  // Replaces the old file only once the new one is complete.
  void Write(const ResourceList& list) const;
};

// Reads the unencrypted list of downloaded files. Empty if there is none; an unreadable one is logged.
ResourceList ReadDownloadedList(const std::filesystem::path& file);
void WriteDownloadedList(const std::filesystem::path& file, const ResourceList& list);

}  // namespace assets
