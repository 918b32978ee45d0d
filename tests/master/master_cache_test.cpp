#include "master/master_cache.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/stage.pb.h"
#include "support/master.h"

namespace master {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

TEST(MasterCache, MissingRewardsAreLogged) {
  const support::MasterInTest master("reward { id: 1 seq_id: 1 } reward { id: 2 } reward { id: 1 seq_id: 2 }");
  const engine::LogCapture log;
  EXPECT_THAT(MasterCache::GetRewards(1), SizeIs(2));
  EXPECT_THAT(MasterCache::GetRewards(0), IsEmpty());
  EXPECT_THAT(log.Entries(), IsEmpty());
  EXPECT_THAT(MasterCache::GetRewards(3), IsEmpty());
  EXPECT_TRUE(log.Contains("Reward not found. id=3."));
}

TEST(MasterCache, SortsTheMonstersOfAWave) {
  const support::MasterInTest master(R"(
    wave_monster { wave_id: 5 sub_id: 1 seq_id: 2 monster_id: 20 }
    wave_monster { wave_id: 5 sub_id: 1 seq_id: 1 monster_id: 10 }
    wave_monster { wave_id: 5 sub_id: 2 seq_id: 0 monster_id: 30 })");
  const auto monsters = MasterCache::GetWaveMonsterList(5, 1);
  ASSERT_THAT(monsters, SizeIs(2));
  EXPECT_EQ(monsters[0]->monster_id(), 10);
  EXPECT_EQ(monsters[1]->monster_id(), 20);
  EXPECT_THAT(MasterCache::GetWaveMonsterList(5, 3), IsEmpty());
}

TEST(MasterCache, FindsEventsByContent) {
  const support::MasterInTest master(R"(
    event { id: 1 event_contents_group_id: 7 }
    event { id: 2 event_contents_group_id: 8 }
    event { id: 3 event_contents_group_id: 7 }
    event { id: 4 event_contents_group_id: 9 }
    event_contents_group { id: 7 contents_id: 100 }
    event_contents_group { id: 8 contents_id: 101 }
    event_contents_group { id: 7 contents_id: 101 })");
  const auto ids = [](uint32_t content) {
    std::vector<uint32_t> ids;
    for (const auto* event : MasterCache::GetEventByContentsId(content)) ids.push_back(event->id());
    return ids;
  };
  EXPECT_EQ(ids(100), (std::vector<uint32_t>{1, 3}));
  EXPECT_EQ(ids(101), (std::vector<uint32_t>{1, 2, 3}));
  EXPECT_THAT(ids(102), IsEmpty());
}

TEST(MasterCache, BuildThrowsForDamagedTables) {
  const std::string tables =
      "reward { id: 1 } reward_group { id: 1 } target_param { id: 1 } item { id: 1 } text_lang { id: 1 }";
  MasterCache::Build(MasterData(support::MasterTables(tables + "achievement { id: 1 }")));
  EXPECT_THROW(
      MasterCache::Build(MasterData(support::MasterTables(tables + "achievement { id: 2 } achievement { id: 2 }"))),
      engine::ArgumentError);
}

}  // namespace
}  // namespace master
