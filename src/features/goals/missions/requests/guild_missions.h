// The missions of the player's guild, which are requested once and then kept.

#pragma once

#include "engine/task/task.h"
#include "features/goals/missions/rules/mission_lists.h"

namespace proto {
class FieldTopResponse;
class GuildFacilityList;
}  // namespace proto

namespace goals {

class GuildMissions {
 public:
  struct Rank {
    uint64_t playerId;
    uint32_t count;  // cleared shared missions in this week
  };

  // Uses the reply for the hub, which has no member names.
  void Take(const proto::FieldTopResponse& top);

  // If `isQuiet` is true, requests run in the background and lists have no member names.
  engine::Task<bool> IsInGuildAsync(bool isQuiet = false);
  engine::Task<> LoadAsync(MissionType type, bool isQuiet = false);
  // Loads the list in the background. Skips the request if the last reply shows that the player holds no open mission.
  engine::Task<> LoadIfHeldAsync(MissionType type);
  // Both functions take the list from the reply to an action.
  engine::Task<> SetPersonalAsync(pmisc::GuildPersonalMissionList records, bool withNames = true);
  engine::Task<> SetSharedAsync(proto::GuildSharedMissionResult result, bool withNames = true);

  void ResetLists() { lists.clear(); }
  void Reset();  // also forgets the membership

  // The functions below return only what has loaded so far.
  bool IsInGuild() const { return standing && standing->guildId != 0; }
  const pmisc::GuildMember* Member() const;  // may be null
  MissionList List(MissionType type) const;
  const std::vector<Rank>& Ranking() const { return ranking; }  // sorted by count, the highest first
  bool CanAcceptPersonal() const;

 private:
  engine::Task<> LookUpGuild(bool isQuiet);

  std::optional<GuildStanding> standing;
  engine::Task<> lookUp;  // the running request, shared by all callers
  std::shared_ptr<const proto::GuildFacilityList> facilityList;
  std::map<MissionType, MissionList> lists;
  std::vector<Rank> ranking;
};

}  // namespace goals
