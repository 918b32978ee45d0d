#include "world/notices.h"

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "engine/io/files.h"
#include "master/master_data.h"
#include "master/text_tables.h"
#include "proto/stored_data.pb.h"
#include "puser/player.pb.h"
#include "streaming/notify.pb.h"
#include "support/sample_ids.h"
#include "support/temporary_folder.h"
#include "world/database.h"
#include "world/server/api.h"

namespace world {
namespace {

using NoticeType = proto::PushNotificationGenericType;
constexpr int64_t kNoticeNow = 1'800'000'000;

struct NoticesTest : testing::Test {
  NoticesTest() {
    database.OpenAccount("Mira");
    database.OpenAccount("Mira2");
  }
  ~NoticesTest() override { app::Hanger::ResetProcessState(); }

  bool Hears(NoticeType::Enum deed, uint64_t doer) {
    const size_t before = told;
    api.Edit(kDoer, kNoticeNow, [=](Request& request) { TellOf(request, deed, doer, kListener); });
    return told > before;
  }
  puser::Setting& Setting() { return *database.Players().at(kListener).Get<proto::StoredData>().mutable_setting(); }

  static constexpr uint64_t kDoer = Database::kFirstAccount, kListener = kDoer + 1;
  size_t told = 0;
  Database database{"data/world", {}, kNoticeNow};
  Api api{{database,
           std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master")),
           {},
           "data/world/answers",
           1,
           [this](uint64_t, const auto&) { ++told; }}};
};

TEST_F(NoticesTest, EachKindHasItsSwitch) {
  const struct {
    NoticeType::Enum deed;
    void (puser::Setting::*turn)(uint32_t);
  } kinds[] = {{NoticeType::FriendRequest, &puser::Setting::set_push_friend_request},
               {NoticeType::GuildNewMember, &puser::Setting::set_push_guild_member},
               {NoticeType::GuildMaster, &puser::Setting::set_push_guild_role_change},
               {NoticeType::GuildDungeonOpen, &puser::Setting::set_push_guild_dungeon},
               {NoticeType::GuildLevelUp, &puser::Setting::set_push_guild_achievement}};
  for (const auto& [deed, turn] : kinds) {
    EXPECT_TRUE(Hears(deed, kDoer)) << deed << ": new players hear of everything";
    (Setting().*turn)(0);
    EXPECT_FALSE(Hears(deed, kDoer)) << deed;
  }
}

TEST_F(NoticesTest, ChangesOfTheListenersRecordAreAlwaysSent) {
  Setting().Clear();
  EXPECT_TRUE(Hears(NoticeType::GuildExcluded, kListener));
  EXPECT_TRUE(Hears(NoticeType::GuildSubMaster, kListener));
}

// An earlier release had switches for two kinds only, and saved all others as off.
TEST(NoticesOfOldSaves, AreSwitchedOnOnce) {
  const support::TemporaryFolder folder;
  engine::ReplaceFile(folder / "player-7.txt", R"(
    puser.Account { id: 7 guid: "Mira" }
    proto.StoredData { player { id: 7 } setting { push_all: 1 push_group_chat: 1 } })");
  const auto load = [&] { return Database("data/world", folder.path, kNoticeNow).Players().at(sample::kMira); };
  Records player = load();
  auto& setting = *player.Get<proto::StoredData>().mutable_setting();
  EXPECT_EQ(setting.push_guild_member(), 1u);
  EXPECT_EQ(setting.push_party(), 0u) << "the player had switched it off";

  setting.set_push_guild_member(0);
  engine::ReplaceFile(folder / "player-7.txt", player.ToText());
  EXPECT_EQ(load().Get<proto::StoredData>().setting().push_guild_member(), 0u);
}

}  // namespace
}  // namespace world
