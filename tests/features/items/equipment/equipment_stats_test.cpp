#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;

struct EquipmentStatsTest : PlayerDataTest {
  EquipmentStatsTest() {
    Master(R"(equipment { id: 1 equipment_category: 1 } equipment_rarity { equipment_id: 1 rarity: 6 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 1 }
              equipment_lv_group { equipment_category: 1 rarity: 6 lv: 2 }
              equipment_passive_skill { equipment_id: 2 }
              enhancement_rank { equipment_category: 1 } equipment_liberation { equipment_id: 2 }
              rune { id: 1 type: 1 rarity: 1 } rune_rarity { rarity: 1 }
              rune_passive_skill { rune_id: 1 min_lv: 1 passive_skill_id_1: 1 }
              rune_passive_skill { rune_id: 1 min_lv: 2 passive_skill_id_1: 2 }
              target_param { id: 2 op_type: 1 } text_lang { id: 1002 text: 'HP' }
              passive_skill { id: 1 type: 1 target_param: 2 op_type: 1 op_value: 100 }
              passive_skill { id: 2 type: 1 target_param: 2 op_type: 1 op_value: 250 })" +
           Constant("sub_equipment_effect_rate", "0.1"));
  }
};

TEST_F(EquipmentStatsTest, PowerFollowsThePieceAndItsRunes) {
  const std::string piece = "equipment_id: 1 rarity: 6 level: 1 ";
  Merge(AddOwned("equipment", 5, piece) + AddOwned("rune", 7, "rune_id: 1 level: 1"));
  const LightweightEquipmentRepository owned(stored);
  const auto power = [&] { return owned.Find(5)->Power(); };
  EXPECT_EQ(power(), 0u);
  Merge(AddOwned("equipment", 5, piece + "rune1: 7"));
  EXPECT_EQ(power(), 150u);
  Merge(AddOwned("rune", 7, "rune_id: 1 level: 2"));
  EXPECT_EQ(power(), 375u);
}

TEST_F(EquipmentStatsTest, RuneRewardListsItsStatsAtLevelOne) {
  EXPECT_EQ(common::BonusFactory::Create({common::BonusType::Rune, 1}).Description(), "HP  +100");
}

}  // namespace

}  // namespace items
