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

TEST_F(EquipmentSkillsTest, WeaponSkillsHaveTheirOwnLevels) {
  const auto skills = EquipmentActiveSkill::Create(
      Record<puser::Equipment>("equipment_id: 1 weapon_skill_level1: 2 weapon_skill_level3: 1"));
  ASSERT_EQ(skills.size(), 2u);
  EXPECT_EQ(std::tuple(skills[0].master.activeSkillId, skills[0].currentLevel, skills[0].maxLevel),
            std::tuple(12, 2, 2));
  EXPECT_EQ(std::tuple(skills[1].master.activeSkillId, skills[1].currentLevel, skills[1].maxLevel),
            std::tuple(31, 1, 2));
}

TEST_F(EquipmentSkillsTest, LimitBreakSkillsDependOnTheRarity) {
  Master(R"(equipment_passive_skill { equipment_id: 1 rarity: 6 limit_break: 2 passive_skill_id_1: 1 }
            equipment_passive_skill { equipment_id: 1 rarity: 6 limit_break: 1 passive_skill_id_1: 1 }
            equipment_passive_skill { equipment_id: 1 rarity: 6 passive_skill_id_1: 1 }
            equipment_passive_skill { equipment_id: 1 rarity: 7 limit_break: 1 passive_skill_id_1: 1 passive_skill_id_2: 1 }
            passive_skill { id: 1 })");
  const auto skillsOf = [](const char* piece) {
    std::vector<size_t> counts;
    for (const auto& step : GetLimitBreakPassiveSkillDescriptionsList(Record<puser::Equipment>(piece)))
      counts.push_back(step.size());
    return counts;
  };
  EXPECT_THAT(skillsOf("equipment_id: 1 rarity: 6"), testing::ElementsAre(1, 1));
  EXPECT_THAT(skillsOf("equipment_id: 1 rarity: 7"), testing::ElementsAre(2));
  EXPECT_THAT(skillsOf("equipment_id: 1 rarity: 3"), testing::ElementsAre(1, 1)) << "what it may reach";
}

}  // namespace
}  // namespace items
