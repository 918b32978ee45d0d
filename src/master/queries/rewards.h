// Rewards: a group names rewards, and each of those is one or several things.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Reward;
class RewardConfig;
class RewardGroup;
}  // namespace pmaster

namespace master {

struct RewardGroupMaster {
  static Rows<pmaster::RewardGroup> FindAllById(uint32_t id);
};

struct RewardMaster {
  static List<pmaster::Reward> FindAllByGroupId(uint32_t groupId);
  static RowPtr<pmaster::Reward> FindRewardByPk(uint32_t id, uint32_t seqId);
  static RowPtr<pmaster::RewardConfig> FindRewardConfigByGroupID(uint32_t groupId);
  static Rows<pmaster::Reward> FindAll(uint32_t targetType);  // a proto::RewardItemCategory::Enum
};

// How a reward reaches the player, and what becomes of what exceeds the player's room for it.
enum class RewardDeliveryType : uint32_t {
  None = 0,
  MaxAsPresent = 1,
  MaxAsTrash = 2,
  AsPresent = 3,
  AsGuild = 4,
  MaxAsEquipment = 5
};

RewardDeliveryType GetRewardDeliveryType(uint32_t rewardGroupId);  // None when the tables don't say
// The same, and the log tells of it.
RewardDeliveryType GetRewardDeliveryType(const pmaster::RewardGroup& row);
RewardDeliveryType GetRewardDeliveryType(const pmaster::Reward& reward);

}  // namespace master
