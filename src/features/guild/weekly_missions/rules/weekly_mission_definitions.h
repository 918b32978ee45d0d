// A guild's possible weekly missions, from the master data. The members work together towards the levels of a mission;
// each member receives the rewards, level by level.

#pragma once

#include "features/common/rewards/rules/assignment_definitions.h"
#include "features/common/rewards/rules/reward_definitions.h"

namespace guild {

struct GuildWeeklyMissionLevelDefinition {
  uint32_t Requirement() const { return assignment->condition.border; }

  uint32_t id;     // for requests
  uint32_t index;  // the first is 1
  const common::AssignmentDefinition* assignment;
  common::RewardGroupDefinition personalRewards, guildRewards;
};

struct GuildWeeklyMissionDefinition {
  uint32_t id;
  std::string icon;                                       // in the common resources; may be empty
  std::vector<GuildWeeklyMissionLevelDefinition> levels;  // by index, never empty
};

class GuildWeeklyMissionDefinitionRepositoryByMaster {
 public:
  GuildWeeklyMissionDefinitionRepositoryByMaster();
  static const GuildWeeklyMissionDefinitionRepositoryByMaster& Instance();  // for the current master data

  // Sorted by id, without levels whose condition is missing or is a ranking, and without missions that have no levels.
  const std::vector<GuildWeeklyMissionDefinition>& GetAll() const { return items; }
  engine::Checked<const GuildWeeklyMissionDefinition> Find(uint32_t id) const;

 private:
  struct Assignments : common::AssignmentDefinitionRepositoryBase {
    Assignments();
  };

  Assignments assignments;
  std::vector<GuildWeeklyMissionDefinition> items;
};

}  // namespace guild
