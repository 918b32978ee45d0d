#include "features/gvg/practice/rules/training_conditions.h"

#include <algorithm>
#include <charconv>

#include "app/text/localized_format_string.h"
#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"

namespace gvg {
namespace {

using app::Term;

// The server's value 0 stands for these.
constexpr int kMatchMinutes = 30, kMembers = 40;
constexpr int kPowerUnit = 10'000;

const auto& ListOf(const proto::GvgPracticeInfo& info, ConditionType type) {
  if (type == ConditionType::Time) return info.match_time_list();
  return type == ConditionType::MemberNum ? info.member_limit_list() : info.power_list();
}

template <class Record>
TrainingConditions Conditions(const Record& record) {
  return {static_cast<int>(record.match_time()), static_cast<int>(record.member_limit()),
          static_cast<int>(record.power())};
}

// The largest member limit of the war's battle fields.
int MembersOfMainWar(uint32_t gvgId) {
  uint32_t most = 0;
  for (const auto* const field : master::GvgBattleFieldMaster::All(gvgId)) {
    const auto contents = master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id());
    if (contents) most = std::max(most, contents->max_admission_member_num());
  }
  return static_cast<int>(most);
}

}  // namespace

TrainingConditions ConditionsOf(const pmisc::GvgPracticeMatching& entry) { return Conditions(entry); }
TrainingConditions ConditionsOf(const pmisc::GvgPracticeBattle& battle) { return Conditions(battle); }

std::string ConditionText(ConditionType type, int value) {
  if (value < 0) return Term("GvGTraining/NoCondition");
  switch (type) {
    case ConditionType::Time:
      return Term("GvGTraining/LimitBattleTimeFormat", value == 0 ? kMatchMinutes : value);
    case ConditionType::MemberNum:
      return Term("GvGTraining/LimitEntryMemberNumFormat", value == 0 ? kMembers : value);
    case ConditionType::CP:
      break;
  }
  return value == 0 ? Term("GvGTraining/NoLimit") : Term("GvGTraining/LimitCPFormat", value / kPowerUnit);
}

std::string ConditionsText(const TrainingConditions& conditions) {
  std::string text;
  for (const ConditionType type : kConditionTypes) {
    const int value = conditions[static_cast<size_t>(type)];
    if (value != kNoCondition) text += (text.empty() ? "" : " · ") + ConditionText(type, value);
  }
  return text.empty() ? Term("GvGTraining/NoCondition") : text;
}

std::vector<int> ConditionChoices(const proto::GvgPracticeInfo& info, ConditionType type) {
  std::vector<int> choices;
  for (const auto& choice : ListOf(info, type)) {
    const std::string& text = choice.id();
    int value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc()) choices.push_back(value);
  }
  std::ranges::sort(choices);
  return choices;
}

TrainingConditions DefaultConditions(const proto::GvgPracticeInfo& info) {
  const auto choose = [&info](ConditionType type, int wanted) {
    const auto choices = ConditionChoices(info, type);
    return choices.empty() || std::ranges::count(choices, wanted) > 0 ? wanted : choices.front();
  };
  const auto main = master::GvgMaster::FindByType(proto::GvgType::Main);
  return {choose(ConditionType::Time, main ? static_cast<int>(main->battle_period_minutes()) : kMatchMinutes),
          choose(ConditionType::MemberNum, main ? MembersOfMainWar(main->id()) : kMembers),
          choose(ConditionType::CP, 0)};
}

bool GvGTrainingFilter::Accepts(const proto::GvgPracticeNominate& room) const {
  if (!room.guild_info().name().starts_with(name)) return false;
  const TrainingConditions offered = ConditionsOf(room.gvg_practice_matching());
  for (size_t i = 0; i < offered.size(); ++i)
    if (conditions[i] != kNoCondition && conditions[i] != offered[i]) return false;
  return true;
}

}  // namespace gvg
