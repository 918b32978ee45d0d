/*
 * Writes the parts of a passive skill's description: effect, target, condition and front
 * equipment. The skill's type steers most choices: where ChangesParameter holds, the effect is one
 * stat, otherwise it is made of buff rows and ailments, and the term keys of the condition follow
 * the same split. Create checks the type, then calls one function for each part and passes
 * dateBoost through unchanged. An exception in one part ends the whole description; CreateOrEmpty
 * serves callers that prefer a log entry and an empty result.
 */
#include "features/character/skills/rules/passive_skill_description.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "features/character/skills/rules/ailment_description.h"
#include "features/character/skills/rules/buff_debuff_description.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "features/character/skills/rules/skill_text.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "master/queries/skill_types.h"
#include "master/queries/skills.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

using namespace skill_text;
using master::PassiveSkillType;
using pmaster::PassiveSkill;
using pmaster::PassiveSkillCondition;
using ConditionType = master::PassiveSkillConditionType;
using TextLines = std::vector<std::string>;

// Passive skills of the other types apply buffs and ailments.
bool ChangesParameter(PassiveSkillType type) {
  return type == PassiveSkillType::Character || type == PassiveSkillType::Party ||
         type == PassiveSkillType::ConditionalParamter;
}

// ---- effect

std::string ParameterEffect(const PassiveSkill& skill) {
  using P = proto::TargetParam;
  const auto param = schema::Known<P::Enum>(skill.target_param());
  const auto name = ParamName(skill.target_param());
  const bool isCorrection = param == P::CriticalRateCorrection || param == P::DodgeRateCorrection;
  // The two rate corrections are written as percentages even if the skill is one of those shown as
  // whole numbers.
  if (!isCorrection && master::IsDisplayAtIntegerNumber(skill))
    return Text("PassiveEffectInt", name, Pass(skill.op_value()));

  const auto percent = ToPercentColor(skill.op_value() * 100);
  // op_value is a fraction, so -0.1 arrives here as -10 percent and takes the decrease key. The
  // comparison relies on the enum's order: params numbered after Agility, apart from the
  // corrections, use a key that doesn't depend on the sign.
  if (isCorrection || param <= P::Agility)
    return Text(skill.op_value() < 0 ? "PassiveEffectPercentDecrease" : "PassiveEffectPercent", name, percent);
  return Text(param == P::PotionRateBoost ? "PassiveEffectPercentUp" : "PassiveEffectTimes", name, percent);
}

std::string EffectText(const PassiveSkill& skill) {
  if (ChangesParameter(schema::Known<PassiveSkillType>(skill.type()))) return ParameterEffect(skill);
  TextLines parts;
  // A skill may have buffs, ailments or both; an id of 0 means that it has none of that sort.
  if (const auto id = skill.skill_module_target_param_group_id())
    parts.push_back(BuffDebuffDescription::Create(FindBuffRows(id)));
  if (const auto id = skill.skill_module_status_ailment_group_id())
    parts.push_back(AilmentDescription::CreateForPassiveSkill(skill, FindAilments(id)));
  // A group without usable rows gives an empty text, which would leave a stray line break in the
  // joined result.
  std::erase(parts, "");
  return Join(parts, "\n");
}

// ---- target

std::string TargetText(const PassiveSkill& skill, bool fromJobSkill) {
  using master::EffectRange;
  using master::EffectTarget;
  const auto type = schema::Known<PassiveSkillType>(skill.type());
  const auto target = schema::Known<EffectTarget>(skill.effect_target());
  const auto range = schema::Known<EffectRange>(skill.effect_range());

  // Has to come before the next test: ChangesParameter also holds for Party, so the party text
  // would otherwise not be reached.
  if (type == PassiveSkillType::Party) return Text("TargetIsParty");
  // A skill that changes a stat reads as aimed at its owner, whatever effect_target holds.
  if (ChangesParameter(type) || target == EffectTarget::Self)
    return Text(fromJobSkill ? "TargetIsMeFromJob" : "TargetIsMe");
  if (target == EffectTarget::AllyExceptSelf) return Text("ExceptMe");
  if (target == EffectTarget::EnemyCrystal) {
    engine::LogWarning("EnemyCrystal was Obsoleted.");
    return Text("OpponentCrystal");
  }
  // For these two targets the wording depends on the range. Another range, such as Deck, falls
  // through to the error below, as do targets not handled so far.
  if (const bool isAlly = target == EffectTarget::Ally; isAlly || target == EffectTarget::Enemy) {
    if (range == EffectRange::Single) return Text(isAlly ? "Ally" : "Opponent");
    if (range == EffectRange::All) return Text(isAlly ? "AllOfAllies" : "AllOfOpponents");
    if (range == EffectRange::Random) return Text(isAlly ? "RandomOfAlly" : "RandomOfOpponent");
  }
  // An unknown combination is logged and gets a substitute text instead of an exception, so the
  // other parts of the description are still written.
  engine::LogError(
      engine::Format("UnknownTarget target:{0} range:{1}.", engine::EnumName(target), engine::EnumName(range)));
  return Text("UnknownTarget");
}

// ---- condition

// Jobs that haven't been released are left out.
std::string JobNames(uint32_t jobIdFlag) {
  TextLines names;
  for (const auto* job : master::JobMaster::All()) {
    // A job whose open date is exactly now is already listed. If no job passes, the list is empty,
    // yet the callers still add their line.
    if (JobIdValidator::Validate(jobIdFlag, job->id()) &&
        app::AppDateTime::IsAfterEq(app::AppDateTime::Now(), job->open_date()))
      names.push_back(Colored(master::MasterUtil::GetText(job->text_name())));
  }
  return Concat(names);
}

template <class RowPointer>
std::string RowName(const RowPointer& row, std::string_view table, uint32_t id) {
  // A missing row costs only the name: it is logged, and the sentence around it is written with an
  // empty string.
  if (row) return master::MasterUtil::GetText(row->text_name());
  engine::LogError(engine::Format("Master {0}(id={1}) not found.", table, id));
  return {};
}

std::string ContentsName(uint32_t id) { return Colored(RowName(master::Find<pmaster::Contents>(id), "contents", id)); }

void AddPlaceLine(const PassiveSkill& skill, TextLines& lines) {
  // These are the values stored in effect_type, counted from 0, so their order mustn't change.
  enum : uint32_t { kEverywhere, kContents, kArea };
  // Which table this id belongs to depends on effect_type: contents or area.
  const uint32_t id = skill.effect_type_id();
  if (skill.effect_type() == kContents) {
    lines.push_back(Text("EffectTypeContents", ContentsName(id)));
  } else if (skill.effect_type() == kArea) {
    // The area's row also says which contents it belongs to. Without that row the contents can't
    // be looked up, so both names stay empty and only the area is logged.
    const auto area = master::Find<pmaster::Area>(id);
    lines.push_back(
        Text("EffectTypeArea", area ? ContentsName(area->contents_id()) : "", Colored(RowName(area, "area", id))));
  } else if (skill.effect_type() != kEverywhere) {
    engine::LogError(engine::Format("Invalid passive skill effect type. type:{0}.", skill.effect_type()));
  }
}

// The restrictions that any type of skill may have.
TextLines CommonConditions(const PassiveSkill& skill, const pmaster::EquipmentSpecialEffectEnhanceGroup* special) {
  TextLines lines;
  if (const auto id = skill.event_id())
    lines.push_back(Text("Event", RowName(master::Find<pmaster::Event>(id), "event", id)));
  if (skill.job_id() != 0) lines.push_back(Text("Job", JobNames(skill.job_id())));
  // The equipment effect is optional and adds one line: its job level limit or, where that is 0,
  // the StylishEvent text.
  if (special)
    lines.push_back(special->limit_job_lv() != 0 ? Text("LevelLimit", special->limit_job_lv()) : Text("StylishEvent"));
  AddPlaceLine(skill, lines);
  return lines;
}

// Conditions of stat changes are states ("while HP is low"), those of buffs and ailments are events ("when HP falls").
bool IsSupported(ConditionType type, bool changesParameter) {
  using enum ConditionType;
  // Relies on AttackBreak being the highest condition type that has a text; a type numbered above
  // it is refused for both sorts of skill until this bound is moved.
  if (type == None || type > AttackBreak) return false;
  if (changesParameter) return type != Defeat && type != Record && type != HPDamageRate;
  return type != BuffAny && type != DebuffAny && type != BuffSpec && type != DebuffSpec;
}

std::string TriggerText(const PassiveSkillCondition& condition, bool changesParameter) {
  using enum ConditionType;
  const auto type = schema::Known<ConditionType>(condition.type());
  // Checked before the key is built, so that no term is asked for that the other sort of skill
  // alone has.
  if (!IsSupported(type, changesParameter))
    throw engine::ArgumentError("Unsupported condition type", engine::EnumName(type));

  // HPRateLess, for example, leads to "PassiveConditionParameterHPRateLess" for a stat change and
  // to "PassiveConditionStatusEffectHPRateLess" for buffs and ailments.
  const auto key =
      (changesParameter ? "PassiveConditionParameter" : "PassiveConditionStatusEffect") + engine::EnumName(type);
  // The type decides how sub_type is read: as a stat for the buff and debuff types, as an ailment
  // kind for the ailment types and as a record type for Record. Types that need neither value nor
  // sub_type end in the default case.
  switch (type) {
    case HPRateLess:
    case HPRateMore:
    case HPDamageRate:
      return Text(key, ToWholePercentColor(condition.value()));
    case DeathCount:
      return Text(key, ToBodiesColor(condition.value()));
    case BuffSpec:
    case DebuffSpec:
    case AttackBuffedSpec:
    case AttackDebuffedSpec:
      return Text(key, ParamName(condition.sub_type()));
    case AilmentSpec:
    case AttackAilmentedSpec:
      return Text(key, AilmentName(condition.sub_type()));
    case Record: {
      const auto counted = schema::Known<master::PassiveSkillRecordType>(condition.sub_type());
      const auto recordKey = key + "_" + engine::EnumName(counted);
      // Cure is the one record whose term takes no count.
      return counted == master::PassiveSkillRecordType::Cure ? Text(recordKey)
                                                             : Text(recordKey, ToTimesColor(condition.value()));
    }
    default:
      return Text(key);
  }
}

std::string ActivationText(PassiveSkillType type, const PassiveSkillCondition& condition) {
  // Stage, Wave and Switch skills are triggered by their type alone. The condition's type isn't
  // looked at, so they don't run into the exception of TriggerText.
  if (type == PassiveSkillType::Stage) return Text("BattleStarted");
  if (type == PassiveSkillType::Wave) return Text("WaveStarted");
  if (type == PassiveSkillType::Switch) return Text("SwitchStarted");
  return TriggerText(condition, ChangesParameter(type));
}

const PassiveSkillCondition& ConditionOf(const PassiveSkill& skill) {
  if (const auto id = skill.passive_skill_condition_id())
    if (const auto condition = master::FirstWith<&PassiveSkillCondition::id>(id)) return *condition;
  // Reached for id 0 and for an id without a row. The fields of protobuf's default instance are
  // zero, so count and cooldown add no line in ConditionText and the caller needs no null check.
  return PassiveSkillCondition::default_instance();
}

std::string ConditionText(const PassiveSkill& skill, const pmaster::EquipmentSpecialEffectEnhanceGroup* special,
                          bool fromJobSkill) {
  const auto type = schema::Known<PassiveSkillType>(skill.type());
  auto lines = CommonConditions(skill, special);
  // These types are in force all the time, so they return before trigger, probability and cooldown
  // are read. Only the common restrictions can narrow them; without one, the text says "always".
  if (type == PassiveSkillType::Character || type == PassiveSkillType::Party)
    return lines.empty() ? Text(fromJobSkill ? "AlwaysFromJob" : "Always") : Join(lines, "\n");

  const auto& condition = ConditionOf(skill);
  lines.push_back(ActivationText(type, condition));
  if (condition.count() != 0) lines.push_back(Text("PassiveConditionCount", ToTimesColor(condition.count())));
  // A probability of 1 or more goes without saying; 0.3 adds a line with 30 percent.
  if (skill.probability() < 1)
    lines.push_back(Text("PassiveConditionProbability", ToPercentColor(skill.probability() * 100)));
  if (condition.cool_time() != 0) lines.push_back(Text("PassiveCoolTime", ToSecondsColor(condition.cool_time())));
  // Neither 0 nor 1 gets a line, only a rate between them: 0.5 is written as 50 percent.
  if (skill.force_hit_rate() > 0 && skill.force_hit_rate() < 1)
    lines.push_back(Text("PassiveForceHitRate", ToPercentColor(skill.force_hit_rate() * 100)));
  return Join(lines, "\n");
}

// ---- front equipment

std::string FrontEquipmentText(const PassiveSkill& skill, bool fromJobSkill) {
  TextLines lines;
  if (skill.equipment_job_id() != 0) lines.push_back(Text("FrontEquipment", JobNames(skill.equipment_job_id())));
  // Job and race are separate restrictions, so a skill with both gets two lines. They share the
  // outer term; the race is first put into a text of its own.
  if (const auto race = skill.equipment_effect_race())
    lines.push_back(Text("FrontEquipment", Colored(Text("FrontEquipmentRace", RaceName(race)))));
  return lines.empty() ? Text(fromJobSkill ? "FrontEquipmentAlwaysFromJob" : "FrontEquipmentAlways")
                       : Join(lines, "\n");
}

}  // namespace

PassiveSkillDescription PassiveSkillDescription::Create(const PassiveSkill& skill,
                                                        const pmaster::EquipmentSpecialEffectEnhanceGroup* special,
                                                        bool fromJobSkill, std::string dateBoost) {
  // None is refused here because the functions below wouldn't notice it: they would treat it as a
  // type that applies buffs and ailments.
  if (schema::Known<PassiveSkillType>(skill.type()) == PassiveSkillType::None)
    throw engine::ArgumentError("Invalid passive skill type", std::to_string(skill.type()));
  // The values are matched to the struct's fields by position, so a change in the order of the
  // fields has to be repeated here.
  return {EffectText(skill), TargetText(skill, fromJobSkill), ConditionText(skill, special, fromJobSkill),
          FrontEquipmentText(skill, fromJobSkill), std::move(dateBoost)};
}

// Passes on the skill alone and leaves the other arguments at their defaults. Only engine::Error
// is caught; other exceptions reach the caller.
PassiveSkillDescription PassiveSkillDescription::CreateOrEmpty(const PassiveSkill& skill) {
  try {
    return Create(skill);
  } catch (const engine::Error& error) {
    engine::LogWarning(engine::Format("Passive skill {0} has no description: {1}", skill.id(), error.what()));
    return {};
  }
}

// The numbers 1 to 4 follow the order of the first four parts in Create.
std::string PassiveSkillDescription::EffectTitle() { return Text("PassiveTitle1"); }
std::string PassiveSkillDescription::TargetTitle() { return Text("PassiveTitle2"); }
std::string PassiveSkillDescription::ConditionTitle() { return Text("PassiveTitle3"); }
std::string PassiveSkillDescription::FrontEquipmentTitle() { return Text("PassiveTitle4"); }

}  // namespace character
