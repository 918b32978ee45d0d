#include "features/guild/warehouse/rules/guild_warehouse.h"
#include "features/guild/warehouse/rules/present_choice.h"
#include "net/api/guild_api.h"
#include "proto/guild_contents.pb.h"
#include "proto/nocontent.pb.h"
#include "support/journey_test.h"
#include "support/record.h"
#include "support/sample_ids.h"

namespace guild {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

PresentChoice Choice(const PresentChoice::Limits& limits) {
  return {Record<proto::GuildMemberList>("members { player_summary { player_id: 1 } weekly_point: 5 }"
                                         "members { player_summary { player_id: 2 } weekly_point: 50 present_count: 3 }"
                                         "members { player_summary { player_id: 3 } weekly_point: 30 }"
                                         "members { player_summary { player_id: 4 } weekly_point: 20 }"),
          limits};
}

TEST(GuildPresents, SelectAllPrefersMostActiveWithinLimits) {
  const struct {
    PresentChoice::Limits limits;
    uint32_t quantity;
    std::vector<uint64_t> players;
  } cases[] = {{{.presents = 9, .perMember = 3, .stock = 10, .quantity = 5}, 1, {3, 4, 1}},
               {{.presents = 2, .perMember = 3, .stock = 10, .quantity = 5}, 1, {3, 4}},
               {{.presents = 9, .perMember = 3, .stock = 10, .quantity = 5}, 4, {3, 4}},
               {{.presents = 0, .perMember = 3, .stock = 10, .quantity = 5}, 1, {}}};
  for (const auto& c : cases) {
    PresentChoice choice = Choice(c.limits);
    choice.SetQuantity(c.quantity);
    choice.SelectAll();
    EXPECT_EQ(choice.SelectedPlayers(), c.players);
  }
}

TEST(GuildPresents, GreaterQuantityKeepsSelection) {
  PresentChoice choice = Choice({.presents = 9, .perMember = 3, .stock = 10, .quantity = 5});
  choice.SetQuantity(3);
  choice.SelectAll();
  EXPECT_TRUE(choice.IsCovered());
  choice.SetQuantity(4);
  EXPECT_EQ(choice.Count(), 3u);
  EXPECT_FALSE(choice.IsCovered());
  EXPECT_EQ(choice.Toggle(1), nullptr);
  EXPECT_TRUE(choice.IsCovered());
  EXPECT_STREQ(choice.Toggle(0), "Guild/HandOutMemberHasEnough");
}

struct WarehouseJourney : support::JourneyTest {};

TEST_F(WarehouseJourney, ItemsAreGroupedAndSorted) {
  LogIn();
  GuildWarehouse warehouse;
  warehouse.ResetWarehouse(Record<proto::GuildWarehouseList>(
      "slots { item_id: 13001 quantity: 3 } slots { item_id: 5001 quantity: 9 } slots { item_id: 1001 quantity: 20 }"
      "slots { item_id: 13002 quantity: 500 } present_count: 7 total_present_limit: 5"));
  EXPECT_EQ(warehouse.GetItems(WarehouseTab::Others).size(), 1u);
  EXPECT_EQ(warehouse.UsedSlots(), 4u);
  EXPECT_EQ(warehouse.RemainingPresents(), 0u);
  warehouse.Sort({.key = WarehouseSort::Key::Quantity});
  std::vector<uint32_t> quantities;
  for (const auto& item : warehouse.GetItems(WarehouseTab::Expendables)) quantities.push_back(item.quantity);
  EXPECT_THAT(quantities, ElementsAre(500, 20, 3));
}

TEST_F(WarehouseJourney, LeaderHandsOutItem) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_warehouse");
  Press("Cell0/iconObj/detailButton");
  Press("buttonSelectAll");
  RefuseNext("/guild/warehouse/present");
  Press("buttonOk");
  Press("positiveButton");
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Presents this week: ")));

  Press("In and out/buttonTab");
  Press("Handed out/buttonTab");
  EXPECT_THAT(Texts(), Contains("Thessaly"));
  Press("Stock/buttonTab");
  Press("Others/buttonTab");
  EXPECT_THAT(Texts(), Contains("Places: 6 / 16")) << "there was one crate for each";
}

TEST_F(WarehouseJourney, MemberCannotHandOutItems) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("guild_warehouse");
  Press("Cell0/iconObj/detailButton");
  EXPECT_THAT(Texts(), Contains("Only the leader can hand out presents."));
}

TEST_F(WarehouseJourney, ExpelledMemberIsLedHome) {
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  Stored().mutable_guild_info()->set_guild_id(0);
  scene::Transition::Jump("guild_warehouse");
  WaitForText("You don't belong to a guild.");
  player.Touch("positiveButton");
  WaitForScene("field_normal");
}

TEST_F(WarehouseJourney, PresentIsInGuildHistory) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  LogIn();
  const uint64_t receiver = sample::kTamsin;
  Await(net::GuildWarehouseApi::WarehousePresentAsync({&receiver, 1}, 5002, 3));
  scene::Transition::Jump("guild_history");
  Settle();
  EXPECT_THAT(Texts(), Contains("Tamsin received: Fine whetstone × 3"));
  Press("Donations/buttonTab");
  EXPECT_THAT(Texts(), Contains("Noor gave: Dodos × 50,000"));
}

}  // namespace
}  // namespace guild
