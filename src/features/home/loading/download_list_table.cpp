/*
 * Expands the layout's entries into a sorted set of ids, without duplicates, that occur in the
 * given files. A prefix entry scans all files, while the other types resolve to a single id, which
 * is dropped if no such file exists.
 */
#include "features/home/loading/download_list_table.h"

#include "engine/errors.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"

namespace home {
namespace {

bool HasPrefix(uint32_t id, uint32_t prefix) {
  constexpr int kMostDigits = 7;
  for (int digits = 1; digits <= kMostDigits; ++digits) {
    // Drops a digit before comparing, so an id equal to the prefix doesn't match. For example,
    // 704000012 reaches 704 after six steps.
    id /= 10;
    if (id == prefix) return true;
  }
  return false;
}

}  // namespace

uint32_t DownloadListTable::ResourceOf(const ListNode& node) {
  if (node.type == FileType::Single) return node.assetBundleName;
  const auto movie =
      master::MovieMaster::FindByViewType(static_cast<master::MovieMaster::ViewType>(node.assetBundleName.Get()));
  return movie ? movie->resource_id() : 0;
}

std::set<uint32_t> DownloadListTable::CreateList(const assets::ResourceList& files) const {
  if (list.size() == 0) throw engine::InvalidOperation("The table of downloads is empty.");
  std::set<uint32_t> ids;
  for (size_t i = 0; i < list.size(); ++i) {
    const ListNode& node = list[i];
    if (node.type == FileType::CollectPrefix) {
      for (const auto& [id, info] : files) {
        if (HasPrefix(id, node.assetBundleName)) ids.insert(id);
      }
    } else if (files.contains(ResourceOf(node))) {
      ids.insert(ResourceOf(node));
    }
  }
  return ids;
}

}  // namespace home
