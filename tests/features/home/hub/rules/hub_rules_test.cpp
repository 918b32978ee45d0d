#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "features/home/hub/rules/hub_promotions.h"
#include "features/home/hub/rules/login_bonus.h"
#include "features/home/hub/rules/offer_wall_model.h"
#include "features/home/hub/rules/shop_notices.h"
#include "master/master_cache.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/event.pb.h"
#include "puser/player.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace home {
namespace {

using app::AppDateTime;
using engine::DateTime;
using support::Add;
using support::Constant;
using support::Merge;
using support::Set;
using testing::ElementsAre;
using testing::IsEmpty;

const DateTime kNoon(2025, 6, 10, 12);
const std::string kAlways = " open_date: '2025/01/01 00:00:00' close_date: '2026/01/01 00:00:00' ";

std::string At(DateTime time) { return " '" + AppDateTime::GetUtcHexText(time) + "' "; }

struct HubRules : support::PlayerDataTest {
  HubRules() {
    AppDateTime::SyncServerTime(kNoon);
    LoadSaveData(7);
    Merge(Set("player", "id: 7 opened_at:" + At(kNoon.AddDays(-5)) + "newbie_shop_opened_at:" + At(kNoon.AddDays(-5)) +
                            "come_back_expired_at:" + At(kNoon.AddDays(-5))));
  }

  void Walls(const std::vector<std::string>& walls) {
    std::string text = Constant("offer_wall_lmit_value", "2") + Constant("offer_wall_view_reset_time", "04:00:00");
    for (const auto& wall : walls) text += "offer_wall { " + wall + kAlways + "}";
    Master(text + "contents { id: 1 type: 1" + kAlways + "}");
  }

  // Shows the offer walls of an arrival and returns their ids.
  static std::vector<uint32_t> Arrive(DateTime now, bool isFirst = false, bool hides = false) {
    AppDateTime::SyncServerTime(now);
    OfferWallModel model(/*joinedGuild=*/false, isFirst);
    std::vector<uint32_t> ids;
    for (const auto* const wall : model.OfferWallList()) {
      ids.push_back(wall->id());
      model.RecordDisplay(*wall, hides);
    }
    model.Save();
    return ids;
  }
};

TEST_F(HubRules, OfferWallsFollowPriorityAndDailyLimit) {
  Walls({"id: 1 priority: 1", "id: 2 priority: 5", "id: 3 priority: 1"});
  EXPECT_THAT(Arrive(kNoon), ElementsAre(2, 3));
  EXPECT_THAT(Arrive(DateTime(2025, 6, 11, 3, 59)), IsEmpty());
  EXPECT_THAT(Arrive(DateTime(2025, 6, 11, 3, 59), /*isFirst=*/true), ElementsAre(2, 3));
  EXPECT_THAT(Arrive(DateTime(2025, 6, 11, 4)), ElementsAre(2, 3));
}

TEST_F(HubRules, OfferWallWaitsForItsInterval) {
  Walls({"id: 1 interval: 24", "id: 2"});
  EXPECT_THAT(Arrive(kNoon, true, /*hides=*/true), ElementsAre(2, 1));
  EXPECT_THAT(Arrive(DateTime(2025, 6, 11, 4), true), IsEmpty());
  EXPECT_THAT(Arrive(kNoon.AddDays(1), true), ElementsAre(2));
  EXPECT_THAT(Arrive(kNoon.AddDays(1).AddSeconds(1), true), ElementsAre(2, 1));
}

TEST_F(HubRules, OfferWallsHaveConditions) {
  Merge(Add("job", 1, "job_id: 1 level: 10") + Add("job", 2, "job_id: 2 level: 5"));
  const std::pair<const char*, bool> cases[] = {
      {"conditions_type: 1 conditions_value: 15", true},      {"conditions_type: 1 conditions_value: 14", false},
      {"conditions_type: 2 conditions_value: 15", true},      {"conditions_type: 2 conditions_value: 16", false},
      {"conditions_type: 3 conditions_value: 6", true},       {"conditions_type: 3 conditions_value: 5", false},
      {"conditions_type: 4 conditions_value: 5", true},       {"conditions_type: 5", true},
      {"conditions_type: 5 conditions_type2: 6", false},      {"conditions_type: 7", false},
      {"conditions_type: 8 conditions_value: 111011", false}, {"target_scene_name: 'guild_shop'", false},
  };
  for (const auto& [wall, isShown] : cases) {
    Walls({std::string("id: 1 ") + wall});
    EXPECT_EQ(Arrive(kNoon, true).size(), isShown ? 1u : 0u) << wall;
  }
}

TEST_F(HubRules, RepeatingLoginBonusStartsOver) {
  Master(
      "login_bonus_group { id: 1 type: 1 repeat_flag: 1 image: '1' } "
      "login_bonus { login_bonus_group_id: 1 sequence: 2 reward_group_id: 2 } "
      "login_bonus { login_bonus_group_id: 1 sequence: 1 reward_group_id: 1 } "
      "reward_config {} reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 100 } "
      "reward_group { id: 2 reward_id: 2 } reward { id: 2 target_type: 5 quantity: 200 }");
  const auto after = [](uint32_t days) {
    return LoginBonus(Record<puser::LoginBonus>(engine::Format("login_bonus_group_id: 1 sequence: {0}", days)));
  };
  EXPECT_EQ(after(0).GetBonusList(0).front().quantity, 100u);
  EXPECT_FALSE(after(0).AtLastReceivedDay());
  EXPECT_EQ(after(3).CurrentSequence(), 1u);
  EXPECT_EQ(after(2).AtLastReceivedDay()->CurrentSequence(), 1u);

  const support::ExpectedError missing("(id=9) not found");
  EXPECT_THAT(LoginBonus::ListOf(std::vector{Record<puser::LoginBonus>("login_bonus_group_id: 9")}), IsEmpty());
}

TEST_F(HubRules, ReminderNamesPacksThatEndSoon) {
  std::string rows = "text_lang { id: 1 text: 'Soon' } text_lang { id: 2 text: 'Other' }";
  for (const int id : {1, 2, 3, 4}) {
    rows += engine::Format("shop_item {{ id: {0} type: 11 text_name: {1} {2} }}", id, id == 1 ? 1 : 2, kAlways);
  }
  Master(rows);
  Merge(Add("shop_item", 1, "shop_item_id: 1 expired_at:" + At(kNoon.AddDays(3))) +
        Add("shop_item", 2, "shop_item_id: 2 expired_at:" + At(kNoon.AddDays(4))) +
        Add("shop_item", 3, "shop_item_id: 3 expired_at:" + At(kNoon.AddSeconds(-1))));
  EXPECT_EQ(DailyPackContinuePurchaseUtil::GetDailyPackReminderText(), "\nSoon");
  DailyPackContinuePurchaseUtil::SaveReminded();
  EXPECT_EQ(DailyPackContinuePurchaseUtil::GetDailyPackReminderText(), "");
  AppDateTime::SyncServerTime(DateTime(2025, 6, 11, 4));
  EXPECT_EQ(DailyPackContinuePurchaseUtil::GetDailyPackReminderText(), "\nSoon");
}

TEST_F(HubRules, UncollectedPackThatEndsFirstIsFound) {
  Master("shop_item { id: 1 type: 11" + kAlways + "} shop_item { id: 2 type: 11" + kAlways + "}");
  const auto pack = [](int id, DateTime received, DateTime end) {
    return Add("shop_item", id,
               engine::Format("shop_item_id: {0} purchased_at: {1} expired_at: {2}", id, At(received), At(end)));
  };
  Merge(pack(1, kNoon.AddDays(-1), kNoon.AddDays(5)) + pack(2, kNoon, kNoon.AddDays(2)));
  const std::pair<DateTime, uint32_t> cases[] = {
      {DateTime(2025, 6, 10, 23, 59), 1}, {DateTime(2025, 6, 11, 0), 2}, {kNoon.AddDays(2), 1}, {kNoon.AddDays(5), 0}};
  for (const auto& [now, id] : cases) EXPECT_EQ(FindWaitingDailyPack(now), id) << At(now);
}

TEST_F(HubRules, EventSceneNeedsRunningGame) {
  Master("event { id: 1 target_type: 2" + kAlways + "} event { id: 2 target_type: 3 open_date:" + At(kNoon) +
         "close_date:" + At(kNoon.AddDays(1)) + "}");
  EXPECT_FALSE(IsEventSceneOpen(kNoon.AddSeconds(-1)));
  EXPECT_TRUE(IsEventSceneOpen(kNoon));
  EXPECT_FALSE(IsEventSceneOpen(kNoon.AddDays(2)));
}

TEST_F(HubRules, SpecialSalesLeaveOutSoldOutAndExpiredOnes) {
  Master(
      "shop_special_sale { id: 1 shop_item_id: 1 display_primary_num: 2 } "
      "shop_special_sale { id: 2 shop_item_id: 2 display_primary_num: 1 } "
      "shop_special_sale { id: 3 shop_item_id: 3 } shop_special_sale { id: 4 shop_item_id: 4 }");
  const auto sale = [](int id, int hours) {
    return Add("shop_special_sale", id,
               engine::Format("shop_special_sale_id: {0} expired_at: {1}", id, At(kNoon.AddHours(hours))));
  };
  Merge(sale(1, 1) + sale(2, 2) + sale(3, 3) + sale(4, -1) +
        Add("shop_item", 3, "shop_item_id: 3 purchase_count: 1 purchase_total_count: 1"));
  EXPECT_THAT(GetDateTimeShopSpecialSale(), ElementsAre(kNoon.AddHours(2), kNoon.AddHours(1)));
}

TEST_F(HubRules, EventTextChangesInFirstAndLastDays) {
  Master(
      "text_lang { id: 1 text: 'New' } text_lang { id: 2 text: 'Last days' } "
      "event_group { id: 1 portal_flag: 1 home_text1: 1 home_text2: 2 open_date: '2025/06/01 00:00:00' "
      "close_date: '2025/06/20 00:00:00' } "
      "contents { id: 1 } event { id: 1 event_group_id: 1 target_type: 2" +
      kAlways + "}");
  const auto& group = *FindAdvertisedEventGroup(kNoon);
  EXPECT_EQ(GetEventNotice(group, DateTime(2025, 6, 4)), "New");
  EXPECT_EQ(GetEventNotice(group, kNoon), "06/01 to 06/20");
  EXPECT_EQ(GetEventNotice(group, DateTime(2025, 6, 17)), "Last days");
  EXPECT_TRUE(IsInEvent(kNoon));
  EXPECT_FALSE(IsInEvent(DateTime(2025, 6, 21)));
  EXPECT_FALSE(FindAdvertisedEventGroup(DateTime(2025, 6, 21)));
}

}  // namespace
}  // namespace home
