/*
 * Explains timed stat changes by splitting buff rows into ever smaller groups and writing one line
 * for each. Create takes the types in the order of the wording table, splits the rows of a type by
 * duration and then by stack limit, and hands each group to BuffLine. BuffLine names all stats
 * together when they change by the same amount and lists them one by one otherwise.
 */
#include "features/character/skills/rules/buff_debuff_description.h"

#include <cmath>
#include <limits>

#include "engine/collections/ordered_map.h"
#include "engine/log.h"
#include "features/character/skills/rules/skill_text.h"
#include "master/look_up.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

using namespace skill_text;
using BuffRow = pmaster::SkillModuleTargetParamGroup;
using TargetParamType = BuffDebuffDescription::TargetParamType;

struct BuffWording {
  TargetParamType type;
  const char* raise;
  const char* lower;
  const char* line;
};
// The order here is the order of the lines in the result. Basic has one key for both directions:
// its number is a factor, so 0.8 already tells of a reduction.
constexpr BuffWording kBuffWordings[] = {
    {TargetParamType::Basic, "BuffData", "BuffData", "BuffDeal"},
    {TargetParamType::Race, "BuffRaceData", "DebuffRaceData", "BuffRaceDeal"},
    {TargetParamType::Other, "BuffOtherData", "DebuffOtherData", "BuffOtherDeal"},
};

// In the order in which the keys first appear.
template <class Key>
engine::OrderedMap<Key, master::List<BuffRow>> GroupBy(BuffRows rows, Key (BuffRow::*field)() const) {
  engine::OrderedMap<Key, master::List<BuffRow>> groups;
  for (const auto* row : rows) groups[(row->*field)()].push_back(row);
  return groups;
}

// Rows mustn't be empty, since minmax needs at least one element. The tolerance is relative: with
// 0.5 as the larger value, a difference below 0.0000005 counts as none.
bool IsUniform(BuffRows rows) {
  const auto [lowest, highest] = std::ranges::minmax(rows, {}, &BuffRow::target_magnification);
  const float min = lowest->target_magnification(), max = highest->target_magnification();
  // The tiny lower bound matters when all magnifications are 0: the relative tolerance is then 0
  // too, and 0 < 0 would call equal rows different.
  return max - min <
         std::max(1e-6f * std::max(std::abs(min), std::abs(max)), 8 * std::numeric_limits<float>::denorm_min());
}

std::string ChangeText(const BuffWording& wording, const std::string& names, float magnification) {
  const bool isFactor = wording.type == TargetParamType::Basic;
  // A magnification of 0.2 is written as the factor 1.2 for Basic and as 20 percent for the other
  // types. Exactly 0 takes the `lower` key.
  return Text(magnification > 0 ? wording.raise : wording.lower, names,
              isFactor ? PassFloat(magnification + 1) : ToPercentColor(magnification * 100));
}

std::string BuffLine(const BuffWording& wording, BuffRows rows) {
  // Duration and stack limit are read from this row alone, which holds for the whole group because
  // Create has grouped by both. A group is made when its first row is added, so it isn't empty.
  const BuffRow& first = *rows.front();
  std::vector<std::string> changes;
  if (IsUniform(rows)) {
    changes.push_back(ChangeText(wording, ParamNames(rows), first.target_magnification()));
  } else {
    for (const auto* row : rows)
      changes.push_back(ChangeText(wording, ParamName(row->target_param()), row->target_magnification()));
  }
  std::string body = Concat(changes);
  // The stacking text goes around the changes before the duration is added; a limit of 0 means no
  // such text.
  if (first.accumulation_count() != 0) body = Text("AccumBuffMax", ToTimesColor(first.accumulation_count()), body);
  return Text(wording.line, Text("BuffEffects", ToSecondsColor(first.effect_time()), body));
}

}  // namespace

BuffRows FindBuffRows(uint32_t groupId) { return groupId == 0 ? BuffRows() : master::AllWith<&BuffRow::id>(groupId); }

std::string ParamNames(BuffRows rows) {
  std::vector<std::string> names;
  for (const auto* row : rows) names.push_back(ParamName(row->target_param()));
  return Concat(names);
}

TargetParamType BuffDebuffDescription::ToTargetParamType(const BuffRow& row) {
  using P = proto::TargetParam;
  const auto param = schema::Known<P::Enum>(row.target_param());
  // Relies on the enum's order: a param numbered between AllRaceAtk and PvpResist becomes Race.
  // One that matches neither test falls to Basic and is therefore written as a factor.
  if ((param >= P::AllRaceAtk && param <= P::PvpResist) || param == P::CriticalDmgUp) return TargetParamType::Race;
  if (param == P::CriticalRateCorrection || param == P::DodgeRateCorrection) return TargetParamType::Other;
  return TargetParamType::Basic;
}

std::string BuffDebuffDescription::Create(BuffRows rows) {
  if (rows.empty()) engine::LogInfo("TargetParamGroups is empty.");
  std::vector<std::string> lines;
  for (const auto& wording : kBuffWordings) {
    const auto ofType = master::Where(rows, [&](const BuffRow& row) { return ToTargetParamType(row) == wording.type; });
    // With equal stack limits, rows lasting 10, 20 and 10 seconds give two lines, the one for 10
    // seconds first.
    for (const auto& byTime : GroupBy(ofType, &BuffRow::effect_time))
      for (const auto& byStacks : GroupBy(byTime.value, &BuffRow::accumulation_count))
        lines.push_back(BuffLine(wording, byStacks.value));
  }
  return Join(lines, "\n");
}

}  // namespace character
