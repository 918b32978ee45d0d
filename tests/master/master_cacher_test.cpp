#include "master/master_cacher.h"

#include "app/save_data/save_data.h"
#include "engine/io/file_in_use.h"
#include "engine/io/files.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "net/api_test.h"
#include "net/data_versions.h"
#include "pmaster/item.pb.h"

namespace master {
namespace {

using app::SaveData;
using app::SaveDataKey;
using testing::ElementsAre;

// A fixture with a server whose tables have one item, with the version as its id.
struct MasterCacherTest : net::ApiTest {
  MasterCacherTest() {
    Start();
    Offer(5);
  }

  // Starts the client up to the point where it needs the tables.
  void Start() {
    net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
    const auto loading = SaveData::Instance().LoadAsync();
    ASSERT_TRUE(StepUntil([&] { return loading.IsDone(); }));
  }
  void Restart() {
    app::Hanger::ResetProcessState();
    Start();
    net::DataVersions::Instance().master.wanted = offered;
  }

  void Offer(int64_t version, const std::string& missingTable = "") {
    offered = version;
    net::DataVersions::Instance().master.wanted = version;
    const auto tables = ReadTextTables("data/world/master");
    const auto& access = *tables->GetReflection();
    const auto* items = tables->GetDescriptor()->FindFieldByName("item");
    access.ClearField(tables.get(), items);
    static_cast<pmaster::Item*>(access.AddMessage(tables.get(), items))->set_id(version);
    if (!missingTable.empty()) access.ClearField(tables.get(), tables->GetDescriptor()->FindFieldByName(missingTable));
    server.On("/master/all", net::Replies(*tables));
  }

  // The versions that the client has sent, one for each request.
  std::vector<std::string> Asked() const {
    std::vector<std::string> versions;
    for (const auto& call : server.Calls()) versions.push_back(call.query.substr(0, call.query.find('&')));
    return versions;
  }

  bool Download() {
    const auto task = MasterCacher::DownloadMaster();
    EXPECT_TRUE(StepUntil([&] { return task.IsDone(); }));
    return task.Get();
  }
  static uint32_t Item() { return MasterRepository::Get<pmaster::Item>().front()->id(); }

  std::filesystem::path File() const { return folder / "Assets/master.cache"; }

  int64_t offered = 0;
  const engine::LogCapture log;
};

TEST_F(MasterCacherTest, SavedTablesThatEndedTheClientAreDownloadedAgain) {
  ASSERT_TRUE(Download());
  const auto crash = [this] {
    const engine::FileInUse mark(File());
    std::_Exit(1);
  };
  EXPECT_EXIT(crash(), testing::ExitedWithCode(1), "");
  Restart();
  EXPECT_TRUE(Download());
  EXPECT_THAT(Asked(), ElementsAre("master=1", "master=1"));
}

TEST_F(MasterCacherTest, DownloadsNewerTablesOnly) {
  EXPECT_FALSE(MasterCacher::Initialized());
  EXPECT_TRUE(Download());
  EXPECT_TRUE(MasterCacher::Initialized());
  EXPECT_EQ(Item(), 5);
  EXPECT_THAT(Asked(), ElementsAre("master=1"));
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::MasterVersion), "5");
  EXPECT_TRUE(Download());  // already up to date

  Restart();
  EXPECT_FALSE(MasterCacher::Initialized());
  EXPECT_TRUE(Download());
  EXPECT_EQ(Item(), 5);
  EXPECT_THAT(Asked(), ElementsAre("master=1"));

  Offer(6);
  EXPECT_TRUE(Download());
  EXPECT_EQ(Item(), 6);
  EXPECT_THAT(Asked(), ElementsAre("master=1", "master=5"));
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::MasterVersion), "6");
  EXPECT_THAT(log.Entries(), testing::IsEmpty());
}

TEST_F(MasterCacherTest, SendsItsVersionToTheServer) {
  const auto told = [] { return net::ProtoHttpConfig::Get()->headers.at("X-Kelpa-App-Version-Master"); };
  // From the support menu the tables are downloaded before the server has sent its version.
  auto answer = net::Replies(*ReadTextTables("data/world/master"));
  answer.headers["X-Kelpa-App-Version-Master"] = "5";
  server.On("/master/all", answer);
  net::DataVersions::Instance().master.wanted = 0;
  ASSERT_TRUE(Download());
  EXPECT_EQ(told(), "5");
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::MasterVersion), "5");

  // The player returns to the title and selects the world again.
  net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
  EXPECT_EQ(told(), "");
  ASSERT_TRUE(Download());
  EXPECT_EQ(told(), "5");
  EXPECT_THAT(Asked(), ElementsAre("master=1"));
}

TEST_F(MasterCacherTest, IncompleteFileIsDownloadedAgain) {
  ASSERT_TRUE(Download());
  const std::string whole = *engine::ReadFile(File());
  const auto with = [&](size_t place, char byte) {
    auto content = whole;
    content[place] = byte;
    return content;
  };
  struct {
    std::string content;
    const char* warning;
  } cases[] = {
      {with(0, 'X'), "MasterCacheRead Old Version"},
      {with(3, 2), "MasterCacheRead Old Version"},
      {whole.substr(0, 5), "MasterCacheRead headerData: Req:7 ReadSize:5"},
      {whole.substr(0, 7), ""},
      {whole.substr(0, whole.size() / 2), ""},
      {whole.substr(0, 7 + 16 * 100), "damaged"},
      {with(whole.size() / 2, whole[whole.size() / 2] ^ 1), "damaged"},
      {with(whole.size() - 1, whole.back() ^ 1), ""},
  };
  for (const auto& c : cases) {
    Restart();
    engine::ReplaceFile(File(), c.content);
    const size_t calls = Asked().size();
    const engine::LogCapture warnings;
    EXPECT_TRUE(Download());
    EXPECT_EQ(Item(), 5);
    EXPECT_TRUE(warnings.Contains(c.warning)) << c.warning;
    ASSERT_EQ(Asked().size(), calls + 1) << c.warning;
    EXPECT_EQ(Asked().back(), "master=1");
    EXPECT_EQ(std::filesystem::file_size(File()), whole.size());
  }
}

TEST_F(MasterCacherTest, MissingTablesAskThePlayer) {
  Offer(5, "text_lang");
  dialogs->answers = {net::AlertButton::Positive, net::AlertButton::Negative};
  EXPECT_FALSE(Download());
  EXPECT_THAT(dialogs->shown, ElementsAre("Some of the game's data didn't arrive.", dialogs->shown[0]));
  EXPECT_TRUE(log.Contains("missing:\ntext_lang"));
  EXPECT_THAT(Asked(), ElementsAre("master=1", "master=1"));
  EXPECT_EQ(dialogs->softResets, 1);
}

TEST_F(MasterCacherTest, DamagedTablesArentSaved) {
  const auto tables = ReadTextTables("data/world/master");
  tables->MergeFrom(*ReadTextTables("data/world/master"));  // makes every key a duplicate
  server.On("/master/all", net::Replies(*tables));
  dialogs->answers = {net::AlertButton::Negative};
  EXPECT_FALSE(Download());
  EXPECT_TRUE(log.Contains("several rows"));
  EXPECT_FALSE(MasterCacher::Initialized());
  EXPECT_FALSE(std::filesystem::exists(File()));

  Offer(5);
  Restart();
  EXPECT_TRUE(Download());
  EXPECT_EQ(Item(), 5);
}

TEST_F(MasterCacherTest, EmptyTablesKeepTheirPreviousRows) {
  ASSERT_TRUE(Download());
  Offer(6, "text_lang");
  EXPECT_TRUE(Download());
  EXPECT_EQ(Item(), 6);

  server.On("/master/all", {.body = "no record", .headers = net::kDate});
  net::DataVersions::Instance().master.wanted = 7;
  EXPECT_TRUE(Download());
  EXPECT_EQ(Item(), 6);
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::MasterVersion), "6");
}

// The server may announce a newer version while the tables are being downloaded.
TEST_F(MasterCacherTest, SavesTheRequestedVersion) {
  Offer(5);
  const auto task = MasterCacher::DownloadMaster();
  net::DataVersions::Instance().master.Raise(6);
  EXPECT_TRUE(StepUntil([&] { return task.IsDone(); }));
  EXPECT_EQ(SaveData::Instance().GetData(SaveDataKey::MasterVersion), "5");
}

}  // namespace
}  // namespace master
