/*
 * Checks the equipment queries against a few rows written inline as text. Where a test needs rows,
 * a MasterInTest holds them until the test ends, and the queries are then compared with answers
 * worked out by hand. The cases sit at the edges of the lookups: a limit break one short, an id
 * too wide for 32 bits, a parameter without a row, an enumerator that has no text.
 */
#include "master/queries/equipment.h"

#include "engine/errors.h"
#include "engine/text/localization.h"
#include "master/enumeration_texts.h"
#include "master/queries/queries_test.h"
#include "master/queries/runes.h"
#include "master/queries/skills.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_system.pb.h"

namespace master {
namespace {

using EquipmentTest = QueriesTest;

TEST_F(EquipmentTest, LimitBreaksRaiseTheMaximumLevel) {
  const support::MasterInTest master(R"(
    equipment_lv_group { equipment_category: 1 rarity: 2 lv: 10 }
    equipment_lv_group { equipment_category: 1 rarity: 2 lv: 20 limit_break: 2 }
    equipment_lv_group { equipment_category: 1 rarity: 3 lv: 50 })");
  // A row without limit_break counts as 0, so one break reaches only level 10; the row for level
  // 20 needs two.
  EXPECT_EQ(EquipmentLvGroupMaster::FindMaxLevel(1, 2, 1), 10);
  EXPECT_EQ(EquipmentLvGroupMaster::FindMaxLevel(1, 2, 2), 20);
  EXPECT_EQ(EquipmentLvGroupMaster::FindMaxLevel(2, 2, 2), 0);
  // The fourth argument caps the limit breaks: level 20 needs 2, so 1 finds nothing, while leaving
  // it out finds the row regardless.
  EXPECT_EQ(EquipmentLvGroupMaster::FindBy(1, 2, 20, 1), nullptr);
  EXPECT_EQ(EquipmentLvGroupMaster::FindBy(1, 2, 20)->limit_break(), 2);
}

TEST_F(EquipmentTest, SlotAndInventory) {
  const engine::TextsInTest terms;
  EXPECT_EQ(LocalizeSlot(proto::EquipmentGroupCategory::StylishHead).ToString(), "EquipmentStylishHead");
  EXPECT_THROW(LocalizeSlot(proto::EquipmentGroupCategory::None), engine::ArgumentError);
  // Comparing the two answers for inequality demands that exactly one of them is true, so no
  // listed category falls into both inventories or neither.
  for (const auto category : {1, 2, 6, 7, 8, 9, 10, 11})
    EXPECT_NE(IsCharacterInventory(category), IsAccessoryInventory(category)) << category;
}

TEST_F(EquipmentTest, RecyclingNeedsAMasterDataId) {
  const support::MasterInTest master("equipment_recycle { id: 5 rarity: 1 reward_group_id: 9 }");
  EXPECT_EQ(EquipmentRecycleMaster::Find(5, 1)->reward_group_id(), 9);
  // Cut to 32 bits, this id would become 5 and wrongly match the row.
  EXPECT_EQ(EquipmentRecycleMaster::Find((uint64_t(1) << 32) + 5, 1), nullptr);
}

TEST_F(EquipmentTest, FormatsSkillValuesByParameter) {
  const support::MasterInTest master(
      "target_param { id: 2 op_type: 2 } target_param { id: 3 op_type: 3 } target_param { id: 4 op_type: 1 }");
  // The parameter's row outranks the skill's own op_type: parameter 4 (table type 1) drops the
  // fraction of 1234.9, and parameter 2 (type 2) turns 0.125 into 12.5%. Type 3 leaves the choice
  // to the skill, so parameter 3 appears both ways.
  struct {
    const char* skill;
    const char* shown;
  } cases[] = {
      {"target_param: 4 op_type: 2 op_value: 1234.9", "1,234"}, {"target_param: 2 op_type: 1 op_value: 0.125", "12.5%"},
      {"target_param: 3 op_type: 1 op_value: 7", "7"},          {"target_param: 3 op_type: 2 op_value: 0.5", "50.0%"},
      {"target_param: 9 op_type: 1 op_value: 0.5", "50.0%"},
  };
  for (const auto& c : cases) EXPECT_EQ(FormatValue(Record<pmaster::PassiveSkill>(c.skill), 1), c.shown) << c.skill;

  using Param = proto::TargetParam;
  EXPECT_FALSE(IsDisplayAtIntegerNumber(Param::Hp));       // as the table defines it
  EXPECT_TRUE(IsDisplayAtIntegerNumber(Param::Critical));  // the default for such parameters
  EXPECT_FALSE(IsDisplayAtIntegerNumber(Param::CriticalDmgUp));
}

TEST_F(EquipmentTest, EnumeratorsHaveNames) {
  // The text ids end in the enumerator's value: TargetParam 3 reads 1003 and HairType 1 reads
  // 29001.
  const support::MasterInTest master(R"(
    text_lang { id: 1003 text: 'MP' } text_lang { id: 29001 text: 'Short' } text_lang { id: 74008 text: 'Shifts {0}' })");
  EXPECT_EQ(Localize(proto::TargetParam::Mp), "MP");
  EXPECT_EQ(Localize(static_cast<proto::HairType::Enum>(1)), "Short");
  EXPECT_EQ(Localize(proto::EnumGroup::TargetParam, 3), "MP");
  // The placeholder comes back unfilled, so filling it is left to the caller.
  EXPECT_EQ(GetMaterialText(proto::RuneType::RarityUpMaterialAttribute), "Shifts {0}");
  EXPECT_THROW(GetMaterialText(proto::RuneType::Hp), engine::InvalidOperation);
  EXPECT_THROW(Localize(proto::BoostOpType::Add), engine::ArgumentError);
}

}  // namespace
}  // namespace master
