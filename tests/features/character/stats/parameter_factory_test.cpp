/*
 * Checks the total over a player's whole deck and when that total is calculated again. Each line
 * that counts starts from the job's own stats and adds equipment, fitting skills and bonuses, and
 * the power of the lines is summed. Totals can also be built for the arena deck, for another
 * player from server data, or for a bare list of skills. A total may be cached; the observer of
 * the player's power is what renews it when a delta matters, so the last test follows both
 * together.
 */
#include "engine/errors.h"
#include "engine/log.h"
#include "features/character/stats/rules/observable_parameter.h"
#include "features/character/stats/stats_test.h"
#include "net/cache_latest_api_result.h"
#include "proto/battle_player.pb.h"
#include "proto/guild_contents.pb.h"

namespace character {
namespace {

using PlayerTotal = StatsTest;

TEST_F(PlayerTotal, LineWithoutAFrontWeaponCountsNothing) {
  Own(1, 10, "enhancement: 10");
  Own(2, 10, "enhancement: 10");
  Own(3, 30);
  LogIn("line1_main_front: 1 line2_main_rear: 2 line3_main_front: 3");
  const auto total = ParameterFactory::CreateByTotal();
  ASSERT_EQ(total->Entities().size(), 2);
  // Indices start at 0, so the remaining lines are the first and the third. The second has only a
  // rear weapon and is left out.
  EXPECT_EQ(total->Entities()[1].Index(), 2);
  // Without piece 2 just one enhanced piece is left, and the rank needs two.
  EXPECT_EQ(total->Bonus().enhancementRank, 0);
  // The first line has 100 HP from the job at 1.5 and 100 attack at 2.5, which makes 400.
  // Equipment 30 has no stats of its own, so the third line is worth the job's 150.
  EXPECT_EQ(total->Power(), 400 + 150);

  // The editor's view of that line includes it, and so its enhancement and race bonuses.
  const auto line = ParameterFactory::CreateByDeckLine(1).Parameter();
  // Here pieces 1 and 2 both count, which gives rank 10 and its 25% on an attack of 100.
  EXPECT_EQ(line.Get(Parameter::PhyAtk), 125);
  EXPECT_EQ(line.Get(Parameter::Agility), 5);
  EXPECT_THROW(ParameterFactory::CreateByDeckLine(3), engine::ArgumentOutOfRange);
}

TEST_F(PlayerTotal, SubEquipmentAddsAShareOfItsFlatBonuses) {
  Own(1, 30, "param_option1: 12");
  Own(2, 20, "param_option1: 11 param_option2: 12");
  LogIn("line1_main_front: 1 line1_sub21_accessory2: 2");
  // The job's 100 HP and half of the sub piece's 200 are raised by the main piece's 50%. The sub
  // piece's flat option is halved and added afterwards, while its own 50% option does not count at
  // all: 200 * 1.5 + 50 = 350.
  EXPECT_EQ(Total(Parameter::Hp), (100 + 200 / 2) * 1.5 + 100 / 2);
}

TEST_F(PlayerTotal, OnlySkillsThatFitTheLineCount) {
  Own(1, 10);
  LogIn("line1_main_front: 1");
  Put("title", 1, "id: 1 player_id: 7");
  const std::pair<std::string, bool> cases[] = {{"type: 1", true},
                                                {"type: 2", true},
                                                {"type: 3", false},
                                                {"type: 5", false},
                                                {"type: 1 job_id: 5", true},
                                                {"type: 1 job_id: 2", false},
                                                {"type: 1 equipment_job_id: 1", true},
                                                {"type: 1 equipment_job_id: 2", false},
                                                {"type: 1 equipment_effect_race: 3", true},
                                                {"type: 1 equipment_effect_race: 2", false},
                                                {"type: 1 event_id: 12", false},
                                                {"type: 1 effect_type: 1", false}};
  for (const auto& [fields, counts] : cases) {
    // Each round loads skill 9 anew with other conditions, and the next total has to follow the
    // new row. A skill that fits adds 1 to the job's 100 HP.
    Load("title { id: 1 passive_skill_id_1: 9 } passive_skill { id: 9 target_param: 2 op_type: 1 op_value: 1 " +
         fields + " }");
    EXPECT_EQ(Total(Parameter::Hp), counts ? 101 : 100) << fields;
  }
}

TEST_F(PlayerTotal, SkipsMissingMasterRows) {
  Load("title { id: 1 passive_skill_id_1: 404 passive_skill_id_2: 1 }");
  Own(1, 404, "awakening: 1");
  LogIn("line1_main_front: 1 line2_main_front: 999");
  Put("title", 1, "id: 1 player_id: 7");
  const engine::LogCapture log;
  // Both lines count, since a front slot that is filled is enough even if its piece cannot be
  // found. Each has the job's 100 HP and the 100 of skill 1, which still applies next to the
  // missing skill 404.
  EXPECT_EQ(Total(Parameter::Hp), 2 * 200);
  EXPECT_TRUE(log.Contains("passive skill master is not exists: 404"));
  EXPECT_TRUE(log.Contains("equipment master is not exists: 404"));
}

TEST_F(PlayerTotal, ArenaDeckUsesItsOwnJob) {
  Own(1, 30);
  LogIn("line1_main_front: 1");
  Put("job", 2, "player_id: 7 job_id: 2 level: 1");
  // The arena points at the deck's id, 2, and not at the key 8 it is stored under.
  Put("job_deck", 8, "id: 2 job_id: 2 idx: 1 line1_main_front: 1");
  Merge("arena { job_deck_id: 2 }");
  const auto current = ParameterFactory::CreateByTotal();
  EXPECT_EQ(ParameterFactory::CreateByTotal({.useCache = true, .isJobDeckArena = true})->Power(), 3000);
  // The arena total must not take the place of the cached one: asking again returns the same
  // object as before.
  EXPECT_EQ(ParameterFactory::CreateByTotal({.useCache = true}), current);

  Merge("arena { job_deck_id: 3 }");
  const engine::LogCapture log;
  // An unknown arena deck yields an empty total and a log line instead of an exception.
  EXPECT_EQ(ParameterFactory::CreateByTotal({.isJobDeckArena = true})->Power(), 0);
  EXPECT_TRUE(log.Contains("Job deck arena not found job_id:3"));
}

TEST_F(PlayerTotal, OtherPlayersSkillsComeFromTheServer) {
  const auto player = Record<proto::BattlePlayer>(R"(
    player_summary { job_id: 1 job_level: 1 }
    equipment { key: 1 value { id: 1 equipment_id: 30 param_option1: 11 } }
    job_deck { line1_main_front: 1 line2_main_front: 1 }
    deck_passive_skills { key: 1 value: 2 }
    line_passive_skills { key: 2 value { main { key: 2 value: 1 } stylish { key: 2 value: 1 } sub { key: 1 value: 1 } } })");
  // The job's 100 HP plus skill 1 twice from the deck's skills make 300. Option 11 on the piece is
  // ignored, or its skill would count a third time.
  EXPECT_EQ(ParameterFactory::CreateByBattlePlayerDeckLine(player, 0).Parameter().Get(Parameter::Hp), 300);
  // Rates from main and stylish skills are added, not multiplied: 100 * (1 + 0.5 + 0.5) + 200 is
  // 400, and half of the sub skill's 100 brings the second line to 450. The line key 2 counts from
  // 1, unlike the index above.
  EXPECT_EQ(ParameterFactory::CreateByBattlePlayer(player)->Parameter().Get(Parameter::Hp), 300 + 450);
}

TEST_F(PlayerTotal, PreviewsShowOnlyFlatAmounts) {
  EXPECT_EQ(ParameterFactory::CreateByPassiveSkillId(2).Power(), 0);
  // A 0 inside a list is an empty slot and is skipped, but asking for the single skill 0 throws.
  EXPECT_EQ(ParameterFactory::CreateByPassiveSkillIds(std::array{1u, 0u, 1u}).Power(), 300);
  EXPECT_THROW(ParameterFactory::CreateByPassiveSkillId(0), engine::ArgumentError);
}

TEST_F(PlayerTotal, IsRebuiltOnlyByDeltasThatCanChangeIt) {
  Load("title { id: 99 } job_skill_lv { job_skill_id: 99 } equipment_liberation { equipment_id: 99 }");
  Own(1, 30);
  LogIn("line1_main_front: 1");
  Put("job", 2, "player_id: 7 job_id: 2 level: 1 job_deck_idx: 1");
  Put("job_deck", 2, "id: 2 job_id: 2 idx: 1 line1_main_front: 1");
  std::vector<uint32_t> powers;
  rx::CompositeDisposable subscriptions;
  subscriptions << ObservePlayerPower().Subscribe([&](uint32_t power) { powers.push_back(power); });
  // Subscribing delivers the current power at once, before any delta.
  EXPECT_THAT(powers, testing::ElementsAre(150));

  const auto deck = [](const std::string& fields) {
    return "job_deck { add { key: 1 value { id: 1 job_id: 1 idx: 1 " + fields + " } } }";
  };
  const auto job = [](const std::string& fields) {
    return "job { add { key: 1 value { job_id: 1 job_deck_idx: 1 " + fields + " } } }";
  };
  // The steps build on each other, so their order matters. An emission means the total was
  // rebuilt, even if the number stays at 150. Experience, a deck's label and other fields without
  // influence cause none, and a delta with several parts causes at most one. Level 2 gives 110 HP
  // and so 165, and a second line doubles it to 330. After the switch to job 2, changes to job 1's
  // deck no longer matter.
  const std::pair<std::string, std::vector<uint32_t>> steps[] = {
      {"item {} currency {}", {}},
      {"player { id: 7 job_id: 1 dodo: 5 }", {}},
      {"player { id: 7 job_id: 1 achievement_rank: 1 }", {150}},
      {"title {}", {150}},
      {"job_skill {}", {150}},
      {"equipment_liberation {}", {150}},
      {job("level: 1 exp: 5"), {}},
      {job("level: 2"), {165}},
      {deck("line1_main_front: 1 label: 'A'"), {}},
      {deck("line1_main_front: 1 label: 'B'") + " equipment {}", {165}},
      {deck("line1_main_front: 1 line2_main_front: 1"), {330}},
      {"player { id: 7 job_id: 2 achievement_rank: 1 }", {3000}},
      {deck(""), {}},
  };
  for (const auto& [delta, expected] : steps) {
    powers.clear();
    Merge(delta);
    EXPECT_EQ(powers, expected) << delta;
  }

  net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().Store(std::make_shared<proto::GuildFacilityList>());
  // The last step emitted nothing, so the single entry comes from the new guild facilities.
  EXPECT_EQ(powers.size(), 1);
  subscriptions.Clear();
  const auto last = ParameterFactory::CreateByTotal({.useCache = true});
  Merge("title {}");
  // Without a subscription no one drops the cached total, so even a delta that would rebuild it
  // returns the same object.
  EXPECT_EQ(ParameterFactory::CreateByTotal({.useCache = true}), last) << "nothing observes any more";
}

}  // namespace
}  // namespace character
