#include <gmock/gmock.h>

#include "features/character/growth/rules/awakening.h"
#include "features/character/growth/rules/elixir.h"
#include "puser/equipment.pb.h"
#include "support/player_data.h"
#include "support/record.h"

namespace character {
namespace {

using testing::ElementsAre;
using testing::Pair;

// So many of every item, except of item 1.
Holdings Holding(uint64_t ofFirst, uint64_t ofOthers, uint64_t dodo) {
  return {[=](uint32_t id) { return id == 1 ? ofFirst : ofOthers; }, dodo};
}

struct GrowthRules : support::PlayerDataTest {
  GrowthRules() {
    Master(R"(
      passive_skill { id: 1 target_param: 4 op_value: 2 }
      passive_skill { id: 2 target_param: 2 op_value: 10 }
      elixir { id: 1 rank: 1 max_lv: 10 essence_item_id: 1 essence_count: 2 required_dodo: 300 passive_skill_id_1: 1
               bean_item_id_1: 2 bean_item_id_2: 3 bean_item_id_3: 4 bean_item_id_4: 5
               bean_count1: 1 bean_count2: 1 bean_count3: 1 bean_count4: 1 }
      elixir { id: 1 rank: 2 max_lv: 5 unlock_total_job_lv: 40 passive_skill_id_1: 2 passive_skill_id_2: 1 }
      equipment { id: 1 equipment_awakening_id: 1 }
      equipment_awakening { id: 1 lv: 2 recipe_id: 2 unlock_limit_break: 2 }
      equipment_awakening { id: 1 lv: 1 recipe_id: 1 }
      equipment_awakening_recipe { id: 1 item_id_1: 1 item_count1: 3 item_id_3: 2 item_count3: 10 dodo: 100 }
      equipment_awakening_recipe { id: 2 item_id_1: 1 item_count1: 4 dodo: 200 }
      equipment_awakening_reset { level: 2 required_material_quantity: 40 return_rate: 30 })");
  }
  static puser::Equipment Piece(const std::string& fields) {
    return Record<puser::Equipment>("equipment_id: 1 " + fields);
  }
};

TEST_F(GrowthRules, NextElixirRankNeedsJobLevels) {
  const CharacterElixirModel locked(1, {1, 10}, 39), open(1, {1, 10}, 40);
  EXPECT_TRUE(locked.IsMax());
  EXPECT_EQ(locked.Rank(), 1u);
  EXPECT_EQ(open.Rank(), 2u);
  EXPECT_EQ(open.CountToRankUp(), 5u);
  EXPECT_THAT(open.CreateParameters(), ElementsAre(Pair(Parameter::PhyAtk, 20), Pair(Parameter::Hp, 0)));
  EXPECT_THAT(open.CreateParameters(3), ElementsAre(Pair(Parameter::PhyAtk, 26), Pair(Parameter::Hp, 30)));
  EXPECT_FALSE(CharacterElixirModel(1, {3, 0}, 99).IsKnown());
}

TEST_F(GrowthRules, ElixirLevelsAreLimitedByTheScarcestMaterial) {
  const struct {
    ElixirProgress progress;
    Holdings holdings;
    uint32_t count;
  } cases[] = {{{1, 0}, Holding(5, 100, 1000), 2},  {{1, 0}, Holding(99, 100, 1000), 3},
               {{1, 0}, Holding(99, 1, 1000), 1},   {{1, 6}, Holding(99, 99, 1ull << 32), 4},
               {{1, 10}, Holding(99, 99, 9000), 0}, {{2, 0}, Holding(99, 99, 9000), 0}};  // rank 2 names no prices
  for (const auto& c : cases)
    EXPECT_EQ(CharacterElixirModel(1, c.progress, 0).CalcMakeableMaxCountWithInRank(c.holdings), c.count) << &c - cases;
}

TEST_F(GrowthRules, TellsWhatAnAwakeningLacks) {
  const struct {
    const char* piece;
    Holdings holdings;
    AwakeningFlags flags;
  } cases[] = {{"rarity: 6", Holding(3, 10, 100), {.canAwaken = true}},
               {"rarity: 6", Holding(3, 10, 99), {}},
               {"rarity: 6", Holding(3, 9, 100), {}},
               {"rarity: 5", Holding(3, 10, 100), {.needsRarityUp = true}},
               {"rarity: 5", Holding(2, 10, 100), {}},
               {"rarity: 6 awakening: 1 limit_break: 1", Holding(9, 9, 900), {.needsLimitBreak = true}},
               {"rarity: 6 awakening: 2 limit_break: 5", Holding(9, 9, 900), {}}};
  for (const auto& c : cases) EXPECT_EQ(EvaluateAwakening(Piece(c.piece), c.holdings), c.flags) << &c - cases;
  EXPECT_TRUE(EvaluateAwakening(Piece("rarity: 6"), Holding(3, 10, 50), [](uint32_t p) { return p / 2; }).canAwaken);
}

TEST_F(GrowthRules, AwakeningResetReturnsAShareRoundedUp) {
  const auto reset = AwakeningReset::Of(Piece("awakening: 2"));
  EXPECT_EQ(reset.blueOrbs, 40u);
  EXPECT_THAT(reset.returned, ElementsAre(MaterialCost{1, 3}, MaterialCost{2, 3}));
  EXPECT_TRUE(AwakeningReset::Of(Piece("awakening: 1")).returned.empty()) << "no row for that level";
}

}  // namespace
}  // namespace character
