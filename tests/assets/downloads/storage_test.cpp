#include "assets/downloads/storage.h"

#include <future>

#include "assets/content_test.h"
#include "engine/errors.h"

namespace assets {
namespace {

using app::SaveData;
using app::SaveDataKey;
using testing::ElementsAre;

struct StorageTest : ContentTest {
  // The list versions that the client has sent, one for each request.
  std::vector<std::string> Asked() const {
    std::vector<std::string> versions;
    for (const auto& call : server.Calls()) versions.push_back(call.query.substr(0, call.query.find('&')));
    return versions;
  }
  std::vector<uint32_t> Known() const {
    std::vector<uint32_t> ids;
    for (const auto& [id, info] : Storage::Instance().Files()) ids.push_back(id);
    return ids;
  }
};

TEST_F(StorageTest, RequestsChangesOnly) {
  Offer(1, "one");
  Offer(2, "two");
  Publish(5);
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(1, 2));
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::ResourceVersion), "5");
  EXPECT_EQ(net::ProtoHttpConfig::Get()->headers.at("X-Kelpa-App-Version-Resource"), "5");

  Restart();
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(1, 2));
  EXPECT_THAT(Asked(), ElementsAre("rev=1"));

  Restart();
  list.clear_resource();
  const auto changed = Offer(2, "another two");
  Offer(3, "three");
  Publish(6, list, 0);  // the number refers to whole lists only
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(1, 2, 3));
  EXPECT_EQ(Storage::Instance().FileOf(2).filename(), changed);
  EXPECT_THAT(Asked(), ElementsAre("rev=1", "rev=5"));

  Publish(6);
  EXPECT_TRUE(LoadList(true));
  EXPECT_THAT(Known(), ElementsAre(2, 3)) << "a whole list takes the place of the old one";
  EXPECT_THAT(log.Entries(), testing::IsEmpty());
}

// A list of changes doesn't mention removed files.
TEST_F(StorageTest, RemovedFilesLeaveTheList) {
  Offer(1, "one");
  Offer(2, "two");
  Publish(5);
  ASSERT_TRUE(LoadList());
  Restart();
  list.mutable_resource()->erase(1);
  Offer(3, "three");
  Publish(6);
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(2, 3));
  EXPECT_THAT(Asked(), ElementsAre("rev=1", "rev=5", "rev=1"));
  Restart();
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(2, 3));
}

TEST_F(StorageTest, DamagedListIsDownloadedAgain) {
  Offer(1, "one");
  Publish(5);
  ASSERT_TRUE(LoadList());
  const std::string whole = *engine::ReadFile(File("resource.cache"));
  const auto with = [&](size_t place, char byte) {
    auto content = whole;
    content[place] = byte;
    return content;
  };
  const std::pair<std::string, const char*> cases[] = {
      {with(0, 'X'), "ResourceListCache Old Version"},
      {with(4, 2), "ResourceListCache Old Version"},
      {with(8, 2), "CacheResourceList NotEnough DataNum!"},
      {whole.substr(0, 11), "ResourceListCache headerData: Req:12 ReadSize:11"},
      {whole.substr(0, 20), ""},
  };
  for (const auto& [content, warning] : cases) {
    Restart();
    engine::ReplaceFile(File("resource.cache"), content);
    const auto calls = Asked().size();
    const engine::LogCapture warnings;
    EXPECT_TRUE(LoadList());
    EXPECT_THAT(Known(), ElementsAre(1));
    EXPECT_TRUE(warnings.Contains(warning)) << warning;
    EXPECT_EQ(Asked().size(), calls + 1) << warning;
    EXPECT_EQ(Asked().back(), "rev=1");
  }
}

TEST_F(StorageTest, RestartsIfTheListIsIncomplete) {
  Offer(1, "one");
  const struct {
    pcommon::Resources record;
    int count;
  } cases[] = {{list, 3}, {list, 0}, {pcommon::Resources(), 0}};
  for (const auto& c : cases) {
    Publish(5, c.record, c.count);
    EXPECT_FALSE(LoadList());
    EXPECT_TRUE(Known().empty());
  }
  EXPECT_TRUE(log.Contains("HeaderCount(3) DataCount(1)"));
  EXPECT_EQ(dialogs->softResets, 3);
  EXPECT_FALSE(SaveData::Instance().IsExistData(SaveDataKey::ResourceVersion));
}

// A hash becomes the name of a file, which the client writes and deletes.
TEST_F(StorageTest, InvalidHashesAreSkipped) {
  Offer(1, "one");
  for (const char* hash : {"", "..", "../../../../../home/player/file", "0123456789ABCDEF0123456789ABCDEF"})
    (*list.mutable_resource())[2 + list.resource().size()].set_hash(hash);
  Publish(5);
  EXPECT_TRUE(LoadList());
  EXPECT_THAT(Known(), ElementsAre(1));
}

TEST_F(StorageTest, EmptyDownloadListIsValid) {
  Offer(1, "one");
  Publish(5);
  ASSERT_TRUE(LoadList());
  Storage::Instance().AddDownloadedList(1);
  Storage::Instance().DeleteCache(1);
  Storage::Instance().Save();
  Restart();
  EXPECT_TRUE(LoadList());
  EXPECT_FALSE(log.Contains("Could not read"));
}

TEST_F(StorageTest, RemembersDownloadedFiles) {
  const auto old = Offer(1, "one");
  const auto lost = Offer(2, "two");
  Publish(5);
  ASSERT_TRUE(LoadList());
  engine::ReplaceFile(File(old), "one");
  Storage::Instance().AddDownloadedList(1);
  Storage::Instance().Save();
  EXPECT_FALSE(Storage::Instance().IsSaveRequestDownloadList());

  engine::ReplaceFile(File(lost), "two");  // as if the client had crashed after the download
  Restart();
  ASSERT_TRUE(LoadList());
  EXPECT_TRUE(Storage::Instance().IsDownloaded(1));
  EXPECT_TRUE(Storage::Instance().IsDownloaded(2));

  Offer(1, "a new one");
  Publish(6);
  ASSERT_TRUE(LoadList());
  EXPECT_FALSE(Storage::Instance().IsDownloaded(1));
  Storage::Instance().CheckDeleteCache(1);
  EXPECT_FALSE(exists(File(old)));
  EXPECT_TRUE(exists(File(lost)));

  Storage::Instance().RecreateDirectory();
  EXPECT_FALSE(Storage::Instance().IsDownloaded(2));
  EXPECT_FALSE(exists(File(lost)));
}

TEST_F(StorageTest, LateSaveDoesNotReplaceANewerOne) {
  Offer(1, "one");
  Offer(2, "two");
  Publish(5);
  ASSERT_TRUE(LoadList());
  std::promise<void> end;
  const auto ended = end.get_future().share();
  for (int i = 0; i < 99; ++i) engine::RunOnWorker([ended] { ended.wait(); });
  Storage::Instance().AddDownloadedList(1);
  const auto late = Storage::Instance().SaveAsync();
  Storage::Instance().AddDownloadedList(2);
  Storage::Instance().Save();
  end.set_value();
  ASSERT_TRUE(StepUntil([&] { return late.IsDone(); }));
  EXPECT_EQ(ReadDownloadedList(File("downloaded.list")).size(), 2);
}

TEST_F(StorageTest, DeletesNothingWithoutItsOwnFolder) {
  Storage::Instance();
  auto& persistent = engine::AppFolders().persistent;
  for (const char* wrong : {"", "data"}) {
    const auto right = std::exchange(persistent, wrong);
    EXPECT_THROW(Storage::Instance().RecreateDirectory(), engine::InvalidOperation) << wrong;
    persistent = right;
  }
}

}  // namespace
}  // namespace assets
