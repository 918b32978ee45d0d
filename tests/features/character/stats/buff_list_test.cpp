/*
 * Checks which timed buffs a player sees, in what order and with what time text. Master rows
 * describe boosts and a shop item that carries a passive skill, while the player's records say
 * what is held and until when. CreateByBoost filters and merges both kinds into one list, and the
 * time helpers turn a closing time into text. The dates '1' and '2' act as past moments,
 * 'E0000000' and 'F0000000' as future ones.
 */
#include "features/character/stats/rules/buff_list.h"

#include "app/clock/app_date_time.h"
#include "features/character/stats/stats_test.h"
#include "support/expected_error.h"

namespace character {
namespace {

using Buffs = StatsTest;

TEST_F(Buffs, AreListedBySource) {
  std::string rows = R"(
    shop_item { id: 5 type: 16 open_date: '1' close_date: 'F0000000' }
    special_item_config { shop_item_id: 5 seq_id: 3 param1: 9 }
    passive_skill { id: 9 type: 1 text_name: 9 target_param: 2 op_type: 1 op_value: 50 } target_param { id: 2 op_type: 1 }
    passive_skill { id: 8 job_id: 2 }
    text_lang { id: 9 text: 'guild' } text_lang { id: 1002 text: 'HP' })";
  const std::pair<std::string, std::string> boosts[] = {
      {"everybody", "effect_target: 2 open_date: '1' limit_job_lv: 40"},
      {"held", "effect_target: 1"},
      {"expired", "effect_target: 1"},
      {"outgrown", "effect_target: 2 open_date: '1' limit_job_lv: 39"},
      {"future", "effect_target: 2 open_date: 'E0000000'"},
      {"other job", "effect_target: 2 open_date: '1' source_type: 3 source_main: 8"},
      {"undated", "effect_target: 2 open_date: '?'"}};
  // Ids follow the order of the array, so the boost records 2 and 3 below belong to "held" and
  // "expired", and the unreadable date to id 7. Reordering the array breaks these links.
  for (int id = 1; const auto& [name, fields] : boosts) {
    rows += engine::Format(
        "boost {{ id: {0} text_name: {0} text_description: {0} close_date: 'F0000000' {1} }}"
        "boost_group {{ id: {0} seq: 1 boost_id: {0} }} text_lang {{ id: {0} text: '{2}' }}",
        id++, fields, name);
  }
  Load(rows);
  LogIn();
  Put("job", 1, "job_id: 1 level: 40");
  Put("boost", 2, "boost_id: 2 expired_at: 'F0000000'");
  Put("boost", 3, "boost_id: 3 expired_at: '2'");
  Put("shop_item", 5, "shop_item_id: 5 special_item_seq: 3 purchased_at: '1' expired_at: 'F0000000'");

  // Has to exist before the list is built, since the error for boost 7 is reported during that
  // call. The bad row is left out and the others still appear.
  const support::ExpectedError undated("pmaster.Boost (id: 7) can't be used");
  const auto buffs = BuffListFactroy::CreateByBoost(stored);
  const auto named = [](const std::string& name) { return testing::Field(&Buff::name, name); };
  ASSERT_THAT(buffs, testing::ElementsAre(named("guild"), named("held"), named("everybody")));
  // The level is the sequence number of the special item, 3.
  EXPECT_EQ(buffs[0].level, 3);
  EXPECT_EQ(buffs[0].description, "HP +<color=#139A40>50</color>");
  EXPECT_EQ(BuffTimeText(buffs[1], app::AppDateTime::Now()), "No time limit");
  EXPECT_EQ(BuffTimeText(buffs[0], buffs[0].closeDateTime.AddMinutes(-1)), "00:01:00 left");
  EXPECT_EQ(BuffTimeText(buffs[0], buffs[0].closeDateTime.AddMinutes(1)), "Ended");
}

TEST_F(Buffs, RemainingTimeIsShortened) {
  const struct {
    double seconds;
    bool withSeconds;
    const char* text;
  } cases[] = {{86400, true, "1 d"},
               {86399, true, "23:59:59"},
               {18429, false, "05:07"},
               {59.5, false, "00:00"},
               {42.3, false, "43"}};
  // Both ends derive from one reading of the clock, so the time the test takes cannot shift a
  // result.
  const auto now = app::AppDateTime::Now();
  for (const auto& c : cases)
    EXPECT_EQ(BuffRemainingDateTime::CalcRemainingDateTimeString(now, now + engine::TimeSpan::FromSeconds(c.seconds),
                                                                 c.withSeconds),
              c.text);
}

}  // namespace
}  // namespace character
