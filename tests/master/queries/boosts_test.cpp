#include "master/queries/boosts.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "master/queries/items.h"
#include "master/queries/queries_test.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_character.pb.h"
#include "proto/stored_data.pb.h"

namespace master {
namespace {

using Source = proto::BoostSourceMain;

// A fixture whose player owns boosts 1 to 3, and boost 4, which has just expired.
struct BoostTest : QueriesTest {
  BoostTest() {
    const auto held = [](uint32_t id, const char* expiry) {
      return " list { key: " + std::to_string(id) + " value { boost_id: " + std::to_string(id) + " expired_at: '" +
             expiry + "' } }";
    };
    player.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(
        "boost {" + held(1, "65A0AB31") + held(2, "65A0AB31") + held(3, "65A0AB31") + held(4, "65A0AB30") + "}")));
  }
  app::StoredContext player;
};

TEST_F(BoostTest, ChangesValues) {
  const std::string held = " source_type: 2 source_main: 100 ";
  const std::string open = " open_date: '0' close_date: '65A0AB30' ";
  struct {
    std::string rows;
    uint32_t boosted;  // the result for 1000
  } cases[] = {
      {"id: 1 op_type: 2 op_value: 0.5", 1500},
      {"id: 1 op_type: 2 op_value: -0.2", 800},
      {"id: 1 op_type: 1 op_value: 30.9", 1030},
      {"id: 1 op_type: 1 op_value: -30.9", 970},
      {"id: 1 op_type: 1 op_value: -2000", 0},
      {"id: 1 op_type: 2 op_value: -1.5", 0},
      {"id: 1 op_value: 0.5", 1000},
      {"id: 4 op_type: 2 op_value: 0.5", 1000},                          // expired
      {"id: 9 op_type: 2 op_value: 0.5", 1000},                          // not owned
      {"id: 9 op_type: 2 op_value: 0.5 effect_target: 2" + open, 1500},  // for everybody
      {"id: 1 op_type: 2 op_value: 0.1 group_id: 7 | id: 2 op_type: 2 op_value: 0.3 group_id: 7", 1300},
      {"id: 1 op_type: 2 op_value: 0.1 group_id: 7 | id: 2 op_type: 2 op_value: 0.2 group_id: 8", 1300},
      {"id: 1 op_type: 1 op_value: 50 group_id: 7 | id: 2 op_type: 2 op_value: 0.2 group_id: 8", 1050},
  };
  for (const auto& c : cases) {
    std::string tables;
    std::istringstream rows(c.rows);
    for (std::string row; std::getline(rows, row, '|');) tables += "boost {" + held + row + "}";
    const support::MasterInTest master(tables);
    const engine::LogCapture log;
    EXPECT_EQ(BoostMaster::GetBoostValue(player, Source::EquipmentLvUpCost, 1000), c.boosted) << c.rows;
    EXPECT_EQ(BoostMaster::GetBoostValue(player, Source::FriendYell, 1000), 1000);
    EXPECT_EQ(BoostMaster::GetBoostValue(player, Source::None, 1000), 1000);
  }
}

TEST_F(BoostTest, EmitsChangesOfThePlayersBoosts) {
  const support::MasterInTest master("boost { id: 5 source_type: 2 source_main: 100 }");
  std::vector<uint32_t> told;
  rx::CompositeDisposable subscriptions;
  subscriptions << BoostMaster::ObserveBoostAvailable(player, Source::EquipmentLvUpCost)
                       .Subscribe([&](const auto* boost) { told.push_back(boost ? boost->id() : 0); });
  player.Merge(std::make_shared<const proto::StoredData>(
      Record<proto::StoredData>("boost { add { key: 5 value { boost_id: 5 expired_at: '65A0AB31' } } }")));
  EXPECT_EQ(told, (std::vector<uint32_t>{0, 5}));
}

TEST_F(BoostTest, GuildBoostsOfItems) {
  const support::MasterInTest master(R"(
    boost { id: 1 effect_target: 1 } boost { id: 2 effect_target: 3 }
    boost_group { id: 8 boost_id: 1 } boost_group { id: 9 boost_id: 1 } boost_group { id: 9 boost_id: 2 })");
  struct {
    const char* item;
    bool helps;
  } cases[] = {{"type: 22 sub_category: 1", false}, {"type: 22 sub_category: 2", true},
               {"type: 23 sub_category: 8", false}, {"type: 23 sub_category: 9", true},
               {"type: 13 sub_category: 2", false}, {"type: 22 sub_category: 7", false}};
  for (const auto& c : cases) EXPECT_EQ(IsBoostItemForGuildMember(Record<pmaster::Item>(c.item)), c.helps) << c.item;
}

}  // namespace
}  // namespace master
