// A guild's missions of this week and their progress.

#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include "features/guild/weekly_missions/rules/weekly_mission_definitions.h"

namespace proto {
class GuildDetail;
class GuildWeeklyMission;
class GuildWeeklyMissionResult;
}  // namespace proto
namespace puser {
class GuildWeeklyMissionRewardList;
}

namespace guild {

struct GuildWeeklyMission {
  // Returns the first level whose reward the player hasn't received, or the last level.
  const GuildWeeklyMissionLevelDefinition& CurrentLevel() const;
  bool IsRewarded() const { return CurrentLevel().index <= paidLevel; }  // all levels are paid
  bool CanBeRewarded(engine::DateTime now) const;
  // Returns the ids of the levels to receive: the current one, or all reached ones.
  std::vector<uint32_t> LevelsToReward(engine::DateTime now, bool isGetAll) const;

  const GuildWeeklyMissionDefinition* definition;
  app::Period period;
  uint32_t progress = 0;   // of all members together
  uint32_t paidLevel = 0;  // the highest level whose reward the player has received
};

// Missions that a reply doesn't contain are kept.
class GuildWeeklyMissions {
 public:
  GuildWeeklyMissions() = default;
  explicit GuildWeeklyMissions(const proto::GuildDetail& detail);

  void Update(const proto::GuildWeeklyMissionResult& result, uint64_t guildId);

  const std::vector<GuildWeeklyMission>& All() const { return missions; }
  bool CanBeRewarded(engine::DateTime now) const;
  // Returns when the first mission ends; none without missions.
  std::optional<engine::DateTime> ResetAt() const;

 private:
  void Update(const google::protobuf::RepeatedPtrField<proto::GuildWeeklyMission>& states,
              const puser::GuildWeeklyMissionRewardList& rewards, uint64_t guildId);

  std::vector<GuildWeeklyMission> missions;
};

}  // namespace guild
