// The conditions of a practice battle: its length, the number of players, and their combat power. The server lists the
// choices.

#pragma once

#include <array>
#include <string>
#include <vector>

#include "proto/gvg.pb.h"

namespace gvg {

enum class ConditionType { Time, MemberNum, CP };
inline constexpr std::array kConditionTypes = {ConditionType::Time, ConditionType::MemberNum, ConditionType::CP};
inline constexpr int kNoCondition = -1;

// The values by ConditionType: minutes, players per guild, combat power.
using TrainingConditions = std::array<int, kConditionTypes.size()>;

TrainingConditions ConditionsOf(const pmisc::GvgPracticeMatching& entry);
// Shown instead of a room's password, which the server doesn't send to other guilds.
inline constexpr char kHiddenPassword[] = "*";
TrainingConditions ConditionsOf(const pmisc::GvgPracticeBattle& battle);
std::string ConditionText(ConditionType type, int value);
// All conditions in one line. Unlimited ones are left out.
std::string ConditionsText(const TrainingConditions& conditions);

// The choices in ascending order.
std::vector<int> ConditionChoices(const proto::GvgPracticeInfo& info, ConditionType type);
// The conditions of the war for battle fields, if they are among the choices.
TrainingConditions DefaultConditions(const proto::GvgPracticeInfo& info);

struct GvGTrainingFilter {
  bool Accepts(const proto::GvgPracticeNominate& room) const;

  std::string name;  // the guild's name begins with this
  TrainingConditions conditions = {kNoCondition, kNoCondition, kNoCondition};
};

}  // namespace gvg
