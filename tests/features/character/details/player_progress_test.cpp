#include "features/character/details/rules/player_progress.h"

#include "support/player_data.h"

namespace character {
namespace {

using namespace support;
using PlayerProgressTest = PlayerDataTest;

TEST_F(PlayerProgressTest, GuildLevelIsTheShareOfItsExperience) {
  Master("guild_lv { lv: 1 exp: 100 } guild_lv { lv: 2 exp: 300 } guild_lv { lv: 3 }");
  struct {
    uint32_t level, exp;
    float share;
  } cases[] = {{1, 25, 0.25}, {2, 200, 0.5}, {2, 50, 0}, {3, 300, 1}, {4, 900, 0}};
  for (const auto& c : cases) EXPECT_EQ(PlayerProgress::GuildLevel(c.level, c.exp), c.share) << c.level;
}

TEST_F(PlayerProgressTest, ElixirsCountTheLevelsOfAllRanks) {
  Master("elixir { id: 1 rank: 1 max_lv: 10 } elixir { id: 1 rank: 2 max_lv: 30 } elixir { id: 2 rank: 1 max_lv: 10 }");
  Merge(Add("elixir", 7, "elixir_id: 1 rank: 1 level: 10"));
  EXPECT_EQ(PlayerProgress::Elixirs(stored), 0.2f);
  Merge(Add("elixir", 7, "elixir_id: 1 rank: 2 level: 15"));
  EXPECT_EQ(PlayerProgress::Elixirs(stored), 0.5f);
}

TEST_F(PlayerProgressTest, RankingTitlesCountOnceTheyCanBeWon) {
  const std::string titles = R"(title { id: 1 condition_category_id: 1 } title { id: 2 condition_category_id: 2 }
      condition_category { id: 1 condition_type_id: 1 } condition_category { id: 2 condition_type_id: 603 })";
  Merge(AddOwned("title", 1, ""));
  Master(titles + Constant("ranking_title_calc_start_date", "2999/01/01 00:00:00"));
  EXPECT_EQ(PlayerProgress::Titles(stored), 1);
  Master(titles + Constant("ranking_title_calc_start_date", "1999/01/01 00:00:00"));
  EXPECT_EQ(PlayerProgress::Titles(stored), 0.5f);
}

}  // namespace
}  // namespace character
