// Queries on rewards: a reward group lists rewards, and each of these contains one or more things.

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

// How a reward is delivered, and what happens to the part that exceeds the player's capacity.
enum class RewardDeliveryType : uint32_t {
  None = 0,
  MaxAsPresent = 1,
  MaxAsTrash = 2,
  AsPresent = 3,
  AsGuild = 4,
  MaxAsEquipment = 5
};

RewardDeliveryType GetRewardDeliveryType(uint32_t rewardGroupId);  // None if the tables don't define it
// Logs an undefined type.
RewardDeliveryType GetRewardDeliveryType(const pmaster::RewardGroup& row);
RewardDeliveryType GetRewardDeliveryType(const pmaster::Reward& reward);

}  // namespace master
