#include "features/battle/flow/rules/defeat_advice.h"

#include "app/text/localized_format_string.h"
#include "features/battle/battle_test.h"
#include "support/master.h"

namespace battle {
namespace {

struct DefeatAdviceTest : BattleTest {
  const support::MasterInTest master{R"(
      skill_module { active_skill_id: 12 grant_status_ailment_group_id: 5 }
      skill_module_status_ailment_group { id: 5 status_ailment_id: 6 }
      status_ailment { id: 6 status_ailment_group_id: 2 })"};
};

TEST_F(DefeatAdviceTest, NamesTheAnswerToTheBossesHardestSkill) {
  const SkillData bite{.id = 1, .effectRangeEnemy = EffectRange::Single};
  const SkillData longCast{.id = 11, .maxCastTime = 5, .effectRangeEnemy = EffectRange::All};
  const SkillData longHeal{.id = 11, .maxCastTime = 5};
  const SkillData fate{.id = 12, .maxCastTime = 2, .effectRangeEnemy = EffectRange::Single};
  const struct {
    SkillData skill;
    float staggerDamageRate;
    int32_t guard;
    std::string term;
    int32_t hp = 100;
  } cases[] = {{longCast, 0.03f, 60, "Battle/AdviceInterrupt"},
               {longCast, 1, 60, "Battle/AdviceBreakGuard"},
               {longCast, 1, 0, "Battle/AdviceHeal"},
               {fate, 0.2f, 60, "Battle/AdviceSwitch"},
               {longHeal, 1, 60, ""},
               {longCast, 0.03f, 60, "", 0},
               {fate, 0.2f, 60, "Battle/AdviceSwitch", 0}};
  for (const auto& c : cases) {
    const CharacterDefinition definition{
        .id = 1001, .types = {.bossType = 1}, .skills = {bite, c.skill}, .staggerDamageRate = c.staggerDamageRate};
    const auto boss = std::make_shared<BattleCharacterData>(definition, c.hp, 100,
                                                            realtime::messages::BreakInfo{c.guard, c.guard, 10, 0});
    TeamData enemies(1, 0, 1);
    enemies.Join(std::make_shared<BattleDeckData>(int16_t{1001}, uint8_t{0}, std::vector{boss}, DeckTypes{}));
    const std::string expected = c.term.empty() ? "" : std::string(app::Term(c.term));
    EXPECT_EQ(DefeatAdvice(enemies), expected) << c.term;
  }
}

}  // namespace
}  // namespace battle
