// An assignment is a task with a condition and a reward: an achievement, a player title, a guild weekly mission. The
// server counts the progress; this is how the client judges and shows it.

#pragma once

#include <compare>
#include <string>

#include "app/clock/period.h"
#include "engine/rx/observable.h"

namespace common {

enum class ProgressDirection {
  Upward = 0,    // counts and totals: met at or above the border
  Downward = 1,  // ranks: met at or below the border; 0 is no rank
};

struct AssignmentProgressKey {
  bool IsRanking() const;

  auto operator<=>(const AssignmentProgressKey&) const = default;

  uint32_t typeId = 0;  // a proto::ConditionTypeID::Enum
  uint32_t groupId = 0;
};

// Progress in permille. Any progress shows as at least 1, and only a met condition as 1000.
struct AssignmentProgressRatio {
  static constexpr uint16_t PrimitiveMaxValue = 1000;

  float ToFloat() const;
  std::string ToPercentageString() const;  // cut, so 999 is "99%"

  auto operator<=>(const AssignmentProgressRatio&) const = default;

  uint16_t intValue = 0;
};

enum class AssignmentRewardingState : uint8_t { NotRewarded, Rewarded };
enum class AssignmentOpeningState : uint8_t { Unopened, Opened };
enum class AssignmentWorkingAvailability : uint8_t { NotAvailable, Available };
enum class AssignmentWorkingState : uint8_t { NotAchieved, Achieved };

struct AssignmentCondition {
  AssignmentProgressRatio GetProgressRatio(uint32_t progress) const;
  AssignmentWorkingState GetWorkingState(uint32_t progress) const;

  AssignmentProgressKey progressKey;
  ProgressDirection direction = ProgressDirection::Upward;
  uint32_t border = 0;
  std::string text;
};

struct AssignmentDefinition {
  uint32_t id = 0;
  std::string name;
  app::Period openingPeriod = app::Period::Unlimited();  // when it is shown
  app::Period workingPeriod = app::Period::Unlimited();  // when progress counts
  AssignmentCondition condition;
};

struct AssignmentState {
  bool CanWork() const;
  bool CanBeRewarded() const;  // also after the working period

  bool operator==(const AssignmentState&) const = default;

  AssignmentRewardingState rewarding{};
  AssignmentOpeningState opening{};
  AssignmentWorkingAvailability workingAvailability{};
  AssignmentWorkingState workingState{};
};

class IAssignmentReadable {
 public:
  virtual ~IAssignmentReadable() = default;

  virtual const AssignmentDefinition& Definition() const = 0;
  virtual rx::Observable<uint32_t> ObserveCurrentProgress() const = 0;
  virtual rx::Observable<AssignmentState> ObserveState() const = 0;

  rx::Observable<AssignmentProgressRatio> ObserveProgressRatio() const;
  // Emits each time that the assignment becomes rewardable, but not for its state at the subscription.
  rx::Observable<AssignmentDefinition> ObserveAchieved() const;
};

}  // namespace common
