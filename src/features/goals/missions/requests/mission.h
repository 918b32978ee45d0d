// The player's missions of every kind, and the rewards that wait in them. Each screen makes its own.
//
//   goals::Mission mission;
//   co_await mission.LoadGuildListsAsync();        // only for the guild's kinds
//   mission.CountUnreceived(MissionType::Daily);
//
// Lists are built from the stored data when they are asked for; only the guild's are kept.

#pragma once

#include "features/goals/missions/requests/guild_missions.h"
#include "features/goals/missions/rules/mission_reward_data.h"

namespace goals {

class Mission {
 public:
  GuildMissions& Guild() { return guild; }
  const GuildMissions& Guild() const { return guild; }
  engine::Task<> LoadGuildListsAsync(bool isQuiet = false);

  // `eventGroupId` is for the kind Event; 0 stands for all open groups.
  MissionList List(MissionType type, uint32_t eventGroupId = 0) const;

  // Missions and point rewards that can be received, and advertisements not seen yet. 0 for the season pass.
  int CountUnreceived(MissionType type, uint32_t eventGroupId = 0) const;
  int CountAllUnreceived() const;
  bool IsUnreceivedSeasonPass() const;
  // For the menus: the count, or 1 when there is only a guild mission to accept.
  int BadgeState() const;
  void ShowedAdvertisingBadge() const;

  // The complete missions that weren't announced on this device yet. They count as announced from now on.
  engine::Task<MissionList> TakeNewlyCompleteAsync();

  static std::string GetTabVoiceCue(MissionType type);  // may be empty

 private:
  GuildMissions guild;
};

}  // namespace goals
