#include "features/home/loading/download_list.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "features/home/loading/download_list_table.h"
#include "support/master.h"

namespace home {
namespace {

using testing::ElementsAre;

TEST(DownloadList, LargeFilesAreLeftForLater) {
  const std::pair<uint32_t, bool> cases[] = {
      {100000001, true},  {380000001, true}, {380000002, false}, {38, false},       {891010001, false},
      {740400001, false}, {740100001, true}, {980000001, false}, {990000001, true}, {630000001, false}};
  for (const auto& [id, isWanted] : cases) EXPECT_EQ(ShouldDownload(id), isWanted) << id;
}

TEST(DownloadList, ListsEachMissingFileOnce) {
  constexpr uint32_t kHuge = 3'000'000'000;
  const assets::ResourceList files = {
      {100000001, {"a", kHuge}}, {100000002, {"b", kHuge}}, {100000003, {"c", 7}}, {891010001, {"d", 5}}};
  const engine::LogCapture log;
  const auto list =
      CreateDownloadList(files, {891010001, 100000001, 891010009}, [](uint32_t id) { return id == 100000003; });
  EXPECT_THAT(list.missing, ElementsAre(100000001, 100000002, 891010001));
  EXPECT_EQ(list.missingBytes, 2 * uint64_t{kHuge} + 5);
  EXPECT_EQ(list.presentBytes, 7u);
  EXPECT_TRUE(log.Contains("id:891010009"));
}

TEST(DownloadList, FormatsSizes) {
  const std::pair<uint64_t, const char*> cases[] = {{0, "0.01kB"},          {1536, "1.50kB"},
                                                    {1048576, "1.00MB"},    {5242880, "5.00MB"},
                                                    {3221225472, "3.00GB"}, {uint64_t{3} << 40, "3072.00GB"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(ConvertToHumanSize(bytes), text);
}

struct Table : engine::Component {
  engine::Nested<DownloadListTable> table{this, "table"};
};

TEST(DownloadListTable, FindsFilesByIdPrefixAndMovieType) {
  const support::MasterInTest master("movie { view_type: 3 resource_id: 980000003 }");
  const engine::FrameLoop loop;
  const auto layout = engine::Layout::Parse(R"({ "table": { "list": [
    { "type": "Single", "assetBundleName": 500 }, { "type": "Single", "assetBundleName": 501 },
    { "type": "CollectPrefix", "assetBundleName": 12 }, { "type": "MovieMasterViewType", "assetBundleName": 3 } ] } })");
  const auto& built = engine::Build<Table>({.layout = layout});
  assets::ResourceList files;
  for (const uint32_t id : {500, 1, 12, 123, 1299, 130, 120000000, 1200000000, 980000003}) files[id] = {};
  EXPECT_THAT(built.table->CreateList(files), ElementsAre(123, 500, 1299, 120000000, 980000003));
}

}  // namespace
}  // namespace home
