/*
 * Decides which resource files to fetch in advance and adds up their sizes. CreateDownloadList
 * goes through all files with ShouldDownload as the filter, then adds the explicitly wanted ids,
 * which bypass that filter. Each accepted file counts either as present or as missing, depending
 * on the caller's check.
 */
#include "features/home/loading/download_list.h"

#include <algorithm>
#include <unordered_set>

#include "app/asset_names/resource_prefix.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"

namespace home {

bool ShouldDownload(uint32_t id) {
  using enum app::ResourcePrefix;
  constexpr uint32_t kBackgroundOfFirstStory = 380000001;
  constexpr app::ResourcePrefix kLater[] = {AdventureBG,     BannerShopAll,         BannerEventAll, BannerOtherAll,
                                            IconCharacterS,  IconCharacterM,        IconCharacterL, IconCharacterLL,
                                            IconCharacterXL, IconCharaModelRetouch, Movie,          GvG};
  // The id is compared first, so this one file is accepted whatever its prefix.
  return id == kBackgroundOfFirstStory ||
         std::ranges::none_of(kLater, [id](auto prefix) { return app::IsResourceType(id, prefix); });
}

DownloadList CreateDownloadList(const assets::ResourceList& files, const std::vector<uint32_t>& wanted,
                                const std::function<bool(uint32_t id)>& isDownloaded) {
  DownloadList list;
  std::unordered_set<uint32_t> known;
  const auto add = [&](uint32_t id, uint32_t bytes) {
    // A file can pass the filter and also be wanted, or be wanted twice; only its first appearance
    // counts, so no size is added twice.
    if (!known.insert(id).second) return;
    if (isDownloaded(id)) {
      list.presentBytes += bytes;
    } else {
      list.missing.push_back(id);
      list.missingBytes += bytes;
    }
  };
  for (const auto& [id, info] : files) {
    if (ShouldDownload(id)) add(id, info.size);
  }
  for (const uint32_t id : wanted) {
    const auto file = files.find(id);
    if (file == files.end())
      engine::LogWarning(engine::Format("resource file is not exists in Storage.Storage.Instance.Files, id:{0}", id));
    else
      add(id, file->second.size);
  }
  return list;
}

std::vector<uint32_t> ResourcesOfTutorials() {
  std::vector<uint32_t> ids;
  for (const auto* tutorial : master::TutorialMaster::FindAll()) {
    for (const uint32_t id : master::GetResourceIds(*tutorial)) ids.push_back(id);
  }
  for (const auto* tip : master::TipsMaster::FindAll()) ids.push_back(tip->resource_id());
  for (const auto* movie : master::MovieMaster::FindAll()) ids.push_back(movie->resource_id());
  // An id of 0 names no file and would only cause a warning in CreateDownloadList. Duplicates may
  // stay, since that function skips them.
  std::erase(ids, 0u);
  return ids;
}

std::string ConvertToHumanSize(uint64_t bytes) {
  constexpr const char* kUnits[] = {"kB", "MB", "GB"};
  size_t unit = 0;
  double size = static_cast<double>(bytes) / 1024;
  // Stops at the last unit, so 2048 GB stays in GB. For example, 5242880 bytes are 5120 kB, then
  // 5.00MB.
  for (; size >= 1024 && unit + 1 < std::size(kUnits); ++unit) size /= 1024;
  // The lower bound keeps tiny sizes from showing as zero: even 0 bytes give "0.01kB".
  return engine::Format("{0:0.00}{1}", std::max(size, 0.01), kUnits[unit]);
}

}  // namespace home
