#include <gmock/gmock.h>

#include "features/items/synthesis/rules/rank_up.h"
#include "features/items/synthesis/rules/synthesis.h"
#include "features/items/synthesis/rules/weapon_skills.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

constexpr const char* kSynthesisTables = R"(
  equipment { id: 1 equipment_category: 1 special_effect_race: 2 }
  equipment_lv_group { equipment_category: 1 rarity: 4 lv: 1 } equipment_lv_group { equipment_category: 1 rarity: 4 lv: 2 required_exp: 300 }
  equipment_lv_group { equipment_category: 1 rarity: 5 lv: 1 } equipment_lv_group { equipment_category: 1 rarity: 5 lv: 2 required_exp: 500 }
  equipment_lv_group { equipment_category: 1 rarity: 6 lv: 1 }
  evolution { equipment_category: 1 rarity: 5 material_quantity: 2 material_cost: 10 synthesis_cost: 7 }
  evolution { equipment_category: 1 rarity: 6 material_quantity: 3 material_cost: 20 synthesis_cost: 9 }
  constant { key: "weapon_level_up_cost_multiple" value: "2" }
  item { id: 1 type: 6 } item { id: 2 type: 6 sub_category: 1 } item { id: 4 type: 6 sub_category: 2 }
  item { id: 3 type: 6 sub_category: 1 sub_category2: 2 sub_category3: 2 } item { id: 5 type: 5 value: 100 }
  weapon_skill_lv_enhance { lv: 1 rarity: 3 blue_skill_point: 4 success_rate: 0.5 pity_timer_rate: 0.25 })";

struct SynthesisRules : testing::Test {
  ~SynthesisRules() override { app::Hanger::ResetProcessState(); }

  static void Own(const ItemQuantities& quantities) {
    for (uint32_t id = 1; id <= 5; ++id)
      support::Merge(
          support::Add("item", id, engine::Format("item_id: {0} quantity: {1}", id, QuantityOf(quantities, id))));
  }
  static puser::Equipment Weapon(uint32_t rarity, uint32_t level, uint64_t id = 1) {
    puser::Equipment weapon;
    weapon.set_id(id);
    weapon.set_equipment_id(1);
    weapon.set_rarity(rarity);
    weapon.set_level(level);
    return weapon;
  }
  static EquipmentPtr Shared(const puser::Equipment& record) {
    return std::make_shared<const LightweightEquipment>(*master::Find<pmaster::Equipment>(1),
                                                        std::make_shared<const puser::Equipment>(record));
  }

  engine::FrameLoop loop;
  const support::MasterInTest tables{kSynthesisTables};
};

TEST_F(SynthesisRules, RankUpSpendsTheProposedItemFirst) {
  const struct {
    ItemQuantities owned;
    uint32_t proposed;
    ItemQuantities plan;  // for a need of 10
  } cases[] = {
      {{{1, 9}, {2, 8}, {3, 4}, {4, 9}}, 3, {{3, 4}, {2, 6}}},
      {{{1, 9}, {2, 3}}, 2, {{2, 3}, {1, 7}}},
      {{{1, 2}, {4, 9}}, 1, {{1, 2}}},
      {{{4, 9}}, 1, {}},
  };
  for (const auto& c : cases) {
    Own(c.owned);
    EXPECT_EQ(GetMaterialItem(Weapon(4, 2))->id(), c.proposed);
    EXPECT_EQ(GetMaterialItems(c.proposed, Weapon(4, 2), 10), c.plan);
  }
  Own({{1, 9}, {2, 8}, {3, 4}});
  EXPECT_EQ(GetMaterialItems(1, Weapon(4, 2), 10), (ItemQuantities{{1, 9}, {3, 1}}));
}

TEST_F(SynthesisRules, BatchRankUpCostsEveryStep) {
  puser::Equipment base = Weapon(4, 1);
  base.set_exp(100);
  const struct {
    ItemQuantities owned;
    bool lacksLevelUp, lacksRarityUp;
    uint32_t cost;
  } cases[] = {{{{1, 5}, {5, 9}}, false, false, 1430},
               {{{1, 4}, {5, 7}}, false, true, 1430},
               {{{1, 5}, {5, 6}}, true, false, 1230},
               {{}, true, true, 30}};
  for (const auto& c : cases) {
    Own(c.owned);
    const auto plan = BatchRankUpPlan::For(base);
    EXPECT_EQ(std::tuple(plan.lacksLevelUp, plan.lacksRarityUp, plan.cost),
              std::tuple(c.lacksLevelUp, c.lacksRarityUp, c.cost));
  }
}

// HR and SR need 300 and 500 up to their caps.
TEST_F(SynthesisRules, BatchRankUpCarriesExperienceOver) {
  for (const auto [exp, needed] : {std::pair(0u, 800u), {100, 700}, {350, 450}, {900, 0}}) {
    puser::Equipment base = Weapon(4, 2);
    base.set_exp(exp);
    EXPECT_EQ(RankPath::Of(base).exp, needed) << exp;
  }
}

TEST_F(SynthesisRules, SynthesisPairsEqualRaritiesAtTheirLevelCap) {
  puser::Equipment withRune = Weapon(4, 2, 9);
  withRune.set_rune1(1);
  EquipmentList pieces;
  for (const auto& record : {Weapon(5, 2, 1), withRune, Weapon(4, 2, 2), Weapon(4, 1, 3), Weapon(5, 2, 4),
                             Weapon(4, 2, 5), Weapon(4, 2, 6), Weapon(6, 1, 7), Weapon(6, 1, 8)})
    pieces.push_back(Shared(record));

  std::vector<std::pair<uint64_t, uint64_t>> ids;
  for (const auto& [base, material] : PairForSynthesis(pieces)) ids.emplace_back(base->Id(), material->Id());
  EXPECT_THAT(ids, testing::ElementsAre(std::pair(2, 5), std::pair(1, 4)));
}

TEST_F(SynthesisRules, RemovingAGroupClearsTheIncompleteOne) {
  SynthesisGroups groups;
  for (uint64_t id = 1; id <= 5; ++id) groups.Add(Shared(Weapon(id <= 2 ? 4 : 5, 2, id)));
  EXPECT_EQ(groups.WaitingBase()->Id(), 5u);
  EXPECT_EQ(groups.GetPrice(), 16u);

  groups.Remove(0);
  EXPECT_FALSE(groups.IndexOf(5));
  EXPECT_EQ(groups.CurrentIndex(), 0u);
  EXPECT_EQ(groups.GetPrice(), 9u);

  groups.Assign(std::vector(11, groups.All()[1]));
  EXPECT_EQ(groups.Complete().size(), 10u);
}

TEST_F(SynthesisRules, SkillTryIsCertainWithAFullGauge) {
  const struct {
    float bonus;
    uint32_t materialRarity, percent;
  } cases[] = {{0, 3, 50}, {0.1f, 3, 60}, {0.25f, 3, 100}, {0, 0, 0}};
  for (const auto& c : cases) {
    puser::Equipment weapon = Weapon(4, 1);
    weapon.set_weapon_skill_level2(1);
    weapon.set_weapon_skill_correction_rate2(c.bonus);
    const SkillTry next(weapon, 1, c.materialRarity);
    EXPECT_EQ(next.TotalPercent(), c.percent);
    EXPECT_EQ(next.bluePoints, 4u);
  }
}

using WeaponSkillRules = support::PlayerDataTest;

TEST_F(WeaponSkillRules, ProposesSpecialMaterialsFirst) {
  Master(R"(item { id: 1 type: 12 rarity: 3 } item { id: 2 type: 12 rarity: 3 sub_category2: 2 sub_category3: 9 }
            item { id: 3 type: 12 rarity: 3 sub_category2: 2 sub_category3: 4 } item { id: 4 type: 12 rarity: 3 })");
  const auto weapon = Record<pmaster::Equipment>("special_effect_race: 4");
  const auto proposed = [&] { return GetSkillLevelUpMaterialItem(master::ItemMaster::FindAll(), 3, weapon)->id(); };
  EXPECT_EQ(proposed(), 1u);
  for (const auto [gained, expected] : {std::pair(2u, 1u), {4, 4}, {1, 1}, {3, 3}}) {
    support::Merge(support::Add("item", gained, engine::Format("item_id: {0} quantity: 1", gained)));
    EXPECT_EQ(proposed(), expected) << gained;
  }
}

}  // namespace
}  // namespace items
