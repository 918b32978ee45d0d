/*
 * Turns status ailment rows into sentences. A row's kind selects an AilmentFormat from a fixed
 * table, its formatters turn the row's numbers into words, and these fill a text term whose key is
 * built from the kind's enum name. Create puts name and level in front of that sentence;
 * CreateForPassiveSkill joins one such text per row and takes target and range from the skill.
 * FindAilments supplies the rows by going from a group id through the group's members to the
 * ailments.
 */
#include "features/character/skills/rules/ailment_description.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "engine/values/rounding.h"
#include "features/character/skills/rules/skill_text.h"
#include "master/look_up.h"
#include "master/queries/skill_types.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace character {
namespace {

using namespace skill_text;
using AilmentKind = proto::StatusAilment::Enum;

std::string ReviveProbability(float v) { return v >= 100 ? Text("Revive100%") : Text("Probability", Percent(v)); }
// A threshold of 0 or less, or of 1 or more, gives an empty string, so its placeholder leaves
// nothing in the sentence; 0.3 gives the text with Percent(0.3).
std::string GutsThreshold(float v) { return v >= 1 || v <= 0 ? "" : Text("GutsThreshold", Percent(v)); }
std::string GutsRate(float v) { return v >= 1 ? "" : Text("BadStatusRate", Percent(v)); }
// The row stores the change, while the sentence shows the resulting factor: 0.5 is passed on as
// 1.5 and -0.2 as 0.8.
std::string OnePlusMultiplier(float v) { return SureMathTimes(v + 1); }
// Writes the complement, so 0.25 is passed on as 0.75.
std::string OneMinusPercent(float v) { return Percent(1 - v); }
// Params are floats even where they hold an id, so the value is cut to a whole number before the
// name is looked up.
std::string AttributeText(float v) { return AttributeName(engine::TruncateTo<uint32_t>(v)); }
std::string DependencyParamText(float v) { return ParamName(engine::TruncateTo<uint32_t>(v)); }

// How param1 to param5 of some kinds are written; as whole numbers where the list ends early.
struct AilmentFormat {
  std::vector<AilmentKind> kinds;
  // The entry at index i writes param i + 1. Entries are called without a null check, so a plain
  // number in the middle has to be listed as Pass, as the regeneration kinds do.
  std::vector<std::string (*)(float)> formatters;
};

const AilmentFormat& FormatOf(AilmentKind kind) {
  using A = proto::StatusAilment;
  // An empty formatter list still makes a kind known: its sentence exists and its params go in as
  // plain numbers. A kind that is in no list at all throws below. The table is static, so the
  // returned reference stays valid.
  static const AilmentFormat formats[] = {
      {{A::Death, A::Fate, A::Stone, A::Sleep, A::Curse, A::Stun, A::Provocation, A::Frozen, A::TimedStone, A::Seal,
        A::Cover, A::MarkingDragon, A::MarkingBeast, A::MarkingDevil, A::MarkingSaint, A::MarkingHuman, A::MarkingPvp},
       {}},
      {{A::Poison, A::Prostration, A::Thrift, A::Confusion, A::Paralysis, A::Blind, A::Weakness, A::Barrier,
        A::CotImmediateShorten},
       {Percent}},
      {{A::HpRegeneration, A::MpRegeneration}, {Percent, Pass, Times}},
      {{A::Revive}, {PercentDeal, ReviveProbability}},
      {{A::AllGuard}, {MaxTimesShort}},
      {{A::Guts}, {GutsThreshold, GutsRate}},
      {{A::Charge}, {MathTimes}},
      {{A::DamageControl}, {Percent, Percent}},
      {{A::PhyCounter, A::MagCounter, A::AllCounter}, {Percent, Pass, MaxTimes}},
      {{A::PhyTakenDamage, A::MagTakenDamage, A::AllTakenDamage}, {Percent, BlockableLimit, MaxTimes}},
      {{A::PhyGivenDamage, A::MagGivenDamage, A::AllGivenDamage, A::PhyGivenDamageDecrease, A::MagGivenDamageDecrease,
        A::AllGivenDamageDecrease},
       {OnePlusMultiplier}},
      {{A::Immunity}, {MaxTimes}},
      {{A::Invincible}, {Times}},
      {{A::HealFluctuation, A::ForceHit, A::HealRateofDecrease}, {Percent, Times}},
      {{A::CatFluctuation, A::CotFluctuation, A::CatLengthenFluctuation, A::CotLengthenFluctuation},
       {OneMinusPercent, Times}},
      {{A::CatShorten, A::CotShorten, A::CatLengthen, A::CotLengthen}, {Percent, MaxTimesShort}},
      {{A::AttributeChange}, {AttributeText, MaxTimes}},
      {{A::ExtortionHeal, A::ForceCurse}, {Seconds}},
      {{A::PhyTakenDamageIncrease, A::MagTakenDamageIncrease, A::AllTakenDamageIncrease},
       {Percent, OverableLimit, MaxTimes}},
      {{A::Counterattack}, {DependencyParamText, Percent, MaxTimes, DamageReductionPercent, MaxDamageLimit}},
      {{A::DotParalysis}, {Percent, OnceDamageMaxLimit, Percent}},
  };
  // The first entry that lists the kind wins; listing a kind a second time further down has no
  // effect.
  for (const auto& format : formats)
    if (std::ranges::count(format.kinds, kind)) return format;
  throw engine::KeyNotFound("The status ailment " + engine::EnumName(kind) + " has no description.");
}

// The ending of a term key. Range All gives "Multi" for every target, range Deck only together
// with one of the two whole-deck targets; Deck with Self, for example, keeps the plain key.
std::string MultiTargetFormat(master::EffectTarget target, master::EffectRange range) {
  const bool isWholeDeck = target == master::EffectTarget::AllyDeckAll || target == master::EffectTarget::EnemyDeckAll;
  if (range == master::EffectRange::All || (range == master::EffectRange::Deck && isWholeDeck)) return "Multi";
  return range == master::EffectRange::AllEach1 ? "MultiEach1" : "";
}

}  // namespace

master::List<pmaster::StatusAilment> FindAilments(uint32_t ailmentGroupId) {
  master::List<pmaster::StatusAilment> ailments;
  // 0 stands for a skill without ailments, so it returns before any lookup and logs nothing.
  if (ailmentGroupId == 0) return ailments;
  for (const auto* member : master::AllWith<&pmaster::SkillModuleStatusAilmentGroup::id>(ailmentGroupId)) {
    if (const auto ailment = master::FirstWith<&pmaster::StatusAilment::id>(member->status_ailment_id()))
      ailments.push_back(ailment);
    else
      engine::LogError(engine::Format("Master status_ailment(id={0}) not found.", member->status_ailment_id()));
  }
  return ailments;
}

bool IsBadStatus(const pmaster::StatusAilment& ailment) {
  using A = proto::StatusAilment;
  // The row's status_ailment_group_id holds the kind of ailment; it isn't the group id that
  // FindAilments takes.
  const auto kind = static_cast<AilmentKind>(ailment.status_ailment_group_id());
  // Relies on the numeric order of the enum: a new kind numbered inside one of the two ranges
  // counts as bad at once, one outside them has to be added by name.
  return (kind >= A::Death && kind <= A::Weakness) || (kind >= A::MarkingDragon && kind <= A::MarkingPvp) ||
         kind == A::Frozen || kind == A::TimedStone || kind == A::DotParalysis;
}

std::string AilmentDescription::CreateHead(const pmaster::StatusAilment& ailment) {
  return Text("AilmentStatusLv", AilmentName(ailment.status_ailment_group_id()),
              Lv(static_cast<float>(ailment.rank())));
}

std::string AilmentDescription::CreateSimple(const pmaster::StatusAilment& ailment, uint32_t target, uint32_t range) {
  const auto kind = static_cast<AilmentKind>(ailment.status_ailment_group_id());
  const auto& formatters = FormatOf(kind).formatters;
  const float params[] = {ailment.param1(), ailment.param2(), ailment.param3(), ailment.param4(), ailment.param5()};

  std::vector<engine::FormatValue> values{Seconds(ailment.duration())};
  // All five params are passed so that the placeholder numbers stay fixed. For HpRegeneration,
  // param1 goes through Percent, param2 through Pass and param3 through Times; param4 and param5
  // lie past the end of the list and go through Pass.
  for (size_t i = 0; i < std::size(params); ++i)
    values.emplace_back(i < formatters.size() ? formatters[i](params[i]) : Pass(params[i]));
  values.emplace_back(RangeText(target, range));

  std::string key = engine::EnumName(kind) + "Parameter";
  // Revive alone has separate terms for several targets: with range All, the key ends in
  // "ParameterMulti" instead of "Parameter".
  if (kind == proto::StatusAilment::Revive)
    key += MultiTargetFormat(master::EffectTarget{target}, master::EffectRange{range});
  return FormatTerm(key, std::move(values));
}

std::string AilmentDescription::Create(const pmaster::StatusAilment& ailment, uint32_t target, uint32_t range) {
  return CreateHead(ailment) + CreateSimple(ailment, target, range);
}

std::string AilmentDescription::CreateForPassiveSkill(const pmaster::PassiveSkill& skill,
                                                      master::Rows<pmaster::StatusAilment> ailments) {
  // An empty list is only logged. The result is then an empty string, which EffectText of the
  // passive skill description drops.
  if (ailments.empty()) engine::LogInfo("Ailment is empty.");
  std::vector<std::string> lines;
  for (const auto* ailment : ailments) lines.push_back(Create(*ailment, skill.effect_target(), skill.effect_range()));
  return TrimEnd(Join(lines, "\n"));
}

}  // namespace character
