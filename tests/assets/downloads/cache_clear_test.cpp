#include "assets/downloads/cache_clear.h"

#include "assets/content_test.h"
#include "master/master_repository.h"
#include "master/text_tables.h"

namespace assets {
namespace {

struct CacheClearTest : ContentTest {
  void Clear() {
    const auto clearing = CacheClear::Async();
    ASSERT_TRUE(StepUntil([&] { return clearing.IsDone(); }));
  }
};

TEST_F(CacheClearTest, DownloadsEverythingAgain) {
  Offer(1, "one");
  Publish(5);
  server.On("/master/all", net::Replies(*master::ReadTextTables("data/world/master")));
  ASSERT_TRUE(LoadList());
  engine::ReplaceFile(File("a file"), "damaged");

  dialogs->answers = {net::AlertButton::Negative};
  Clear();
  EXPECT_TRUE(exists(File("a file")));
  EXPECT_EQ(server.Calls().size(), 1u);

  Clear();
  EXPECT_FALSE(exists(File("a file")));
  EXPECT_TRUE(exists(File("master.cache")));
  EXPECT_TRUE(exists(File("resource.cache")));
  EXPECT_EQ(CallsOf("/resource/list/android"), 2);
  EXPECT_EQ(dialogs->shown.size(), 3u);
}

}  // namespace
}  // namespace assets
