#include "features/items/equipment/rules/equipment_skills.h"

#include "support/player_data.h"

namespace items {
namespace {

struct EquipmentSkillsTest : support::PlayerDataTest {
  EquipmentSkillsTest() {
    Master(R"(weapon_skill_lv { equipment_id: 1 lv: 1 active_skill_id_slot1: 11 active_skill_id_slot3: 31 }
              weapon_skill_lv { equipment_id: 1 lv: 2 active_skill_id_slot1: 12 active_skill_id_slot3: 32 }
              active_skill { id: 12 active_skill_group_id: 1 } active_skill { id: 31 active_skill_group_id: 1 }
              active_skill_group { id: 1 })");
  }
};

TEST_F(EquipmentSkillsTest, EachWeaponSkillComesFromTheRowOfItsOwnLevel) {
  const auto skills = EquipmentActiveSkill::Create(
      Record<puser::Equipment>("equipment_id: 1 weapon_skill_level1: 2 weapon_skill_level3: 1"));
  ASSERT_EQ(skills.size(), 2u);
  EXPECT_EQ(std::tuple(skills[0].master.activeSkillId, skills[0].currentLevel, skills[0].maxLevel),
            std::tuple(12, 2, 2));
  EXPECT_EQ(std::tuple(skills[1].master.activeSkillId, skills[1].currentLevel, skills[1].maxLevel),
            std::tuple(31, 1, 2));
}

}  // namespace
}  // namespace items
