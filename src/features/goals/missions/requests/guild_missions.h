// The player's guild and its two lists of missions, asked from the server once and then kept.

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
    uint32_t count;  // shared missions cleared this week
  };

  // From what came with the hub, without member names.
  void Take(const proto::FieldTopResponse& top);

  // Quiet requests go in the background; quiet lists have no member names.
  engine::Task<bool> IsInGuildAsync(bool isQuiet = false);
  engine::Task<> LoadAsync(MissionType type, bool isQuiet = false);
  // Like a quiet load, but without a request when the latest reply shows that the player holds no open mission.
  engine::Task<> LoadIfHeldAsync(MissionType type);
  // From the reply to an action.
  engine::Task<> SetPersonalAsync(pmisc::GuildPersonalMissionList records, bool withNames = true);
  engine::Task<> SetSharedAsync(proto::GuildSharedMissionResult result, bool withNames = true);

  void ResetLists() { lists.clear(); }
  void Reset();  // the membership too

  // What is known so far.
  bool IsInGuild() const { return standing && standing->guildId != 0; }
  const pmisc::GuildMember* Member() const;  // may be null
  MissionList List(MissionType type) const;
  const std::vector<Rank>& Ranking() const { return ranking; }  // the highest first
  bool CanAcceptPersonal() const;

 private:
  engine::Task<> LookUpGuild(bool isQuiet);

  std::optional<GuildStanding> standing;
  engine::Task<> lookUp;  // shared by those who ask at the same time
  std::shared_ptr<const proto::GuildFacilityList> facilityList;
  std::map<MissionType, MissionList> lists;
  std::vector<Rank> ranking;
};

}  // namespace goals
