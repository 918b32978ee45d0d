#include "features/common/rewards/rules/assignment.h"

#include <algorithm>
#include <cmath>

#include "proto/enum_battle.pb.h"

namespace common {

bool AssignmentProgressKey::IsRanking() const {
  using Type = proto::ConditionTypeID;
  return typeId == Type::ArenaRanking || typeId == Type::PowerRanking || typeId == Type::LevelRanking;
}

float AssignmentProgressRatio::ToFloat() const {
  return static_cast<float>(std::min(intValue, PrimitiveMaxValue)) / PrimitiveMaxValue;
}

std::string AssignmentProgressRatio::ToPercentageString() const { return std::to_string(intValue / 10) + "%"; }

AssignmentProgressRatio AssignmentCondition::GetProgressRatio(uint32_t progress) const {
  constexpr auto kFull = AssignmentProgressRatio::PrimitiveMaxValue;
  if (progress == 0) return {0};
  if (GetWorkingState(progress) == AssignmentWorkingState::Achieved) return {kFull};
  if (direction == ProgressDirection::Downward) return {0};
  const double permille = std::ceil(static_cast<double>(progress) * kFull / border);
  return {static_cast<uint16_t>(std::min(permille, kFull - 1.0))};
}

AssignmentWorkingState AssignmentCondition::GetWorkingState(uint32_t progress) const {
  const bool isMet = direction == ProgressDirection::Upward ? progress >= border : progress != 0 && progress <= border;
  return isMet ? AssignmentWorkingState::Achieved : AssignmentWorkingState::NotAchieved;
}

bool AssignmentState::CanWork() const {
  return rewarding == AssignmentRewardingState::NotRewarded && opening == AssignmentOpeningState::Opened &&
         workingAvailability == AssignmentWorkingAvailability::Available &&
         workingState == AssignmentWorkingState::NotAchieved;
}

bool AssignmentState::CanBeRewarded() const {
  return rewarding == AssignmentRewardingState::NotRewarded && opening == AssignmentOpeningState::Opened &&
         workingState == AssignmentWorkingState::Achieved;
}

rx::Observable<AssignmentProgressRatio> IAssignmentReadable::ObserveProgressRatio() const {
  return ObserveCurrentProgress().Select(
      [condition = Definition().condition](uint32_t progress) { return condition.GetProgressRatio(progress); });
}

rx::Observable<AssignmentDefinition> IAssignmentReadable::ObserveAchieved() const {
  return ObserveState()
      .Pairwise()
      .Where([](const auto& step) { return !step.first.CanBeRewarded() && step.second.CanBeRewarded(); })
      .Select([definition = Definition()](const auto&) { return definition; });
}

}  // namespace common
