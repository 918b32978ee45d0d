// Achievements for growing equipment. The server keeps their progress. Each has several steps, which can be received in
// any order as soon as the progress reaches them; their stamp points add up to further rewards.
//
// All of this is evaluated from the stored data when it is made, without the steps that open later.

#pragma once

#include <string>
#include <vector>

#include "engine/values/date_time.h"
#include "proto/enum_item.pb.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class AchievementEquipment;
class StampRewardStep;
}  // namespace pmaster
namespace puser {
class AchievementEquipment;
}

namespace character {

enum class ReceiveStatus { None, CanReceive, Received };

// Identifies a progress, such as that of weapons against dragons.
struct AchievementKey {
  static AchievementKey Of(const pmaster::AchievementEquipment& row);
  static AchievementKey Of(const puser::AchievementEquipment& record);

  auto operator<=>(const AchievementKey&) const = default;

  proto::EquipmentGroupPosition::Enum position{};
  proto::AchievementEquipmentType::Enum type{};
  proto::AchievementEquipmentCategory::Enum category{};
  std::string categoryValue;  // the number of a race or a monster category, or a colour
};

struct AchievementStep {
  const pmaster::AchievementEquipment* row;
  ReceiveStatus status;
};

struct EquipmentAchievement {
  ReceiveStatus Status() const;
  float AchievementRate() const;  // the share of the steps that are reached

  AchievementKey key;
  uint32_t priority = 0;
  std::vector<AchievementStep> steps;  // never empty
};

struct AchievementsOfType {
  ReceiveStatus Status() const;

  proto::AchievementEquipmentType::Enum type{};
  std::vector<EquipmentAchievement> achievements;  // what can be received first, what is complete last
};

struct AchievementsOfPosition {
  ReceiveStatus Status() const;

  proto::EquipmentGroupPosition::Enum position{};
  std::vector<AchievementsOfType> types;
};

std::vector<AchievementsOfPosition> FindEquipmentAchievements(const app::StoredContext& stored, engine::DateTime now);

struct StampRewardStep {
  const pmaster::StampRewardStep* row;
  ReceiveStatus status;
};

struct StampRewards {
  StampRewards(const app::StoredContext& stored, engine::DateTime now);

  ReceiveStatus Status() const;
  uint32_t NextRewardStampPoint() const;  // still missing for the next; 0 when all are reached

  uint32_t receivedStampPoint = 0;
  std::vector<StampRewardStep> steps;  // what was received last
};

// Whether anything can be received.
bool HasEquipmentAchievementBadge(const app::StoredContext& stored, engine::DateTime now);

struct AchievementEquipmentUtility {
  static std::string PositionName(proto::EquipmentGroupPosition::Enum position);
  static std::string TypeTabName(proto::AchievementEquipmentType::Enum type);
  static std::string TypeName(proto::AchievementEquipmentType::Enum type, uint32_t value);  // what a step asks for
  static std::string CategoryName(const AchievementKey& key);
};

}  // namespace character
