// The files that are downloaded before the game begins.

#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "assets/downloads/resource_list.h"

namespace home {

// Returns false for large files, such as movies, which are downloaded when a screen needs them.
bool ShouldDownload(uint32_t id);

struct DownloadList {
  std::vector<uint32_t> missing;
  uint64_t missingBytes = 0;
  uint64_t presentBytes = 0;  // the size of the files that were downloaded before
};
// Contains the `wanted` files and all others for which ShouldDownload is true.
DownloadList CreateDownloadList(const assets::ResourceList& files, const std::vector<uint32_t>& wanted,
                                const std::function<bool(uint32_t id)>& isDownloaded);
// Returns the files for tutorials, tips and movies.
std::vector<uint32_t> ResourcesOfTutorials();

// Returns a text such as "1.50kB" or "5.00MB".
std::string ConvertToHumanSize(uint64_t bytes);

}  // namespace home
