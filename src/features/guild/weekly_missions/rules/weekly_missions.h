// What a guild works on this week, and how far it has come.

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
  // The one after the latest that was paid. The last one stays.
  const GuildWeeklyMissionLevelDefinition& CurrentLevel() const;
  bool IsRewarded() const { return CurrentLevel().index <= paidLevel; }  // all levels are paid
  bool CanBeRewarded(engine::DateTime now) const;
  // The current level, or all that are reached.
  std::vector<uint32_t> LevelsToReward(engine::DateTime now, bool isGetAll) const;

  const GuildWeeklyMissionDefinition* definition;
  app::Period period;
  uint32_t progress = 0;   // of all members together
  uint32_t paidLevel = 0;  // the index of the highest that the player was paid for
};

// Missions of a week stay when a reply doesn't mention them.
class GuildWeeklyMissions {
 public:
  GuildWeeklyMissions() = default;
  explicit GuildWeeklyMissions(const proto::GuildDetail& detail);

  void Update(const proto::GuildWeeklyMissionResult& result, uint64_t guildId);

  const std::vector<GuildWeeklyMission>& All() const { return missions; }
  bool CanBeRewarded(engine::DateTime now) const;
  // When the first of them ends; none without missions.
  std::optional<engine::DateTime> ResetAt() const;

 private:
  void Update(const google::protobuf::RepeatedPtrField<proto::GuildWeeklyMission>& states,
              const puser::GuildWeeklyMissionRewardList& rewards, uint64_t guildId);

  std::vector<GuildWeeklyMission> missions;
};

}  // namespace guild
