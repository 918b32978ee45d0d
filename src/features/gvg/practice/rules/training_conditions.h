// The conditions of a practice battle: how long it lasts, how many take part, and how strong they may be. The server
// says what there is to choose from.

#pragma once

#include <array>
#include <string>
#include <vector>

#include "proto/gvg.pb.h"

namespace gvg {

enum class ConditionType { Time, MemberNum, CP };
inline constexpr std::array kConditionTypes = {ConditionType::Time, ConditionType::MemberNum, ConditionType::CP};
inline constexpr int kNoCondition = -1;

// By ConditionType: minutes, players of a guild, combat power.
using TrainingConditions = std::array<int, kConditionTypes.size()>;

TrainingConditions ConditionsOf(const pmisc::GvgPracticeMatching& entry);
// In place of a room's password, which other guilds aren't told.
inline constexpr char kHiddenPassword[] = "*";
TrainingConditions ConditionsOf(const pmisc::GvgPracticeBattle& battle);
std::string ConditionText(ConditionType type, int value);
// All in one line, without those that leave everything open.
std::string ConditionsText(const TrainingConditions& conditions);

// Ascending.
std::vector<int> ConditionChoices(const proto::GvgPracticeInfo& info, ConditionType type);
// As in the war for battle fields, if that can be chosen.
TrainingConditions DefaultConditions(const proto::GvgPracticeInfo& info);

struct GvGTrainingFilter {
  bool Accepts(const proto::GvgPracticeNominate& room) const;

  std::string name;  // that the guild's begins with
  TrainingConditions conditions = {kNoCondition, kNoCondition, kNoCondition};
};

}  // namespace gvg
