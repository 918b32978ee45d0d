// Which files the player must wait for before the game begins.

#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "assets/downloads/resource_list.h"

namespace home {

// Large pictures, films and the like come when a screen wants them.
bool ShouldDownload(uint32_t id);

struct DownloadList {
  std::vector<uint32_t> missing;
  uint64_t missingBytes = 0;
  uint64_t presentBytes = 0;  // of those that are on the device
};
// All files that should be there, and the `wanted` ones in any case.
DownloadList CreateDownloadList(const assets::ResourceList& files, const std::vector<uint32_t>& wanted,
                                const std::function<bool(uint32_t id)>& isDownloaded);
// What tutorials, tips and films show.
std::vector<uint32_t> ResourcesOfLessons();

// "1.50kB", "5.00MB"
std::string ConvertToHumanSize(uint64_t bytes);

}  // namespace home
