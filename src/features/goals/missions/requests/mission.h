// All missions of the player, and their receivable rewards. Each screen creates its own instance:
//
//   goals::Mission mission;
//   co_await mission.LoadGuildListsAsync();        // only for the guild's kinds
//   mission.CountUnreceived(MissionType::Daily);
//
// Lists are created from the stored data on each call; only guild lists are kept.

#pragma once

#include "features/goals/missions/requests/guild_missions.h"
#include "features/goals/missions/rules/mission_reward_data.h"

namespace goals {

class Mission {
 public:
  GuildMissions& Guild() { return guild; }
  const GuildMissions& Guild() const { return guild; }
  engine::Task<> LoadGuildListsAsync(bool isQuiet = false);

  // `eventGroupId` is only for event missions; 0 means all open groups.
  MissionList List(MissionType type, uint32_t eventGroupId = 0) const;

  // Counts receivable missions and rewards, and advertisements that weren't seen yet. Always 0 for the season pass.
  int CountUnreceived(MissionType type, uint32_t eventGroupId = 0) const;
  int CountAllUnreceived() const;
  bool IsUnreceivedSeasonPass() const;
  // Returns the number for the main menu's badge; 1 if there is only a guild mission to accept.
  int BadgeState() const;
  void ShowedAdvertisingBadge() const;

  // Returns complete missions that weren't announced on this device yet, and marks them as announced.
  engine::Task<MissionList> TakeNewlyCompleteAsync();

  static std::string GetTabVoiceCue(MissionType type);  // may be empty

 private:
  GuildMissions guild;
};

}  // namespace goals
