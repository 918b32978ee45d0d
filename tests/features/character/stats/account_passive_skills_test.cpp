/*
 * Checks which passive skills an account gets from sources other than worn equipment, and how
 * often each one counts. A test loads master rows, writes the player's records into the shared
 * store and compares the whole table from CreateAccountPassiveSkillTable, turned into text by
 * Granted. Comparing the whole text also catches skills that should not be there. Guild facilities
 * are not read from the store but passed in.
 */
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"

#include "features/character/stats/stats_test.h"
#include "proto/guild_contents.pb.h"

namespace character {
namespace {

class AccountSkills : public StatsTest {
 protected:
  AccountSkills() { LogIn(); }
  // "5x2 7x1"
  std::string Granted(const proto::GuildFacilityList* facilities = nullptr) const {
    std::string text;
    for (const auto& [id, count] : CreateAccountPassiveSkillTable(stored, facilities))
      text += engine::Format("{0}{1}x{2}", text.empty() ? "" : " ", id, count);
    return text;
  }
};

TEST_F(AccountSkills, AnimaAndArenaStepsNeedTheSumOfTheirSpans) {
  Load(R"(anima_page_level { anima_page_id: 1 level: 2 require: 200 passive_skill_id_1: 2 }
          anima_page_level { anima_page_id: 1 level: 1 require: 100 passive_skill_id_1: 1 }
          anima_page_level { anima_page_id: 1 level: 3 require: 300 passive_skill_id_1: 3 }
          arena_rank { id: 2 required_pt: 200 hp: 2 } arena_rank { id: 1 required_pt: 100 agility: 1 }
          arena_rank { id: 3 required_pt: 300 hp: 3 })");
  // A row's requirement is the span to the next level, not a running total: level 2 starts at 100
  // and level 3 at 100 + 200 = 300. The last row's own 300 is never asked for. Rows are loaded out
  // of order, so the steps must be taken by level. Anima and arena grant the same skill here,
  // hence x2.
  for (const auto& [points, skill] : {std::pair{0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}, {9000, 3}}) {
    Put("anima", 1, engine::Format("id: 1 player_id: 7 put: {0}", points));
    Merge(engine::Format("arena {{ total_point: {0} }}", points));
    EXPECT_EQ(Granted(), engine::Format("{0}x2", skill)) << points;
  }
}

TEST_F(AccountSkills, ElixirsStackOncePerLevel) {
  Load(
      R"(elixir { id: 1 rank: 1 max_lv: 10 passive_skill_id_1: 7 } elixir { id: 1 rank: 2 max_lv: 20 passive_skill_id_4: 7 }
          elixir { id: 1 rank: 3 max_lv: 30 passive_skill_id_1: 8 })");
  // Lower ranks count in full: 10 levels of rank 1 and 3 of rank 2 give skill 7 thirteen times,
  // whichever slot names it. Rank 3 is not reached.
  Put("elixir", 1, "player_id: 7 elixir_id: 1 rank: 2 level: 3");
  EXPECT_EQ(Granted(), "7x13");
}

TEST_F(AccountSkills, VisitorRewardsMustBeReachedAndReceived) {
  Load(R"(roriz_visitor_count_reward { type: 1 seq: 1 value: 5 passive_skill_id_1: 1 }
          roriz_visitor_count_reward { type: 1 seq: 2 value: 50 passive_skill_id_1: 2 }
          roriz_visitor_count_reward { type: 1 seq: 65 value: 5 passive_skill_id_2: 3 })");
  // Received flags are bits counted from seq 1, with 64 to a field. Seq 1 is reached but not
  // received, seq 2 is received but needs 50, and seq 65, the lowest bit of the second field, is
  // both.
  Put("roriz_count_reward", 1, "type: 1 count: 5 received_count_seq: 2 received_count_seq2: 1");
  EXPECT_EQ(Granted(), "3x1");
}

TEST_F(AccountSkills, AllSourcesAddUp) {
  Load(R"(title { id: 1 passive_skill_id_1: 5 passive_skill_id_5: 5 } title { id: 2 passive_skill_id_1: 5 }
          achievement_rank { id: 2 passive_skill_id_7: 6 } achievement_equipment { id: 1 seq: 2 passive_skill_id_3: 7 }
          job_skill_lv { job_skill_id: 1 lv: 1 passive_skill_id: 5 }
          guild_facility_lv { guild_facility_id: 3 lv: 2 passive_skill_id_2: 8 })");
  Merge("player { id: 7 job_id: 1 achievement_rank: 2 }");
  // Skill 5 counts three times: twice from the two slots of title 1 and once from the job skill
  // with status 1. Another player's title, a title without a master row and the job skill with
  // status 0 add nothing.
  Put("title", 1, "id: 1 player_id: 7");
  Put("title", 2, "id: 2 player_id: 8");
  Put("title", 3, "id: 3 player_id: 7");
  Merge(
      "achievement_equipment_receive { add { key: '1_2' value { player_id: 7 achievement_equipment_id: 1 seq: 2 } } }");
  Put("job_skill", 1, "player_id: 7 skill_id: 1 level: 1 status: 1");
  Put("job_skill", 2, "player_id: 7 skill_id: 1 level: 1 status: 0");
  const auto facilities = Record<proto::GuildFacilityList>("facilities { master_id: 3 level: 2 }");
  EXPECT_EQ(Granted(&facilities), "5x3 6x1 7x1 8x1");
}

}  // namespace
}  // namespace character
