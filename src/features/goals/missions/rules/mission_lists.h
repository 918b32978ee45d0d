// Creates the lists of missions in display order, from the master data and the player's records.

#pragma once

#include <map>

#include "features/goals/missions/rules/mission_data.h"
#include "master/master_data.h"

namespace pmaster {
class ImportantMissionGroup;
}
namespace pmisc {
class GuildMember;
class GuildPersonalMissionList;
}  // namespace pmisc
namespace proto {
class GuildSharedMissionResult;
}

namespace goals {

// Throws ArgumentError for event and guild missions, which have their own functions.
MissionList BuildMissionList(MissionType type);

// ---- important missions

// Ignores groups that the master data lacks.
master::RowPtr<pmaster::ImportantMissionGroup> FindImportantGroupInProgress();

// The voices of a group's guide; empty if it has none.
struct ImportantMissionVoices {
  static ImportantMissionVoices Of(const pmaster::ImportantMissionGroup& group);
  std::string tab, missionReceived, groupReceived;
};

// ---- event missions

// Contains the current step of each chain, which advances by at most one step per day. Empty if the group isn't open.
MissionList BuildEventMissionList(uint32_t groupId, const pmisc::GuildMember* guildMember);
// Groups of the latest event come first.
master::List<pmaster::EventMissionGroup> OpenEventMissionGroups();

// The position of a mission in its chain.
struct EventMissionPage {
  static EventMissionPage Of(const pmaster::EventMission& mission);
  uint32_t page, total;
};

// ---- guild missions

struct GuildStanding {
  uint64_t guildId = 0;
  uint32_t facilityLevel = 0;  // the citadel's level, which unlocks missions
  uint32_t role = 0;
};
using MemberNames = std::map<uint64_t, std::string>;

MissionList BuildGuildPersonalList(const pmisc::GuildPersonalMissionList& records, const GuildStanding& guild,
                                   const MemberNames& names = {});
MissionList BuildGuildSharedList(const proto::GuildSharedMissionResult& result, const GuildStanding& guild,
                                 const MemberNames& names = {});

}  // namespace goals
