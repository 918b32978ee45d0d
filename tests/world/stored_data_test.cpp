// Tests that the client and the world have the same stored data after each request.

#include <google/protobuf/util/message_differencer.h>

#include "app/stored_data/stored_context.h"
#include "net/api/equipment_api.h"
#include "net/api/inventory_api.h"
#include "net/api/player_api.h"
#include "net/api/shop_api.h"
#include "net/network_dispatcher.h"
#include "proto/equipment.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/shop.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

struct StoredDataJourney : support::JourneyTest {
  template <class Table>
  static void CopyTable(Table& into) {
    into.Clear();
    for (const auto& [id, row] : app::StoredContext::Instance().Get<Table>()) (*into.mutable_list())[id] = *row;
  }

  // Returns the world's data with all parts that these tests change replaced by the client's.
  proto::StoredData ClientData() {
    const auto& client = app::StoredContext::Instance();
    proto::StoredData data = Stored();
    data.set_generation(client.Generation());
    *data.mutable_player() = *client.Get<puser::Player>();
    *data.mutable_currency() = *client.Get<proto::Currency>();
    *data.mutable_setting() = *client.Get<puser::Setting>();
    CopyTable(*data.mutable_item());
    CopyTable(*data.mutable_equipment());
    CopyTable(*data.mutable_rune());
    CopyTable(*data.mutable_shop_item());
    return data;
  }

  static std::string Differences(const proto::StoredData& a, const proto::StoredData& b) {
    std::string differences;
    google::protobuf::util::MessageDifferencer differencer;
    differencer.set_message_field_comparison(differencer.EQUIVALENT);
    differencer.ReportDifferencesToString(&differences);
    differencer.Compare(a, b);
    return differences;
  }
};

TEST_F(StoredDataJourney, IsEqualInClientAndWorld) {
  ChangePlayer("player { dodo: 1000 } currency { red_orb: 5 free_blue_orb: 100 total_orb: 105 }");
  LogIn();
  Await(net::ItemApi::SellAsync(13003, 5));                    // all of them, at 80
  Await(net::EquipmentApi::Sell(std::vector<uint64_t>{524}));  // 100
  Await(net::ShopApi::BuyAsync(1, 2, 0, false));               // two potions at 100
  Await(net::ShopApi::BuyAsync(2, 1, 0, false));               // 5,000 coins for 10 orbs
  EXPECT_EQ(Stored().player().dodo(), 1000u + 400 + 100 - 200 + 5000);
  EXPECT_EQ(Stored().currency().ShortDebugString(), "free_blue_orb: 95 total_orb: 95");
  EXPECT_FALSE(Stored().item().list().contains(13003));
  EXPECT_EQ(Stored().item().list().at(sample::kSmallPotion).quantity(), 32u);

  scene::Transition::Jump("settings");
  Press("Notifications/buttonTab");
  Press("Notifications_All/toggle");
  Press("back");
  WaitUntil([this] { return Stored().setting().push_all() == 0; });
  WaitUntil([] { return !net::NetworkDispatcher::Instance().IsBusy(); });  // the reply comes in the background
  EXPECT_EQ(Differences(ClientData(), Stored()), "");
}

TEST_F(StoredDataJourney, RefusedRequestsChangeNothing) {
  LogIn();
  const proto::StoredData before = Stored();
  // The first piece is taken before the second, which is in a deck, refuses the request.
  net::EquipmentApi::Sell(std::vector<uint64_t>{524, 505}).Forget();
  Press("positiveButton");
  RefuseNext("/item/sell", net::ApiErrorCode::PlayerNickNameDupe);
  net::ItemApi::SellAsync(sample::kWhetstone, 1).Forget();
  Settle();
  EXPECT_THAT(Texts(), Contains(HasSubstr("already taken")));
  Press("positiveButton");
  EXPECT_EQ(Differences(Stored(), before), "");
  EXPECT_EQ(Differences(ClientData(), before), "");

  Await(net::ItemApi::SellAsync(sample::kWhetstone, 1));
  EXPECT_EQ(Stored().player().dodo(), before.player().dodo() + 5);
}

TEST_F(StoredDataJourney, ExpiredSessionIsRenewed) {
  LogIn();
  world.SetUnixNow(world.UnixNow() + 3 * 24 * 3600);
  ChangePlayer("player { topaz: 1 }");
  Await(net::PlayerApi::PlayerSync());
  EXPECT_EQ(Requests("/account/authorize"), 2);
  EXPECT_EQ(app::StoredContext::Instance().Get<puser::Player>()->topaz(), 1u);
}

}  // namespace
