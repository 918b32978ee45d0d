// The expected texts are the English ones; [brackets] stand for the highlight.

#include <gmock/gmock.h>

#include "app/app_test.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/character/skills/rules/active_skill_description.h"
#include "features/character/skills/rules/ailment_description.h"
#include "features/character/skills/rules/buff_debuff_description.h"
#include "features/character/skills/rules/master_active_skill.h"
#include "features/character/skills/rules/passive_skill_description.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/master.h"

namespace character {
namespace {

std::string Marked(std::string text) {
  for (const auto& [tag, mark] : {std::pair<std::string, std::string>{"<color=#139A40>", "["}, {"</color>", "]"}})
    for (size_t at; (at = text.find(tag)) != std::string::npos;) text.replace(at, tag.size(), mark);
  return text;
}

class SkillTexts : public app::AppTest {
 protected:
  // `fields` may override the neutral rates.
  static SkillBlock Describe(const std::string& fields) {
    auto row = Record<pmaster::SkillModule>(
        "effect_target: 3 effect_range: 1 base_succ_rate: 1 hate_floating_rate: 1 crit_rate_corr_magnification: 1");
    row.MergeFrom(Record<pmaster::SkillModule>(fields));
    const auto block = DescribeActiveEffect(row);
    return {block.title, Marked(block.detail)};
  }

  const support::MasterInTest tables{R"(
    text_lang { id: 1 text: 'Slash' } text_lang { id: 2 text: 'Knight' } text_lang { id: 3 text: 'Mage' } text_lang { id: 4 text: 'Festival' }
    text_lang { id: 1002 text: 'HP' } text_lang { id: 1004 text: 'Attack' } text_lang { id: 1020 text: 'Dark' }
    text_lang { id: 1032 text: 'Slayer' } text_lang { id: 1080 text: 'Potions' } text_lang { id: 1082 text: 'Crit' }
    text_lang { id: 2001 text: 'Fire' } text_lang { id: 5001 text: 'Dragon' } text_lang { id: 7005 text: 'Poison' }
    target_param { id: 2 op_type: 3 }
    job { id: 1 text_name: 2 open_date: '1' } job { id: 2 text_name: 2 open_date: 'F0000000' } job { id: 3 text_name: 3 open_date: '1' }
    event { id: 1 text_name: 4 }
    status_ailment { id: 1 status_ailment_group_id: 5 rank: 2 duration: 10 param1: 0.05 param2: 3 }
    status_ailment { id: 2 status_ailment_group_id: 22 rank: 1 duration: 5 param1: 0.3 }
    status_ailment { id: 3 status_ailment_group_id: 43 param1: 1 param3: 2 param5: 4 }
    skill_module_status_ailment_group { id: 1 status_ailment_id: 1 } skill_module_status_ailment_group { id: 2 status_ailment_id: 2 }
    skill_module_status_ailment_group { id: 3 status_ailment_id: 3 } skill_module_status_ailment_group { id: 4 status_ailment_id: 404 }
    skill_module_target_param_group { id: 1 target_param: 2 target_magnification: 0.2 effect_time: 30 }
    skill_module_target_param_group { id: 1 target_param: 4 target_magnification: 0.2 effect_time: 30 }
    skill_module_target_param_group { id: 2 target_param: 32 target_magnification: -0.15 effect_time: 30 }
    skill_module_target_param_group { id: 2 target_param: 2 target_magnification: 0.1 effect_time: 60 }
    skill_module_target_param_group { id: 2 target_param: 2 target_magnification: 0.1 effect_time: 30 }
    skill_module_target_param_group { id: 2 target_param: 4 target_magnification: 0.25 effect_time: 60 }
    skill_module_target_param_group { id: 3 target_param: 4 target_magnification: -0.1 effect_time: 8 accumulation_count: 5 }
    skill_module_dependence_param_group { id: 1 param: 4 }
    skill_module_add_effect_chase { id: 1 effected_race_id: 1 effected_status_ailment_group_id: 5 add_effect_chase_rate: 0.5 }
    skill_module_add_effect_chase { id: 2 add_effect_recovery_rate: 0.5 }
    passive_skill_condition { id: 1 type: 1 value: 30 count: 3 } passive_skill_condition { id: 2 type: 19 sub_type: 13 value: 4 cool_time: 1.5 }
    active_skill { id: 1 active_skill_group_id: 1 } active_skill { id: 2 active_skill_group_id: 404 }
    active_skill_group { id: 1 text_name: 1 resource_id: 77 }
    skill_module { id: 1 active_skill_id: 1 effect_target: 1 recovery_type: 1 power_corr_value: 1 }
    skill_module { id: 2 active_skill_id: 1 effect_target: 1 recovery_type: 2 power_corr_value: 1 }
    skill_module { id: 3 active_skill_id: 1 effect_target: 1 recovery_type: 1 power_corr_value: 1 atk_attr_rate: 2 }
  )"};
};

TEST_F(SkillTexts, EachKindOfEffectHasItsTitleAndLines) {
  const struct {
    std::string fields, title, detail;
  } cases[] = {
      {"atk_type: 2 dmg_target: 1 atk_attr_id: 1 dependence_param_group_id: 1 power_corr_value: 1.25 atk_times: 2 "
       "def_ignored: 1 "
       "grant_status_ailment_group_id: 1 base_succ_rate: 0.125 special_effect_category_id: 3 "
       "special_effect_category_rate: 2",
       "Attack",
       "Deals Fire magic damage to an enemy.\nPower: [125.00%] of Attack\nHits [2×].\nIgnores defence.\n"
       "Poison [Lv 2]: ([13%] chance) Loses [5%] of HP every [3] s for [10 s].\nDamage against bosses [×2.0]"},
      {"atk_type: 1 dmg_target: 2 dependence_param_group_id: 9 power_corr_value: 1 add_effect_id: 1", "MP attack",
       "Drains MP from an enemy.\nPower: [100.00%] of the weapon's main stat"},
      {"atk_type: 1 recovery_type: 1", "Effect", ""},
      {"effect_target: 2 recovery_type: 1 power_corr_value: 2 sub_recovery_rate: 0.25 "
       "recovery_status_ailment_group_id: 1",
       "Heal",
       "Restores HP to an ally.\nPower: [200.00%] of Healing\nOther allies are healed with [50.00%] power.\nRemoves "
       "Poison up to [Lv 2]."},
      {"effect_target: 2 effect_range: 2 recovery_type: 1 power_corr_value: 1", "Heal",
       "Restores HP to all allies.\nPower: [100.00%] of Healing"},
      {"break_damage_skill_rate: 1.5", "Break", "Wears down the guard of an enemy.\nGuard damage [×1.5]"},
      {"effect_target: 1 buff_debuff_target_param_group_id: 1 hp_consumption_rate: 0.1", "Buff",
       "Raises HP, Attack for yourself.\nHP, Attack ×[1.2] for [30 s].\nCosts [10%] of your HP."},
      {"buff_debuff_target_param_group_id: 3 add_effect_id: 1", "Debuff",
       "Stacks a reduction of Attack on an enemy.\nAttack ×[0.9] (stacks [5×]) for [8 s]."},
      {"recovery_buff_debuff_target_param_group_id: 1 grant_status_ailment_group_id: 1", "Dispel",
       "Removes boosts to HP, Attack from an enemy."},
      {"grant_status_ailment_group_id: 1", "Ailment",
       "Afflicts an enemy with Poison.\nResistance to Poison makes this less likely.\nPoison [Lv 2]: Loses [5%] of HP "
       "every [3] s for [10 s]."},
      {"recovery_status_ailment_group_id: 1 power_corr_value: 2 add_effect_id: 1", "Cure",
       "Cures an enemy.\nRemoves Poison up to [Lv 2].\nAgainst a target with [Dragon type] and [Poison]:\nFollow-up "
       "attack (race&ailment) with [100%] power."},
      {"effect_target: 1 skill_hate_correction_value: -0.3", "Less threat",
       "Draws the enemies' attention away from yourself.\nThreat falls by [30%]"},
      {"grant_status_ailment_group_id: 2", "Barrier", "Barrier [Lv 1]: Absorbs damage worth [30%] of HP for [5 s]."},
      {"grant_status_ailment_group_id: 3", "Buff theft", "Steals boosts to HP, Attack from an enemy."},
      {"special_skill_type: 7 special_skill_value: 2", "Possession",
       "Calls the beast spirit ([Lv 2]). Three spirits release their power together."},
  };
  for (const auto& c : cases) {
    const auto block = Describe(c.fields);
    EXPECT_EQ(block.title, c.title) << c.fields;
    EXPECT_EQ(block.detail, c.detail);
  }
}

TEST_F(SkillTexts, MissingRowLosesOnlyItsOwnLine) {
  const std::string heal = "Restores HP to an enemy.\nPower: [100.00%] of Healing";
  const std::pair<std::string, std::string> cases[] = {
      {"grant_status_ailment_group_id: 4", heal},
      {"add_effect_id: 404", heal},
      {"add_effect_id: 2", heal + "\nAlso heals with [50.00%] power."}};
  for (const auto& [fields, detail] : cases) {
    const engine::LogCapture log;
    EXPECT_EQ(Describe("recovery_type: 1 power_corr_value: 1 " + fields).detail, detail);
    EXPECT_EQ(log.Entries().size(), 1) << fields;
  }
}

TEST_F(SkillTexts, IdenticalBlocksAreMerged) {
  const auto skill = MasterActiveSkillRepository::Find(1);
  EXPECT_EQ(skill.name, "Slash");
  const auto blocks = skill.GetSkillModule().Blocks();
  ASSERT_EQ(blocks.size(), 2);
  EXPECT_EQ(Marked(blocks[0].detail), "Restores HP to yourself.\nPower: [100.00%] of Healing\nHappens 2 times.");
  EXPECT_EQ(Marked(blocks[1].detail), "Restores MP to yourself.\nPower: [100.00%] of Healing");
  for (const uint32_t broken : {2, 3}) EXPECT_THROW(MasterActiveSkillRepository::Find(broken), engine::ArgumentError);
}

TEST_F(SkillTexts, BuffsAreGroupedByTypeThenDuration) {
  EXPECT_EQ(Marked(BuffDebuffDescription::Create(FindBuffRows(2))),
            "HP ×[1.1], Attack ×[1.25] for [60 s].\nHP ×[1.1] for [30 s].\nSlayer −[15.00%] for [30 s].");
}

TEST_F(SkillTexts, AilmentValuesHaveTheirOwnFormats) {
  const struct {
    std::string fields;
    uint32_t range;
    std::string text;
  } cases[] = {
      {"17 param1: 0.3 param2: 100", 1, "Revives an ally with [30.00%] of HP without fail."},
      {"17 param1: 0.3 param2: 0.5", 5,
       "Revives one fallen line in each deck with [30.00%] of HP with a [50%] chance."},
      {"17 param1: 0.3 param2: 100", 4, "Revives an ally on every line with [30.00%] of HP without fail."},
      {"20 param1: 1 param2: 1", 1, "Survives one fatal hit within [9 s]."},
      {"20 param1: 0.3 param2: 1", 1, "Survives one fatal hit within [9 s], if HP is at least [30%] before it."},
      {"37 param1: 0.8", 1, "Casting is [20%] faster for [9 s]."},
      {"31 param1: 0.5", 1, "Physical damage dealt [×1.5] for [9 s]."},
      {"30 param1: -0.5 param2: -2000 param3: 3", 1,
       "Takes [50%] less damage[ (blocks up to 2,000 damage)] for [9 s] (at most [3×])."}};
  for (const auto& c : cases) {
    const auto ailment = Record<pmaster::StatusAilment>("duration: 9 status_ailment_group_id: " + c.fields);
    EXPECT_EQ(Marked(AilmentDescription::CreateSimple(ailment, 2, c.range)), c.text);
  }
}

TEST_F(SkillTexts, EveryAilmentAndConditionHasAnEnglishText) {
  using A = proto::StatusAilment;
  const engine::LogCapture missingNames;
  for (uint32_t kind = A::Death; kind <= A::DotParalysis; ++kind) {
    if (kind == A::ExtortionBuff || kind == A::ForceDebuff) continue;
    pmaster::StatusAilment ailment;
    ailment.set_status_ailment_group_id(kind);
    EXPECT_NE(AilmentDescription::CreateSimple(ailment, 1, 1), "") << kind;
  }
  for (uint32_t type = 1; type <= 23; ++type) {
    const support::MasterInTest condition(engine::Format(
        "text_lang {{}} target_param {{}} passive_skill_condition {{ id: 1 type: {0} sub_type: 1 }}", type));
    int described = 0;
    for (const char* skillType : {"5", "6"}) {
      const auto skill = Record<pmaster::PassiveSkill>(
          std::string("effect_target: 1 probability: 1 passive_skill_condition_id: 1 type: ") + skillType);
      const auto block = SkillModule(skill).Blocks()[2];
      EXPECT_EQ(block.title.empty(), block.detail.empty()) << type;
      described += !block.detail.empty();
    }
    EXPECT_GT(described, 0) << type;
  }
}

TEST_F(SkillTexts, PassiveSkillsHaveFourTexts) {
  const std::pair<std::string, std::string> cases[] = {
      {"type: 1 target_param: 2 op_type: 1 op_value: 50.9", "HP +[50]|You|Always active|Any front companion"},
      {"type: 2 target_param: 82 op_value: -0.05 job_id: 7",
       "Crit −[5.00%]|Your party|As [Knight], [Mage]|Any front companion"},
      {"type: 1 target_param: 80 op_value: 0.1 equipment_job_id: 4 equipment_effect_race: 1",
       "Potions +[10.00%]|You|Always active|Requires a front companion: [Mage]\nRequires a front companion: "
       "[Dragon "
       "type]"},
      {"type: 5 target_param: 20 op_value: 0.1 probability: 1 passive_skill_condition_id: 1",
       "Dark +[10.00%]|You|While HP is [30%] or less\nAt most [3×] in a battle|Any front companion"},
      {"type: 4 skill_module_target_param_group_id: 1 effect_target: 2 effect_range: 2 event_id: 1 probability: 0.5 "
       "force_hit_rate: 1",
       "HP, Attack ×[1.2] for [30 s].|All allies|During Festival\nWhen a wave begins\nChance: [50.00%]|Any front "
       "companion"},
      {"type: 6 skill_module_status_ailment_group_id: 1 effect_target: 3 effect_range: 3 probability: 1 "
       "passive_skill_condition_id: 2",
       "Poison [Lv 2]: Loses [5%] of HP every [3] s for [10 s].|A random enemy|After you hit [4×]\nCooldown: [1.5 "
       "s]|Any front companion"}};
  for (const auto& [fields, texts] : cases) {
    const auto d = PassiveSkillDescription::Create(Record<pmaster::PassiveSkill>(fields));
    EXPECT_EQ(Marked(d.effect + "|" + d.target + "|" + d.condition + "|" + d.frontEquipment), texts);
  }
}

TEST_F(SkillTexts, UndescribedPassiveSkillHasEmptyBlocks) {
  const engine::LogCapture log;
  EXPECT_EQ(SkillModule(Record<pmaster::PassiveSkill>("id: 5 type: 9")).Blocks(), std::vector<SkillBlock>(4));
  EXPECT_TRUE(log.Contains("module parse error ->ID:5"));
  for (const char* unknown : {"id: 6 type: 9", "id: 6 type: 4 skill_module_status_ailment_group_id: 3"}) {
    const engine::LogCapture warnings;
    EXPECT_EQ(PassiveSkillDescription::CreateOrEmpty(Record<pmaster::PassiveSkill>(unknown)).effect, "");
    EXPECT_TRUE(warnings.Contains("Passive skill 6 has no description")) << unknown;
  }
}

}  // namespace
}  // namespace character
