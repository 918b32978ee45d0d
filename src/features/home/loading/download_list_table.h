// A set of files for a download, such as those of the first tutorials. A layout describes them:
//
//   [ { "type": "Single", "assetBundleName": 780000001 }, { "type": "CollectPrefix", "assetBundleName": 704 },
//     { "type": "MovieMasterViewType", "assetBundleName": 3, "comment": "the hometown" } ]

#pragma once

#include <set>

#include "assets/downloads/resource_list.h"
#include "engine/scene/fields.h"

namespace home {

class DownloadListTable : public engine::Block {
 public:
  // Returns the described files that exist. Throws InvalidOperation if the table is empty.
  std::set<uint32_t> CreateList(const assets::ResourceList& files) const;

 private:
  enum class FileType {
    Single,
    CollectPrefix,        // all ids that begin with these digits, followed by one to seven others
    MovieMasterViewType,  // the movie for this occasion
  };
  struct ListNode : engine::Block {
    engine::Setting<FileType> type{this, "type"};
    engine::Setting<uint32_t> assetBundleName{this, "assetBundleName"};
    engine::Setting<std::string> comment{this, "comment"};
  };
  static uint32_t ResourceOf(const ListNode& node);

  engine::Blocks<ListNode> list{this, "list", 0};
};

}  // namespace home
