#include "features/battle/flow/rules/defeat_advice.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "features/battle/state/rules/battle_deck_data.h"
#include "features/battle/state/rules/team_data.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace battle {
namespace {

bool InflictsFate(const SkillData& skill) {
  for (const auto* module : master::AllWith<&pmaster::SkillModule::active_skill_id>(static_cast<uint32_t>(skill.id)))
    for (const auto* entry :
         master::AllWith<&pmaster::SkillModuleStatusAilmentGroup::id>(module->grant_status_ailment_group_id())) {
      const auto ailment = master::FirstWith<&pmaster::StatusAilment::id>(entry->status_ailment_id());
      if (ailment && ailment->status_ailment_group_id() == proto::StatusAilment::Fate) return true;
    }
  return false;
}

bool IsLongCast(const SkillData& skill) {
  constexpr float kLongCast = 3;  // seconds
  return skill.maxCastTime >= kLongCast && skill.effectRangeEnemy != EffectRange::None;
}

const char* TermAgainst(const BattleCharacterData& boss) {
  if (std::ranges::any_of(boss.skills, InflictsFate)) return "Battle/AdviceSwitch";  // its countdown outlives it
  if (boss.hp.IsEmpty() || std::ranges::none_of(boss.skills, IsLongCast)) return nullptr;
  if (boss.staggerDamageRate < 1) return "Battle/AdviceInterrupt";
  return boss.HasBreakGauge() ? "Battle/AdviceBreakGuard" : "Battle/AdviceHeal";
}

}  // namespace

std::string DefeatAdvice(const TeamData& enemies) {
  for (const auto& deck : enemies.Decks()) {
    const char* const term = deck->IsBoss() ? TermAgainst(deck->ActiveCharacter()) : nullptr;
    if (term) return app::Term(term);
  }
  return "";
}

}  // namespace battle
