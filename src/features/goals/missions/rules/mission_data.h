// One mission as lists show it. It is evaluated once, when it is made: to follow the stored data, reload the list.

#pragma once

#include <memory>
#include <vector>

#include "features/common/rewards/rules/receive_bonus.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "features/goals/missions/rules/mission_type.h"

namespace goals {

class MissionData {
 public:
  virtual ~MissionData() = default;

  MissionType Type() const { return type; }
  uint32_t GetMasterID() const { return mstID; }
  std::string GetTitle() const;
  virtual std::string GetDescription() const;
  const std::string& LinkTarget() const { return linkTarget; }  // empty without a place to go

  MissionStatus GetStatus() const { return status; }
  bool IsComplete() const { return status == MissionStatus::Done; }  // not once it is received
  uint32_t GetCurrentValue() const { return status == MissionStatus::Received ? goal.typeValue : currentValue; }
  uint32_t GetTypeValue() const { return goal.typeValue; }
  MissionProgressDirection ProgressDirection() const { return goal.Direction(); }
  bool IsShowGauge() const { return goal.categoryId != 0 && ProgressDirection() == MissionProgressDirection::Default; }

  // Lists show waiting rewards first, then missions in progress, those not accepted, and the received ones.
  int Priority() const;
  uint32_t DisplayPriority() const { return displayPriority; }

  virtual common::ReceiveBonus GetMissionRewards() const;
  virtual bool IsBoosted() const { return false; }
  // The points that it adds to its kind's total.
  virtual uint32_t GetMissionCount() const { return status == MissionStatus::Received ? count : 0; }
  uint32_t GetGroupId() const { return groupId; }  // of an important or an event mission

  virtual bool IsOwner() const { return true; }
  virtual bool CanAccept() const { return false; }
  // False once its day or week is over.
  virtual bool IsCurrentDay() const { return true; }

 protected:
  explicit MissionData(MissionType type) : type(type) {}
  template <class Row>
  MissionData(MissionType type, const Row& row, MissionTermType term)
      : type(type),
        mstID(row.id()),
        textName(row.text_name()),
        linkTarget(row.target()),
        goal{row.condition_category_id(), row.type_value(), term} {}

  // Sets the progress and the status from `goal` and the stored counter.
  void Evaluate(bool isReceived);

  MissionType type;
  uint32_t mstID = 0, textName = 0;
  std::string linkTarget;
  MissionGoal goal;
  uint32_t rewardGroupID = 0, count = 0, displayPriority = 0, groupId = 0;
  uint32_t currentValue = 0;
  MissionStatus status = MissionStatus::Init;
};

using MissionPtr = std::shared_ptr<const MissionData>;
using MissionList = std::vector<MissionPtr>;

// The rewards of a group, named by its present title; none for group 0.
common::ReceiveBonus MissionRewardsOf(uint32_t rewardGroupId);

}  // namespace goals
