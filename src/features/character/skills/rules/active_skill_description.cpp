#include "features/character/skills/rules/active_skill_description.h"

#include <optional>

#include "engine/log.h"
#include "engine/text/names.h"
#include "engine/values/rounding.h"
#include "features/character/skills/rules/ailment_description.h"
#include "features/character/skills/rules/buff_debuff_description.h"
#include "features/character/skills/rules/skill_text.h"
#include "master/look_up.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace character {
namespace {

using namespace skill_text;
using AddEffectRow = pmaster::SkillModuleAddEffectChase;
using Ailments = master::List<pmaster::StatusAilment>;

// The values of `dmg_target`, `recovery_type` and `absorption_target`.
enum : uint32_t { kHpGauge = 1, kMpGauge = 2 };
std::string GaugeName(uint32_t gauge) { return gauge == kHpGauge ? "HP" : "MP"; }

master::List<pmaster::SkillModuleTargetParamGroup> SelectBuffs(uint32_t groupId, bool stacking) {
  return master::Where(FindBuffRows(groupId),
                       [=](const auto& row) { return (row.accumulation_count() != 0) == stacking; });
}

bool Raises(BuffRows rows) { return rows.front()->target_magnification() > 0; }

std::string SuccessPrefix(float rate, const std::string& key = "SuccRate") {
  return rate < 1 ? Text(key, Percent(rate)) : "";
}

std::string RankText(const pmaster::StatusAilment& ailment) { return Lv(static_cast<float>(ailment.rank())); }

std::string AilmentNames(const Ailments& ailments) {
  std::vector<std::string> names;
  for (const auto* ailment : ailments) names.push_back(AilmentName(ailment->status_ailment_group_id()));
  return Concat(names);
}

std::string ChaseBuffText(uint32_t param) { return Colored(Text("ChaseBuff", ParamName(param))); }
std::string ChaseDebuffText(uint32_t param) { return Colored(Text("ChaseDebuff", ParamName(param))); }
std::string ChaseStatusText(uint32_t status) { return Colored(Text(Numbered("ChaseStatus", status))); }

// The conditions of an additional effect, as phrases and as short tags.
struct AddEffectConditions {
  explicit AddEffectConditions(const AddEffectRow& effect) {
    if (const auto id = effect.effected_race_id()) Add("Race", Colored(Text("FrontEquipmentRace", RaceName(id))));
    if (const auto id = effect.effected_target_param_buff_id()) AddState("Buff", ChaseBuffText(id));
    if (const auto id = effect.effected_target_param_debuff_id()) AddState("Debuff", ChaseDebuffText(id));
    if (const auto id = effect.effected_status_ailment_group_id()) AddState("Ailment", ChaseStatusText(id));
    if (const auto id = effect.effected_break_condition())
      AddState("Break", Colored(Text(Numbered("ChaseBreakStatus", id))));
  }
  void Add(const std::string& tag, std::string phrase) {
    tags.push_back(Text("AddEffectChaseTag" + tag));
    phrases.push_back(std::move(phrase));
  }
  void AddState(const std::string& tag, const std::string& state) { Add(tag, Text("FrontEquipmentState", state)); }

  std::vector<std::string> phrases, tags;
};

class EffectWriter {
 public:
  explicit EffectWriter(const pmaster::SkillModule& row) : row(row) {}

  SkillBlock Write() {
    try {
      Resolve();
      WriteMainEffect();
    } catch (const std::exception&) {
      engine::LogException(std::current_exception());
      text.clear();
    }
    return {Title(), TrimEnd(text)};
  }

 private:
  void Resolve() {
    range = RangeText(row.effect_target(), row.effect_range());
    states = FindAilments(row.grant_status_ailment_group_id());
    recoveryStates = FindAilments(row.recovery_status_ailment_group_id());
    buffs = SelectBuffs(row.buff_debuff_target_param_group_id(), false);
    accumBuffs = SelectBuffs(row.buff_debuff_target_param_group_id(), true);
    clears = FindBuffRows(row.recovery_buff_debuff_target_param_group_id());
  }

  void WriteMainEffect() {
    if (row.atk_type() != 0) {
      if (row.dmg_target() == kHpGauge) Attack();
      if (row.dmg_target() == kMpGauge) AttackMP();
      return;
    }
    if (row.recovery_type() != 0) return Heal();
    if (row.break_damage_skill_rate() > 1) return BreakDamageAttack();
    if (row.buff_debuff_target_param_group_id() != 0) return BuffDebuff();
    if (row.recovery_buff_debuff_target_param_group_id() != 0) return BuffDebuffClear();
    if (std::ranges::any_of(states, [](const auto* state) { return IsBadStatus(*state); })) return BadStatus();
    if (!recoveryStates.empty()) return Cure();
    if (row.skill_hate_correction_value() != 0) return Hate();
    Special();
  }

  // ---- main effects

  void Attack() {
    category = "Attack";
    Line("AttackBase", range, row.atk_attr_id() != 0 ? AttributeName(row.atk_attr_id()) + " " : "",
         Text(row.atk_type() == 1 ? "AD" : "AP"));
    Line("AttackDeal", DependedParamName(), PercentDeal(row.power_corr_value()));
    if (row.skill_fixed_power() != 0) Line("FixedDamage", Colored(Text("Add", FixedAmount())));
    HitCount("AttackTimes");
    if (row.hate_floating_rate() != 1) Line("AddHate", Percent(row.hate_floating_rate()));
    ChaseAttacks();
    if (row.def_ignored() == 1) Line("DefIgnored");
    if (row.force_hit_rate() > 0) Line("FixedHitRatio", Percent(row.force_hit_rate()));
    if (row.crit_rate_corr_magnification() != 1) Line("CriticalBuff", MathTimes(row.crit_rate_corr_magnification()));
    if (row.dodge_ignored() == 1) Line("DodgeIgnored");
    HpConsumption();
    if (row.sub_damate_rate() > 0) Line("DamageSubDeal", PercentDeal(row.sub_damate_rate()));
    StatusTail();
    Absorption("AttackAbsorption");
    if (const auto id = row.special_effect_category_id())
      Line("CategoryHunter", Text(Numbered("Category", id)), MathTimes(row.special_effect_category_rate()));
    if (const auto id = row.special_effect_race_id())
      Line("RaceHunter", RaceName(id), PassFloat(row.special_effect_race_rate()));
    if (row.break_damage_skill_rate() > 1) Line("BreakDamageShort", MathTimes(row.break_damage_skill_rate()));
    AddEffect();
  }

  void AttackMP() {
    category = "MpAttack";
    Line("MpAttack", range);
    Line("MpAttackDeal", DependedParamName(), PercentDeal(row.power_corr_value()));
    HitCount("MpAttackTimes");
    if (row.skill_fixed_power() != 0) Line("FixedMpDeal", Colored(FixedAmount()));
    HpConsumption();
    Absorption("MpAbsorption");
  }

  void Heal() {
    category = "Heal";
    Line("HealBase", range, GaugeName(row.recovery_type()));
    Line("HealDeal", PercentDeal(row.power_corr_value()));
    if (row.skill_fixed_power() != 0) Line("FixedHeal", Colored(FixedAmount()));
    HpConsumption();
    if (row.sub_recovery_rate() > 0) Line("HealSubDeal", PercentDeal(OfPower(row.sub_recovery_rate())));
    StatusTail();
    AddEffect();
  }

  void BreakDamageAttack() {
    category = "BreakDamage";
    Line("BreakDamageBase", range);
    Line("BreakDamage", MathTimes(row.break_damage_skill_rate()));
    HitCount("AttackTimes");
    HpConsumption();
    StatusTail();
    AddEffect();
  }

  void BuffDebuff() {
    const bool onlyStacks = buffs.empty();
    const BuffRows leading = onlyStacks ? accumBuffs : buffs;
    if (leading.empty()) return;
    category = Raises(leading) ? "Buff" : "Debuff";
    Line((onlyStacks ? "Accum" : "") + category + "Base", range, ParamNames(leading));
    BuffLines();
    if (onlyStacks && !Raises(leading)) return HpConsumption();  // stacking debuffs show no additional effect
    Close();
  }

  void BuffDebuffClear() {
    if (clears.empty()) return;
    category = Raises(clears) ? "BuffClear" : "DebuffClear";
    Line(category + "Base", range, SuccessPrefix(row.base_succ_rate()), ParamNames(clears));
    text += '\n';
    Close();
  }

  void BadStatus() {
    category = "BadStatus";
    const auto names = AilmentNames(states);
    Line("BadStatusBase", range, names);
    text += SuccessPrefix(row.base_succ_rate(), "BadStatusRate");
    Line("BadStatusDeal", names);
    for (const auto* state : states)
      Line("BadStatusLv", AilmentName(state->status_ailment_group_id()), RankText(*state), Sentence(*state));
    Close();
  }

  void Cure() {
    category = "Cure";
    Line("CureBase", range);
    CureLine();
    Close();
  }

  void Hate() {
    category = row.skill_hate_correction_value() > 0 ? "IncreaseHate" : "DecreaseHate";
    Line(category + "Base", range);
    Line(category + "Deal", DependedParamName(), Percent(row.skill_hate_correction_value()));
    Close();
  }

  void Special() {
    const uint32_t type = row.special_skill_type();
    const bool isPossession = type >= 6 && type <= 8;
    if (isPossession) {
      category = "SpecialPossession";
      Line(category, Text(Numbered("Special", type)), Lv(static_cast<float>(row.special_skill_value())));
    } else if (type != 0) {
      category = Numbered("Special", type);
      if (type == 1) text += SuccessPrefix(row.base_succ_rate(), "Special1SuccRate");
      Line(category, range);
    } else {
      for (const auto* state : states) GoodStatus(*state);
    }
    Close();
  }

  void GoodStatus(const pmaster::StatusAilment& state) {
    using A = proto::StatusAilment;
    const auto kind = static_cast<A::Enum>(state.status_ailment_group_id());
    category = engine::EnumName(kind);
    if (kind == A::CotShorten && state.param1() > 1) category = "CotExtension";
    if (kind == A::CatShorten && state.param1() > 1) category = "CatExtension";
    if (kind == A::ExtortionBuff || kind == A::ForceDebuff) return BuffTransfer(state);
    text += TrimEnd(Text("AilmentStatusLv", Title(), RankText(state)) + Sentence(state)) + '\n';
  }

  // param1 says which buffs move: 1 those of the stats in param3 to param5, 2 all, 3 as many as param3.
  void BuffTransfer(const pmaster::StatusAilment& state) {
    if (state.param1() == 1) {
      std::vector<std::string> names;
      for (const float param : {state.param3(), state.param4(), state.param5()})
        if (const auto code = engine::TruncateTo<uint32_t>(param)) names.push_back(ParamName(code));
      Line(category + "1", range, Concat(names));
    }
    if (state.param1() == 2) Line(category + "2", range);
    if (state.param1() == 3) Line(category + "3", state.param3());
  }

  // ---- side effects

  void HitCount(const std::string& key) {
    if (row.atk_times() > 1) Line(key, Times(static_cast<float>(row.atk_times())));
  }

  void HpConsumption() {
    if (row.hp_consumption_rate() > 0) Line("HpConsume", Percent(row.hp_consumption_rate()));
  }

  void Absorption(const std::string& key) {
    if (row.absorption_target() != 0) Line(key, Percent(row.absorption_rate()), GaugeName(row.absorption_target()));
  }

  void ChaseAttacks() {
    if (const auto id = row.chase_status_ailment_group_id())
      Line("ChaseAttack", ChaseStatusText(id), Percent(OfPower(row.chase_status_ailment_group_rate())));
    if (const auto id = row.chase_target_param_buff_id())
      Line("ChaseAttackBuff", ChaseBuffText(id), Percent(OfPower(row.chase_target_param_buff_rate())));
    if (const auto id = row.chase_target_param_debuff_id())
      Line("ChaseAttackDebuff", ChaseDebuffText(id), Percent(OfPower(row.chase_target_param_debuff_rate())));
  }

  void AilmentLines(const Ailments& ailments, float successRate) {
    for (const auto* ailment : ailments)
      text =
          TrimEnd(text + AilmentDescription::CreateHead(*ailment) + SuccessPrefix(successRate) + Sentence(*ailment)) +
          '\n';
  }

  void BuffLines() {
    for (const BuffRows rows : {BuffRows(buffs), BuffRows(accumBuffs)})
      if (!rows.empty()) text += SuccessPrefix(row.base_succ_rate()) + BuffDebuffDescription::Create(rows) + '\n';
  }

  void CureLine() {
    text += SuccessPrefix(row.base_succ_rate(), "CureRate");
    Line("CureDeal", AilmentNames(recoveryStates), RankText(*recoveryStates.front()));
  }

  // The ailments and buffs that an attack or a heal also gives or removes.
  void StatusTail() {
    AilmentLines(states, row.base_succ_rate());
    BuffLines();
    if (!recoveryStates.empty()) CureLine();
    if (clears.empty()) return;
    Line(Raises(clears) ? "BuffClearBaseShort" : "DebuffClearBaseShort", SuccessPrefix(row.base_succ_rate()),
         ParamNames(clears));
    text += '\n';
  }

  void Close() {
    HpConsumption();
    text = TrimEnd(text);
    if (!text.empty()) text += '\n';
    AddEffect();
  }

  // ---- the additional effect, which applies under conditions

  void AddEffect() {
    if (row.add_effect_id() == 0) return;
    const auto effect = master::FirstWith<&AddEffectRow::id>(row.add_effect_id());
    if (!effect)
      return engine::LogError(
          engine::Format("Master skill_module_add_effect_chase(id={0}) not found.", row.add_effect_id()));

    const AddEffectConditions conditions(*effect);
    if (conditions.phrases.empty())
      engine::LogError(engine::Format("Master skill_module_add_effect_chase(id={0}) has no condition.", effect->id()));
    else
      Line("AddEffectBase", Join(conditions.phrases, Text("And")));
    if (effect->add_effect_chase_rate() > 0) AddEffectChase(*effect, conditions);
    AddEffectStates(*effect);
    if (const float rate = effect->add_effect_recovery_rate(); rate > 0)
      Line("AddEffectHeal", PercentDeal(OfPower(rate)));
    if (const float rate = effect->add_effect_sub_recovery_rate(); rate > 0)
      Line("HealSubDeal", PercentDeal(OfPower(rate)));
  }

  void AddEffectChase(const AddEffectRow& effect, const AddEffectConditions& conditions) {
    const bool byRaceAlone = effect.effected_race_id() != 0 && effect.effected_target_param_buff_id() == 0 &&
                             effect.effected_target_param_debuff_id() == 0 &&
                             effect.effected_status_ailment_group_id() == 0;
    if (byRaceAlone)
      text += Text("AddEffectChaseDamageRace", effect.add_effect_chase_rate());
    else
      Line("AddEffectChaseDamage", Join(conditions.tags, "&"), Percent(OfPower(effect.add_effect_chase_rate())));
  }

  void AddEffectStates(const AddEffectRow& effect) {
    const float successRate = effect.add_effect_base_succ_rate();
    if (const auto id = effect.add_effect_grant_status_ailment_group_id()) {
      text += Text("AddEffectAilmentTag");
      AilmentLines(FindAilments(id), successRate);
    }
    if (const auto id = effect.add_effect_buff_debuff_target_param_group_id())
      text += Text("AddEffectBuffDebuffTag") + SuccessPrefix(successRate) +
              BuffDebuffDescription::Create(SelectBuffs(id, false)) + '\n';
  }

  // ---- pieces

  template <class... T>
  void Line(const std::string& key, const T&... values) {
    text += Text(key, values...) + '\n';
  }
  std::string Title() const { return Text("Category" + category); }
  std::string FixedAmount() const { return std::to_string(row.skill_fixed_power()); }
  float OfPower(float rate) const { return rate * row.power_corr_value(); }
  std::string Sentence(const pmaster::StatusAilment& ailment) const {
    return AilmentDescription::CreateSimple(ailment, row.effect_target(), row.effect_range());
  }
  std::string DependedParamName() const {
    if (row.dependence_param_group_id() == 0) return {};
    const auto group =
        master::FirstWith<&pmaster::SkillModuleDependenceParamGroup::id>(row.dependence_param_group_id());
    return group ? ParamName(group->param()) : Text("DependencyParamByWeaponType");
  }

  const pmaster::SkillModule& row;
  std::string range;
  Ailments states, recoveryStates;
  master::List<pmaster::SkillModuleTargetParamGroup> buffs, accumBuffs;
  BuffRows clears;

  std::string category;  // names the title's term, and often the first line's
  std::string text;
};

}  // namespace

SkillBlock DescribeActiveEffect(const pmaster::SkillModule& row) { return EffectWriter(row).Write(); }

}  // namespace character
