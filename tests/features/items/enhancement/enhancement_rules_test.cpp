#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/enhancement/rules/enhancement_materials.h"
#include "features/items/enhancement/rules/exp_gauge_rise.h"
#include "features/items/enhancement/rules/level_up.h"
#include "features/items/enhancement/rules/limit_break.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

using support::Constant;

struct EquipmentGrowthRules : support::PlayerDataTest {
  EquipmentGrowthRules() {
    Master(R"(
      equipment { id: 1 equipment_category: 1 bg_rgb: "a" special_effect_race: 2 }
      equipment { id: 2 equipment_category: 1 bg_rgb: "b" type: 1 }
      equipment { id: 3 equipment_category: 2 bg_rgb: "a" }
      equipment_lv_group { equipment_category: 1 lv: 1 }
      equipment_lv_group { equipment_category: 1 lv: 2 required_exp: 100 }
      equipment_lv_group { equipment_category: 1 lv: 3 required_exp: 200 }
      equipment_lv_group { equipment_category: 1 lv: 4 required_exp: 1000000 limit_break: 1 }
      item { id: 1 type: 5 value: 100 } item { id: 2 type: 5 value: 200 } item { id: 3 type: 5 value: 500 }
      item { id: 4 type: 5 value: 100 sub_category: 1 sub_category2: 2 sub_category3: 2 } item { id: 5 type: 5 }
      item { id: 11 type: 8 rank: 1 } item { id: 12 type: 8 rank: 1 sub_category: 1 }
      item { id: 13 type: 8 rank: 1 sub_category: 2 } item { id: 14 type: 8 rank: 2 } item { id: 15 type: 9 }
      item { id: 21 type: 7 } item { id: 22 type: 37 }
      enhancement_rank { equipment_category: 1 required_material_quantity: 5 required_boost_quantity: 1
                         success_rate: 0.5 pity_timer_rate: 0.3 }
      enhancement_rank { equipment_category: 1 rank: 1 success_rate: 0.35 })" +
           Constant("weapon_level_up_cost_multiple", "2") + Constant("equipment_enhancement_boost_value", "1.25"));
  }
  static puser::Equipment Piece(const std::string& text) { return Record<puser::Equipment>(text); }
  static const pmaster::Item& Row(uint32_t id) { return *master::Find<pmaster::Item>(id); }
  static void Own(const ItemQuantities& owned) {
    for (const auto* item : master::ItemMaster::FindAll()) {
      const uint32_t quantity = owned.contains(item->id()) ? owned.at(item->id()) : 0;
      support::Merge(
          support::Add("item", item->id(), engine::Format("item_id: {0} quantity: {1}", item->id(), quantity)));
    }
  }

  const puser::Equipment base = Piece("id: 1 equipment_id: 1 level: 1");
};

TEST_F(EquipmentGrowthRules, LevelUpChoosesTheCheapestItems) {
  const struct {
    const char* name;
    ItemQuantities owned, byHand;
    int64_t need, slots;
    ItemQuantities expected;
  } cases[] = {
      {"rounds up", {{1, 5}}, {}, 150, 9, {{1, 2}}},
      {"a large one makes small ones redundant", {{1, 2}, {3, 1}}, {}, 250, 9, {{3, 1}}},
      {"both are needed", {{1, 1}, {2, 5}}, {}, 250, 9, {{1, 1}, {2, 1}}},
      {"the player's own may be handed back", {{1, 2}, {3, 1}}, {{1, 2}}, 50, 9, {{3, 1}}},
      {"no slots", {{1, 5}}, {}, 150, 0, {}},
      {"chosen units take slots", {{1, 5}, {2, 1}}, {{2, 1}}, 900, 3, {{1, 2}, {2, 1}}},
      {"special before general", {{1, 5}, {4, 5}}, {}, 100, 9, {{4, 1}}},
      {"an item without experience", {{5, 5}}, {}, 100, 9, {}},
  };
  for (const auto& c : cases) {
    Own(c.owned);
    BlacksmithItemSelection selection;
    selection.Assign(c.byHand);
    LevelUpMaterialSelection(base).AutoSelect(selection, c.slots, c.need);
    EXPECT_EQ(selection.Quantities(), c.expected) << c.name;
  }
}

TEST_F(EquipmentGrowthRules, BatchLevelUpTakesItemsThatSuitAllPieces) {
  support::Merge(support::AddOwned("equipment", 1, "equipment_id: 1 level: 1") +
                 support::AddOwned("equipment", 2, "equipment_id: 2 level: 2 exp: 100"));
  const LightweightEquipmentRepository owned(stored);
  Own({{1, 4}, {4, 9}});
  EXPECT_EQ(PlanBatchLevelUp({owned.Find(1)}).items, (ItemQuantities{{4, 3}}));
  EXPECT_TRUE(PlanBatchLevelUp(owned.GetEquipments()).isShort);

  Own({{1, 9}, {4, 9}});
  const BatchLevelUpPlan plan = PlanBatchLevelUp(owned.GetEquipments());
  EXPECT_FALSE(plan.isShort);
  EXPECT_EQ(plan.items, (ItemQuantities{{1, 5}}));
  EXPECT_EQ(plan.cost, 1000u);
}

TEST_F(EquipmentGrowthRules, ExpGaugeFillsOncePerLevel) {
  const std::pair<const char*, int> cases[] = {
      {"level: 1 exp: 50", 0}, {"level: 2 exp: 100", 1}, {"level: 3 exp: 450", 2}, {"level: 3 exp: 900000", 2}};
  for (const auto& [after, levels] : cases) {
    ExpGaugeRise rise(Piece("equipment_id: 1 level: 1 limit_break: 1"), Piece(after));
    int fills = 0;
    for (int frame = 0; frame < 200 && !rise.IsDone(); ++frame) {
      fills += rise.Step();
      EXPECT_LE(rise.Ratio(), 1);
    }
    EXPECT_TRUE(rise.IsDone()) << after;
    EXPECT_EQ(fills, levels) << after;
    EXPECT_EQ(rise.AddedExp(), Piece(after).exp());
  }
}

TEST_F(EquipmentGrowthRules, EnhancementChanceIncludesTheFailureBonus) {
  const struct {
    const char* piece;
    bool isBoosted;
    uint32_t percent;
  } cases[] = {{"enhancement: 1 enhancement_correction_rate: 0.1", false, 45},  // no pity rate
               {"", true, 62},
               {"enhancement_correction_rate: 0.3", false, 100},
               {"enhancement_correction_rate: 0.7", false, 100},
               {"enhancement: 9", true, 0}};
  for (const auto& c : cases) {
    const EnhancementChance chance(Piece(std::string("equipment_id: 1 ") + c.piece), c.isBoosted);
    EXPECT_EQ(chance.TotalPercent(), c.percent) << c.piece;
  }
}

TEST_F(EquipmentGrowthRules, EnhancementSpendsTheShownItemFirst) {
  Own({{11, 4}, {12, 3}, {13, 9}});
  EnhancementMaterials materials;
  materials.Load(base);
  EXPECT_EQ(materials[EnhancementSlot::Normal].available, 7u);
  EXPECT_TRUE(materials.Toggle(EnhancementSlot::Normal));
  EXPECT_EQ(materials.AllItems(), (ItemQuantities{{12, 3}, {11, 2}}));
  EXPECT_TRUE(materials.ItemSelect(Row(11)));
  EXPECT_EQ(materials.AllItems(), (ItemQuantities{{11, 4}, {12, 1}}));

  Own({{11, 4}});
  materials.Load(base);
  EXPECT_FALSE(materials.IsReady());
  EXPECT_FALSE(materials.CheckValidEnhance());
}

TEST_F(EquipmentGrowthRules, NormalAndBlessingMaterialsExcludeEachOther) {
  Own({{11, 5}, {14, 5}, {15, 1}});
  EnhancementMaterials materials;
  materials.Load(base);
  for (const uint32_t id : {15, 11, 14}) EXPECT_TRUE(materials.ItemSelect(Row(id)));
  EXPECT_EQ(materials.AllItems(), (ItemQuantities{{14, 5}, {15, 1}}));
  materials.Load(Piece("id: 1 equipment_id: 1 enhancement_correction_rate: 0.3"));
  EXPECT_EQ(materials.AllItems(), (ItemQuantities{{14, 5}}));
}

TEST_F(EquipmentGrowthRules, InheritanceNeedsAHigherEnhancement) {
  const std::pair<const char*, bool> cases[] = {{"equipment_id: 1 enhancement: 1", true},
                                                {"equipment_id: 1", false},
                                                {"equipment_id: 2 enhancement: 1", false},
                                                {"equipment_id: 3 enhancement: 1", false}};
  for (const auto& [source, can] : cases) EXPECT_EQ(CanInheritFrom(base, Piece(source)), can) << source;
}

TEST_F(EquipmentGrowthRules, LimitBreakTakesUrCopiesAndMatchingItems) {
  EXPECT_TRUE(IsLimitBreakMaterial(Piece("id: 2 equipment_id: 1 rarity: 6"), base));
  for (const char* piece :
       {"id: 1 equipment_id: 1 rarity: 6", "id: 2 equipment_id: 1 rarity: 5", "id: 2 equipment_id: 2 rarity: 6"})
    EXPECT_FALSE(IsLimitBreakMaterial(Piece(piece), base)) << piece;
  EXPECT_TRUE(IsLimitBreakMaterial(Row(21), base));
  EXPECT_FALSE(IsLimitBreakMaterial(Row(22), base));
  EXPECT_TRUE(IsLimitBreakMaterial(Row(22), Piece("equipment_id: 2")));
}

}  // namespace
}  // namespace items
