// A mission with the player's progress at the time of creation. Recreate the list to update it.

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
  const std::string& LinkTarget() const { return linkTarget; }  // empty if there is no link

  MissionStatus GetStatus() const { return status; }
  bool IsComplete() const { return status == MissionStatus::Done; }  // false again after the reward was received
  uint32_t GetCurrentValue() const { return status == MissionStatus::Received ? goal.typeValue : currentValue; }
  uint32_t GetTypeValue() const { return goal.typeValue; }
  MissionProgressDirection ProgressDirection() const { return goal.Direction(); }
  bool IsShowGauge() const { return goal.categoryId != 0 && ProgressDirection() == MissionProgressDirection::Default; }

  // The order in lists: receivable rewards, missions in progress, missions not accepted, received missions.
  int Priority() const;
  uint32_t DisplayPriority() const { return displayPriority; }

  virtual common::ReceiveBonus GetMissionRewards() const;
  virtual bool IsBoosted() const { return false; }
  // Returns the points that count towards the rewards of this kind.
  virtual uint32_t GetMissionCount() const { return status == MissionStatus::Received ? count : 0; }
  uint32_t GetGroupId() const { return groupId; }  // only for important and event missions

  virtual bool IsOwner() const { return true; }
  virtual bool CanAccept() const { return false; }
  // Returns false if the mission's day or week is over.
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

  // Calculates progress and status from `goal` and the stored counter.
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

// Returns the rewards of a group; none for group 0.
common::ReceiveBonus MissionRewardsOf(uint32_t rewardGroupId);

}  // namespace goals
